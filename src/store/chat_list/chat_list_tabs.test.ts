/*
 * Checks where chats stand in the lists of the message tab, and compares the outcome with a short
 * line of text. The helpers store a message, then its chat, and refresh the lists last, since
 * places depend on both; listed turns the tabs into such a line. States are passed on by return
 * value, so one state can be the start of several cases.
 */
import { List } from "immutable";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { UiMsg, UiMsgListItem, VamuxContext } from "~/store/records";
import type { UiChatPatch } from "~/store/records/patch";
import { UiChatListTabType } from "~/store/records/tabs";
import { chatCustomGroupInfoApply } from "./chat_custom_group";
import { localDraftsTake } from "./chat_draft";
import {
  chatCustomGroupSelect,
  chatListNextUnreadIndex,
  chatListTabScrollIndexSet,
  chatListTabsRefresh,
} from "./chat_list_tabs";
import { groupMembersLeave } from "./chat_notices";

const create = { createIfMissing: true, overwrite: true };
const settings = (fields: object) => ({ chatUserInfo: dto.make(dto.ChatUserInfoSchema, fields) });
const unread = (chatUnreadCount: bigint) => ({
  chatUnread: dto.make(dto.ChatUnreadSchema, { chatUnreadCount }),
});
const sent = (msgCreatedAt: bigint) => dto.make(dto.MsgBaseSchema, { msgCreatedAt });

/** Stores a chat of mine whose last message is from the given time, and puts it into the lists. */
function withChat(state: VamuxContext, chatId: string, time: bigint, patch: UiChatPatch = {}) {
  const msgList = List([new UiMsgListItem({ msgId: chatId })]);
  // chatUserBase has to be there, though empty: chatListTabsRefresh passes over chats without it.
  // The patch comes last, so that it can replace even msgList.
  const chat = { chatUserBase: dto.emptyOf(dto.ChatUserBaseSchema), msgList, ...patch };
  const next = msgUpsert(state, chatId, { msgBase: sent(time) }, create);
  return chatListTabsRefresh(chatUpsert(next, chatId, chat, create), [chatId]);
}

/** "c001", "c002" …, the first one on top. */
function withChats(count: number) {
  let state = new VamuxContext();
  for (let i = 1; i <= count; i++) {
    state = withChat(state, `c${String(i).padStart(3, "0")}`, BigInt(10_000 - i));
  }
  return state;
}

/** The lists: "message a b, later b" for the tabs that hold chats. */
function listed(state: VamuxContext) {
  return [...state.uiMessagePage.tabs]
    .map(([type, tab]) => {
      const chatIds = tab.chatList?.toArray().map(({ chatId }) => chatId) ?? [];
      return chatIds.length > 0 ? `${type.split(".")[1]} ${chatIds.join(" ")}` : "";
    })
    .filter(Boolean)
    .join(", ");
}

const year = 31_536_000_000n;
/**
 * The size matters, since scores are sums: a draft from now counts 173_448_000_000_000, which is
 * above the times used here and below the 10 ** 16 of a pinned chat.
 */
const now = 55n * year;

// Before the patch, old is from now - year, one ms after older. A hideAt equal to that time hides
// it, while one ms less doesn't. In the last row moveToTopAt is past hideAt, so the chat shows,
// and its score of now + 1 beats the now of new.
test.each<[string, UiChatPatch, string]>([
  ["as it was", settings({}), "message new old older"],
  ["pinned", settings({ isStickOnTop: true }), "message old new older"],
  [
    "with a draft",
    { chatDraft: dto.make(dto.ChatDraftSchema, { draftAt: now }) },
    "message old new older",
  ],
  [
    "with text in the composer",
    { localDraft: new UiMsg({ msgBase: sent(now) }) },
    "message old new older",
  ],
  [
    "folded, for later",
    settings({ isMinimize: true, isDealLater: true }),
    "message new older, later old, minimize old",
  ],
  ["hidden", settings({ hideAt: now - year }), "message new older"],
  [
    "hidden, with a message since then",
    settings({ hideAt: now - year - 1n }),
    "message new old older",
  ],
  [
    "hidden, then moved up",
    settings({ hideAt: now, moveToTopAt: now + 1n }),
    "message old new older",
  ],
])("a chat a year old stands %s", (_, patch, expected) => {
  let state = withChat(new VamuxContext(), "older", now - year - 1n);
  state = withChat(state, "new", now);
  state = withChat(state, "old", now - year);

  const next = withChat(state, "old", now - year, patch);
  expect(listed(next)).toBe(expected);
  // When the order stays the same, so must the page object itself: chatsPlace returns the tab it
  // was given if the items are equal.
  expect(next.uiMessagePage === state.uiMessagePage).toBe(expected === listed(state));
  const back = withChat(next, "old", now - year, {
    ...settings({}),
    chatDraft: undefined,
    localDraft: undefined,
  });
  expect(listed(back)).toBe(listed(state));
});

