/** The store of a member of a big organisation, and what changes cost in it. */
import * as dto from "~/dto";
import { chatListTabsUpdateChat } from "~/store/chat_list/chat_list_tabs";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { chatDisplayName, userDisplayName } from "~/store/entries/display_name";
import { chatLatestMsg, getChat, getMsg, getUser } from "~/store/entries/lookup";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import {
  chatMsgListInsert,
  chatMsgListInsertMany,
  chatMsgListViewportExtend,
} from "~/store/messages/msg_list";
import { chatUnreadSet } from "~/store/messages/msg_read";
import { UiProfile, VamuxContext } from "~/store/records";
import { UiMsgPatch } from "~/store/records/patch";
import { Selection, subscribe } from "~/store/selection";
import { chatsApply, usersApply } from "~/store/server_records";
import { currentState, setState, updateState } from "~/store/store";

/**
 * Together these make 100,000 messages, 20 in each of 5,000 chats.
 */
const userCount = 20_000;
const chatCount = 5_000;
const msgsPerChat = 20;

const range = (count: number) => Array.from({ length: count }, (_, index) => index);
const msgId = (chat: number, chatSeqId: number) => `msg-${chat}-${chatSeqId}`;
const chatId = (chat: number) => `chat-${chat}`;
const userId = (user: number) => `user-${user}`;

/**
 * Builds the whole state aside and sets it once, so that no subscriber sees it half filled. User 0
 * is the member whose store this is. The measurements below start from what this leaves.
 */
export function fill(): void {
  const chats = range(chatCount);
  const msgs = chats.flatMap((chat) => range(msgsPerChat).map((index) => msg(chat, index + 1)));
  const msgIds = chats.map((chat) => [chatId(chat), msgIdsOf(chat)] as const);

  let state = new VamuxContext({ profile: new UiProfile({ userId: userId(0) }) });
  state = usersApply(state, range(userCount).map(user));
  state = msgsUpsert(state, msgs);
  state = chatMsgListInsertMany(state, new Map(msgIds));
  setState(chatsApply(state, chats.map(chat)));
}

/** A message arrives in one chat while views of others are on the screen. */
export async function pushMs(viewCount: number): Promise<number> {
  // The callbacks do nothing, so what is measured is the change itself and the views looking at
  // each new state.
  const stops = range(viewCount).map((index) => subscribe(view(index), () => {}));
  const start = performance.now();
  for (const chat of measuredChats) {
    // Number 21 follows the 20 that fill gave each chat. These changes stay in the store, so a
    // second run without a new fill would push messages that are already there.
    updateState((state) => {
      const next = msgsArrive(state, chat, [msg(chat, msgsPerChat + 1)]);
      return chatListTabsUpdateChat(chatUnreadSet(next, chatId(chat), 1n, 0n), chatId(chat));
    });
    await undefined; // the views have looked at the new state by then
  }
  const ms = performance.now() - start;
  for (const stop of stops) stop();
  return ms / measuredChats.length;
}

export function pageMs(msgCount: number): number {
  // Built before the clock starts, so that making the messages isn't measured. Numbers start at
  // 100, clear of the filled 1 to 20: a page of 50 holds 100 to 149.
  const pages = measuredChats.map((chat) => range(msgCount).map((index) => msg(chat, index + 100)));
  return meanMs((state, chat, index) => msgsArrive(state, chat, pages[index] ?? []));
}

/** A chat moves to the top of the list. */
export function reorderMs(): number {
  // One step later than the newest filled message: timeOf(5000, 20) counts 105,000 steps, while
  // message 20 of the last chat, 4999, has 104,999. After pushMs that no longer holds, as message
  // 21 of chat 0 also has 105,000.
  const chatUserInfo = dto.make(dto.ChatUserInfoSchema, {
    chatUserInfoVersion: 2n,
    moveToTopAt: timeOf(chatCount, msgsPerChat),
  });
  return meanMs((state, chat) =>
    chatListTabsUpdateChat(chatUpsert(state, chatId(chat), { chatUserInfo }), chatId(chat)),
  );
}

/** From all over the list. */
const measuredChats = range(200).map((index) => index * 25);

/**
 * Every change starts from the same state and its result is dropped, so changes don't add up and
 * the store stays as it was. This relies on changes returning a new state instead of altering the
 * one given.
 */
