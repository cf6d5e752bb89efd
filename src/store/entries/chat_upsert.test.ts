import { expect, test } from "vitest";
import * as dto from "~/dto";
import { UiProfile, VamuxContext } from "~/store/records";
import { UiChatPatch } from "~/store/records/patch";
import { chatRemoveFromStore, chatUpsert, chatUpsertMany } from "./chat_upsert";
import { getChat, getUser } from "./lookup";
import { userUpsert } from "./user_upsert";

const create = { createIfMissing: true };
const base = (version: bigint, fields: object = {}) =>
  dto.make(dto.ChatBaseSchema, { chatBaseVersion: version, ...fields });
const unread = (count: bigint, mentions = 0n) =>
  dto.make(dto.ChatUnreadSchema, { chatUnreadCount: count, chatUnreadMentionCount: mentions });
const settings = (fields: object) => dto.make(dto.ChatUserInfoSchema, fields);

/** What the home tab counts: all, mentions, muted, muted mentions, and the custom group g1. */
function totals({ chat }: VamuxContext) {
  const total = chat.totalUnread;
  return [
    total.chatTotalUnreadCount,
    total.chatTotalUnreadMentionCount,
    total.chatTotalUnreadMuteCount,
    total.chatTotalUnreadMentionMuteCount,
    chat.chatCustomGroupTotalUnread.get("g1") ?? 0n,
  ].join(" ");
}

test.each([
  ["the same version", 5n, {}, 5n],
  ["a newer one", 6n, {}, 6n],
  ["an older one", 4n, {}, 5n],
  ["an older one that overwrites", 4n, { overwrite: true }, 4n],
])("a stored sub-record against %s", (_, version, options, kept) => {
  const state = chatUpsert(new VamuxContext(), "c1", { chatBase: base(5n) }, create);
  const next = chatUpsert(state, "c1", { chatBase: base(version, { orgId: "o1" }) }, options);
  expect(getChat(next, "c1")?.chatBase?.chatBaseVersion).toBe(kept);
  expect(next === state).toBe(kept === 5n);
});

test("a first sub-record counts whatever its version, an absent one never clears", () => {
  let state = chatUpsert(new VamuxContext(), "c1", { oldestMsgId: "m1" }, create);
  state = chatUpsert(state, "c1", { chatBase: base(0n) });
  state = chatUpsert(state, "c1", { chatBase: undefined, oldestMsgId: undefined });
  expect(getChat(state, "c1")?.chatBase).toEqual(base(0n));
  expect(getChat(state, "c1")?.oldestMsgId).toBeUndefined();
  state = chatUpsert(state, "c1", { chatBase: undefined }, { overwrite: true });
  expect(getChat(state, "c1")?.chatBase).toBeUndefined();
});

test("unknown chats are created only on request, and never without an id", () => {
  const empty = new VamuxContext();
  expect(chatUpsert(empty, "c1", { oldestMsgId: "m1" })).toBe(empty);
  expect(chatUpsert(empty, "", { oldestMsgId: "m1" }, create)).toBe(empty);
});

test("the unread totals follow every change of a chat", () => {
  const start = chatUpsertMany(
    new VamuxContext(),
    new Map<string, UiChatPatch>([
      ["c1", { chatUnread: unread(7n, 1n), belongToGroupIdList: ["g1"] }],
      ["c2", { chatUnread: unread(2n), belongToGroupIdList: ["g1"] }],
      ["c3", { chatBase: base(1n) }],
    ]),
    create,
  );
  expect(totals(start)).toBe("9 1 0 0 9");

  const steps: [UiChatPatch, string][] = [
    [{ chatUserInfo: settings({ isMuteNotification: true }) }, "2 0 7 1 2"],
    [{ chatUserInfo: settings({ isMuteNotification: true, isMinimize: true }) }, "2 0 0 0 2"],
    [{ chatUserInfo: settings({}) }, "9 1 0 0 9"],
    [{ belongToGroupIdList: undefined }, "9 1 0 0 2"],
    [{ chatUnread: unread(0n) }, "2 0 0 0 2"],
  ];
  let state = start;
  for (const [patch, expected] of steps) {
    state = chatUpsert(state, "c1", patch, { overwrite: true });
    expect(totals(state)).toBe(expected);
  }
  expect(totals(chatRemoveFromStore(start, "c1"))).toBe("2 0 0 0 2");
});

test("a private chat is noted at its peer, also when the peer is stored later", () => {
  const members = { privateBase: { minUserId: "ann", maxUserId: "me" } };
  const patch = { chatBase: base(1n, members) };
  let state = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });
  state = chatUpsert(state, "c1", patch, create);
  expect(getUser(state, "ann")).toBeUndefined();
  state = userUpsert(state, "ann", {}, create);
  state = chatUpsert(state, "c1", patch);
  expect(getUser(state, "ann")?.privateChatId).toBe("c1");
});

test("a group's facts change one by one, and what a server record leaves out stays", () => {
  const record = (group: object) => UiChatPatch.fromChat(dto.make(dto.ChatSchema, { group }));
  let state = new VamuxContext();
  const news = record({ groupMemberCount: 3n, groupLatestAnnouncement: { msgId: "m1" } });
  state = chatUpsert(state, "c1", news, create);
  state = chatUpsert(state, "c1", record({ groupMemberCount: 4n }));
  expect(getChat(state, "c1")?.group).toMatchObject({
    groupMemberCount: 4n,
    groupLatestAnnouncementId: "m1",
  });
});