// Without messages the score comes from moveToTopAt or the draft alone. In the last row it is
// still 0n, but chatReadSeqId tells that there were messages, so isChatUntouched is false.
test.each<[string, UiChatPatch, string]>([
  ["in which nothing was ever said", {}, ""],
  ["that was moved up", settings({ moveToTopAt: now }), "message c1"],
  ["with text in the composer", { localDraft: new UiMsg({ msgBase: sent(now) }) }, "message c1"],
  [
    "whose messages have been deleted",
    { chatUnread: dto.make(dto.ChatUnreadSchema, { chatReadSeqId: 1n }) },
    "message c1",
  ],
])("a private chat %s", (_, patch, expected) => {
  const chatBase = dto.make(dto.ChatBaseSchema, { chatType: dto.ChatType.PRIVATE });
  const state = withChat(new VamuxContext(), "c1", 0n, { chatBase, msgList: List(), ...patch });
  expect(listed(state)).toBe(expected);
});

// As plain numbers, 10 ** 16 + now and the same plus 1 would come out equal, being above 2 ** 53,
// so scores must stay bigint. b and c do tie, and then the greater id comes first.
test("pinned chats whose last messages are 1 ms apart stand in time order", () => {
  const pinned = settings({ isStickOnTop: true });
  let state = withChat(new VamuxContext(), "b", now, pinned);
  state = withChat(state, "a", now + 1n, pinned);
  state = withChat(state, "c", now, pinned);
  expect(listed(state)).toBe("message a c b");
});

test("a draft kept from before puts its chat on top, also when the chats came first", () => {
  const msgBase = dto.make(dto.MsgBaseSchema, { chatId: "c003", msgCreatedAt: now });
  const state = localDraftsTake(
    withChats(3),
    new Map(),
    new Map([["c003", new UiMsg({ msgBase })]]),
  );
  expect(listed(state)).toBe("message c003 c001 c002");
});

test("a disbanded group stands where the news of it put it", () => {
  // The lists aren't refreshed after this message, so groupMembersLeave has to do it before it
  // drops msgList.
  const told = msgUpsert(withChats(3), "c003", { msgBase: sent(now) }, create);
  const state = groupMembersLeave(told, "c003", [], dto.GroupQuitSource.BY_DISBAND);
  // With the messages gone, a score worked out anew would be 0n and put the group last; isRemoved
  // makes the refresh keep the old one.
  expect(listed(chatListTabsRefresh(state, ["c003"]))).toBe("message c003 c001 c002");
});

test("the group tab follows my custom group", () => {
  const withGroups = (state: VamuxContext, groups: Record<string, string[]>) => {
    const chatCustomGroupList = Object.entries(groups).map(([chatGroupId, chatIdList]) => ({
      chatGroupId,
      chatIdList,
    }));
    const info = dto.make(dto.ChatCustomGroupInfoSchema, { chatCustomGroupList });
    return chatCustomGroupInfoApply(state, info);
  };
  const groupTab = (state: VamuxContext) => listed(state).split(", group ")[1];

  // Nothing is stored under left yet, so the refresh skips it, but its id stays in chatIdSet. That
  // is why it shows up below as soon as it is stored.
  let state = withGroups(withChats(4), { work: ["c003", "c001", "left"], home: ["c004"] });
  state = chatCustomGroupSelect(state, "work");
  expect(groupTab(state)).toBe("c001 c003");
  expect(groupTab(withChat(state, "left", 1n))).toBe("c001 c003 left");
  expect(groupTab(withChat(state, "c003", 9_997n, settings({ hideAt: 10_000n })))).toBe(
    "c001 c003",
  );
  expect(chatCustomGroupSelect(state, "gone")).toBe(state);

  const changed = withGroups(state, { work: ["c002", "c003"] });
  // Choosing the same group again starts from the chats listed so far, so c001 is refreshed too
  // and drops out.
  expect(groupTab(chatCustomGroupSelect(changed, "work"))).toBe("c002 c003");
  expect(groupTab(chatCustomGroupSelect(state, "home"))).toBe("c004");
  expect(groupTab(chatCustomGroupSelect(state, undefined))).toBeUndefined();
});

test("jumping to unread chats goes round, to muted ones only when no other is left", () => {
  const jumps = (state: VamuxContext) => {
    const places: (number | undefined)[] = [];
    let next = state;
    for (let i = 0; i < 3; i++) {
      const index = chatListNextUnreadIndex(next);
      places.push(index);
      next = chatListTabScrollIndexSet(next, UiChatListTabType.message, index ?? 0);
    }
    return places;
  };
  const muted = withChat(withChats(9), "c003", 9_997n, {
    ...settings({ isMuteNotification: true }),
    ...unread(1n),
  });
  // The only stop is 2, so a second jump would lead to where the list already is and goes to the
  // top instead; 0 is no stop, so the third starts over.
  expect(jumps(muted)).toEqual([2, 0, 2]);
  const loud = withChat(withChat(muted, "c006", 9_994n, unread(1n)), "c009", 9_991n, unread(2n));
  expect(jumps(loud)).toEqual([5, 8, 5]);
  expect(chatListNextUnreadIndex(new VamuxContext())).toBeUndefined();
});