function meanMs(change: (state: VamuxContext, chat: number, index: number) => VamuxContext) {
  const state = currentState();
  const start = performance.now();
  measuredChats.forEach((chat, index) => void change(state, chat, index));
  return (performance.now() - start) / measuredChats.length;
}

/**
 * Stores the messages, puts their ids into the chat's list, then extends the viewport to the last
 * id. That id is read from the new state, since the old list doesn't have the arrivals yet.
 */
function msgsArrive(state: VamuxContext, chat: number, msgs: readonly dto.Msg[]): VamuxContext {
  const id = chatId(chat);
  const next = chatMsgListInsert(
    msgsUpsert(state, msgs),
    id,
    msgs.map((each) => each.msgId),
  );
  return chatMsgListViewportExtend(next, id, getChat(next, id)?.msgList?.last());
}

function msgsUpsert(state: VamuxContext, msgs: readonly dto.Msg[]): VamuxContext {
  const patches = msgs.map((each) => [each.msgId, UiMsgPatch.fromMsg(each)] as const);
  return msgUpsertMany(state, patches, { createIfMissing: true });
}

/** Of six views, five are messages and one is a row of the chat list. */
function view(index: number): Selection<unknown> {
  // Index 0 is the row of chat 1, index 6 that of chat 7, so each row view reads a different chat.
  if (index % 6 === 0) {
    return new Selection((state) => {
      const chat = getChat(state, chatId(index + 1));
      const latestMsg = chatLatestMsg(state, chat);
      return { name: chatDisplayName(state, chat), latestMsg, unread: chat?.chatUnread };
    });
  }
  return new Selection((state) => {
    // The remainder keeps to messages that exist: index 7 reads message 8, index 25 reads message
    // 6. All are in chat 1, which isn't among the measured chats, so a push leaves these messages
    // as they were.
    const shown = getMsg(state, msgId(1, 1 + (index % msgsPerChat)));
    const sender = getUser(state, shown?.msgBase?.senderId);
    const { selectedMsgIdList } = state.uiMessagePage;
    const isSelected = selectedMsgIdList.includes(shown?.msgId ?? "");
    return { shown, isSelected, name: userDisplayName(sender, getChat(state, chatId(1))) };
  });
}

function user(index: number): dto.User {
  const userBase = { userBaseVersion: 1n, userName: `成员${index}`, userNameI18n: {} };
  return dto.make(dto.UserSchema, { userId: userId(index), userBase });
}

/** Groups and private chats in turn. */
function chat(index: number): dto.Chat {
  const kind =
    index % 2 === 0
      ? { chatType: dto.ChatType.GROUP, groupBase: { groupName: `群${index}` } }
      : { privateBase: { minUserId: userId(0), maxUserId: userId(index) } };
  return dto.make(dto.ChatSchema, {
    chatId: chatId(index),
    chatBase: { chatBaseVersion: 1n, ...kind },
    chatUserBase: { chatUserBaseVersion: 1n },
    chatUserInfo: { chatUserInfoVersion: 1n },
    chatUnread: { chatUnreadCount: BigInt(index % 3) },
  });
}

/**
 * The sender follows from the sum of both numbers, so neighbouring messages come from different
 * people: message 4 of chat 3 is from user 7.
 */
function msg(chat: number, chatSeqId: number): dto.Msg {
  return dto.make(dto.MsgSchema, {
    msgId: msgId(chat, chatSeqId),
    msgBase: {
      msgBaseVersion: 1n,
      msgType: dto.MsgType.TEXT,
      msgCreatedAt: timeOf(chat, chatSeqId),
      chatId: chatId(chat),
      chatSeqId: BigInt(chatSeqId),
      senderId: userId((chat + chatSeqId) % userCount),
    },
    msgContent: {
      msgContentVersion: 1n,
      body: { case: "text", value: { content: `第 ${chatSeqId} 条消息` } },
    },
  });
}

/**
 * In ascending order and numbered from 1, matching the messages that fill creates, so the last id
 * is the newest.
 */
const msgIdsOf = (chat: number) => range(msgsPerChat).map((index) => msgId(chat, index + 1));

/**
 * Interleaves the chats: message 1 of chat 4999 counts 9,999 steps and message 2 of chat 0 counts
 * 10,000. No two messages share a time as long as chat numbers stay below chatCount.
 */
function timeOf(chat: number, chatSeqId: number): bigint {
  return 1_700_000_000_000n + BigInt(chatSeqId * chatCount + chat) * 1000n;
}
