/*
 * These tests pin down how store records behave as values: when two are equal, when `with` hands
 * back the same object, and what survives conversion to a server message or to text. Equality
 * matters beyond the tests, because a view's selection keeps its old object while the new one is
 * equal by value.
 */
import { Map as ImmutableMap, Set as ImmutableSet, List } from "immutable";
import { expect, test } from "vitest";
import { record } from "~/base/record";
import * as dto from "~/dto";
import {
  TypingTime,
  UiChat,
  UiChatGroup,
  UiChatListItem,
  UiChatListTab,
  UiMsg,
  UiMsgListItem,
  UiProfile,
  VamuxContext,
  VamuxContextChat,
  VamuxContextUiMessagePage,
  VamuxContextUiMessagePageUnreadBadgeDown,
  VamuxContextUiMessagePageUnreadBadgeUp,
} from "~/store/records";

/**
 * Two separate arrays with the same bytes must make equal records, so this type exists just to
 * hold one.
 */
class Picture extends record("Picture", { bytes: new Uint8Array() }) {}

const item = (msgId: string) => new UiMsgListItem({ msgId });
const chats = (...ids: string[]) =>
  new VamuxContextChat({
    byId: ImmutableMap(ids.map((chatId) => [chatId, new UiChat({ chatId })])),
  });
/**
 * Fields left out stay unset, on which the row comparing an unset `chatSeqId` with `0n` relies.
 */
const base = (fields: object) => new UiMsg({ msgBase: dto.make(dto.MsgBaseSchema, fields) });

// Order counts in lists and in the id set, but not in plain objects or the map of chats. Typing
// times compare by identity, so a repeated notice with equal times still counts as a change. The
// 64-bit row uses 2^63 and 2^63 + 1, which would collapse into one value if they were compared as
// plain numbers.
test.each<[string, unknown, unknown, boolean]>([
  [
    "equal items",
    new UiChat({ msgList: List([item("a")]) }),
    new UiChat({ msgList: List([item("a")]) }),
    true,
  ],
  [
    "items in another order",
    new UiChat({ msgList: List([item("a"), item("b")]) }),
    new UiChat({ msgList: List([item("b"), item("a")]) }),
    false,
  ],
  [
    "names in another order",
    new UiChatGroup({ groupNameDefaultI18n: { zh: "群", en: "G" } }),
    new UiChatGroup({ groupNameDefaultI18n: { en: "G", zh: "群" } }),
    true,
  ],
  [
    "ids in another order",
    new UiChatListTab({ chatIdSet: ImmutableSet(["a", "b"]) }),
    new UiChatListTab({ chatIdSet: ImmutableSet(["b", "a"]) }),
    false,
  ],
  ["chats in another order", chats("a", "b"), chats("b", "a"), true],
  ["one chat more", chats("a", "b"), chats("a"), false],
  [
    "another kind of badge",
    new VamuxContextUiMessagePageUnreadBadgeUp(),
    new VamuxContextUiMessagePageUnreadBadgeDown(),
    false,
  ],
  [
    "two typing notices",
    new VamuxContextUiMessagePage({ userTyping: new TypingTime(1n, 2n) }),
    new VamuxContextUiMessagePage({ userTyping: new TypingTime(1n, 2n) }),
    false,
  ],
  ["unset against a set default", base({}), base({ chatSeqId: 0n }), false],
  ["all 64 bits", base({ chatSeqId: 2n ** 63n }), base({ chatSeqId: 2n ** 63n + 1n }), false],
  [
    "bytes",
    new Picture({ bytes: Uint8Array.of(1) }),
    new Picture({ bytes: Uint8Array.of(1) }),
    true,
  ],
  ["two fresh roots", new VamuxContext(), new VamuxContext(), true],
])("equality: %s", (_, a, b, equal) => {
  // The rows hold several record classes; the cast only gives access to `equals`.
  expect((a as UiChat).equals(b)).toBe(equal);
});

test("with keeps the record when nothing changes, and shares what it doesn't touch", () => {
  const root = new VamuxContext();
  expect(root.with({ profile: root.profile })).toBe(root);

  const chat = new UiChat({ chatId: "c1", belongToGroupIdList: ["g1"] });
  // The array is a new one with equal content, so the comparison goes by value and not by
  // reference.
  expect(chat.with({ belongToGroupIdList: ["g1"] })).toBe(chat);
  // Naming a field with `undefined` clears it, unlike leaving it out.
  expect(chat.with({ belongToGroupIdList: undefined }).belongToGroupIdList).toBeUndefined();

  const next = root.with({ profile: root.profile.with({ isAdmin: true }) });
  expect([next.chat, next.profile.isAdmin]).toEqual([root.chat, true]);
  // `toEqual` above would accept a copy; this demands the same object for the untouched branch.
  expect(next.chat).toBe(root.chat);
});

test("a message goes back to the server's form without what only this device knows", () => {
  const msg = dto.make(dto.MsgSchema, { msgId: "m1", msgBase: { chatId: "c1" }, msgPropPin: {} });
  // Both fields exist only in the store's record, so `toMsg` must drop them. The empty
  // `msgPropPin` counts as set and must come back, while the absent content stays `undefined`.
  const stored = UiMsg.fromMsg(msg).with({ chatSeqIdClient: 4003n, uploadList: [] });
  expect(stored).toMatchObject({ msgBase: msg.msgBase, msgContent: undefined });
  expect(stored.toMsg()).toEqual(msg);
});

test("text forms name every field and show no secret", () => {
  expect(String(new UiChatListItem({ chatId: "c1", score: 5n }))).toBe(
    "UiChatListItem(chatId: c1, score: 5)",
  );
  const userAuthInfo = dto.make(dto.UserAuthInfoSchema, { userId: "u1", userAuthToken: "abc" });
  const text = String(new UiProfile({ userAuthInfo }));
  // The token is masked even though it sits in a nested message; an unset optional field prints as
  // `null`.
  expect(text).toContain("userAuthInfo: UserAuthInfo(userId: u1, userAuthToken: ***)");
  expect(text).toContain("userSetting: null");
});
