/*
 * Checks the unread and mention counts of one chat as pushes, server records, read notices,
 * deletions and my own reading meet in different orders. The helpers each take a state and return
 * the next, so a row nests them and the innermost call happens first.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getChat } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import { UiProfile, VamuxContext } from "~/store/records";
import { chatsApply } from "~/store/server_records";
import { chatMarkRead, chatUnreadTake } from "./chat_unread";
import { inboxApply } from "./msg_inbox";
import { msgsApplyDelete } from "./msg_status";

const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });

/** "4" is the fourth message of the chat. "4me" is mine, "4all" mentions everybody. */
function msg(text: string): dto.Msg {
  // Parsing stops at the first letter, so "7" and "7all" are both message m7.
  const chatSeqId = BigInt(Number.parseInt(text, 10));
  return dto.make(dto.MsgSchema, {
    msgId: `m${chatSeqId}`,
    msgBase: {
      msgBaseVersion: 1n,
      msgType: dto.MsgType.TEXT,
      chatId: "c",
      chatSeqId,
      senderId: text.endsWith("me") ? "me" : "bob",
      isCountUnread: true,
    },
    msgContent: {
      msgContentVersion: 1n,
      body: {
        case: "text",
        value: { mentionUserList: text.endsWith("all") ? [{ userId: "all" }] : [] },
      },
    },
  });
}

/**
 * No message has a reducer here, so those of one push are taken in as a single batch.
 */
const pushAll = (state: VamuxContext, msgs: readonly dto.Msg[], isEarly = false) =>
  inboxApply(state, msgs, { isEarly, reducerOf: () => undefined });

const push = (state: VamuxContext, texts: string, { isEarly = false } = {}) =>
  pushAll(state, texts.split(" ").map(msg), isEarly);

/**
 * Without a msgBase it makes the whole batch throw. inboxApply then takes the messages one at a
 * time, and only this one is lost.
 */
const unreadable = { msgId: "m7" } as dto.Msg;

/** The server's record of the chat. */
function load(state: VamuxContext, latest: string, chatReadSeqId: bigint, chatUnreadCount: bigint) {
  const chat = dto.make(dto.ChatSchema, {
    chatId: "c",
    chatBase: { chatBaseVersion: 1n },
    chatUnread: { chatReadSeqId, chatUnreadCount },
    chatLatestMsg: { msg: msg(latest) },
  });
  return chatsApply(state, [chat]);
}

/** The server tells how far one of my devices has read. */
function take(
  state: VamuxContext,
  unread: readonly [chatReadSeqId: bigint, chatUnreadCount: bigint] | undefined,
  { isFromHere = false } = {},
) {
  const chatUnread = unread && { chatReadSeqId: unread[0], chatUnreadCount: unread[1] };
  const notice = dto.make(dto.MsgChatUnreadUpdateNotifySchema, { chatId: "c", chatUnread });
  return chatUnreadTake(state, notice, { isFromHere });
}

/**
 * Everything up to message 5 is read, so counting starts with 6.
 */
const known = load(me, "5", 5n, 0n);

/** The chat lies open, scrolled to its newest message or not. */
const open = (state: VamuxContext, atMsgListBottom: boolean) =>
  messagePageChange(state, { currentChatId: "c", atMsgListBottom });

const unread = (state: VamuxContext) => {
  const { chatUnreadCount, chatUnreadMentionCount } = getChat(state, "c")?.chatUnread ?? {};
  // A missing count turns into NaN, which can't pass for 0.
  return [Number(chatUnreadCount), Number(chatUnreadMentionCount)];
};

// Expected are the unread count and the mentions among it. In the row of the early one in its
// turn, 9 shows at once but neither counts nor raises pushedSeqId; 6, 7 and 8 then make 3, and 9
// and 10 make 5. Where the server's record says 4 unread up to 9, a push of 10 makes 5. After
// marking as read at 6, a notice that reaches 7 leaves 0, while one that reaches 6 leaves 1.
test.each([
  ["what others write, and mentions", push(known, "6 7all 8me"), [2, 1]],
  ["a message only once", push(push(known, "6 7"), "6 7"), [2, 0]],
  ["what comes beside an unreadable one", pushAll(known, [msg("6"), unreadable, msg("8")]), [2, 0]],
  ["a message only once, also when it comes twice together", push(known, "6 7 7"), [2, 0]],
  ["nothing that the server had counted", push(load(me, "9", 5n, 4n), "8 9"), [4, 0]],
  ["what came before the server's count", load(push(me, "9 10"), "9", 5n, 4n), [5, 0]],
  [
    "an early one once, though the server's record came before its turn",
    push(load(push(me, "9 10", { isEarly: true }), "9", 5n, 4n), "9 10"),
    [5, 0],
  ],
  ["nothing that I see", push(open(known, true), "6 7"), [0, 0]],
  ["what comes while I read older ones", push(open(known, false), "6 7"), [2, 0]],
  [
    "an early one in its turn",
    push(push(push(known, "9", { isEarly: true }), "6 7 8"), "9 10"),
    [5, 0],
  ],
  [
    "an early one that I delete before its turn",
    push(msgsApplyDelete(push(known, "7all", { isEarly: true }), "c", ["m7"]), "6 7all"),
    [2, 1],
  ],
  ["what it was when a notice tells nothing of it", take(load(me, "5", 0n, 5n), undefined), [5, 0]],
  [
    "nothing that the server had before it heard that I mark the chat as read",
    take(push(chatMarkRead(push(known, "6"), "c"), "7"), [7n, 0n], { isFromHere: true }),
    [0, 0],
  ],
  [
    "what came after that",
    take(push(chatMarkRead(push(known, "6"), "c"), "7"), [6n, 0n], { isFromHere: true }),
    [1, 0],
  ],
  ["after a record that is ahead", push(load(known, "9", 5n, 4n), "6 7 8 9"), [4, 0]],
])("unread is %s", (_, state, expected) => {
  expect(unread(state)).toEqual(expected);
  // There is only one chat, so the total over all chats has to equal its count after each of these
  // paths.
  expect(Number(state.chat.totalUnread.chatTotalUnreadCount)).toBe(expected[0]);
});
