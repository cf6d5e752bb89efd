/*
 * Checks how a chat's message list and its viewport change, on states built from short strings of
 * ids. In an id the digits are the place in the chat and the last letter tells apart messages that
 * share a place, so "4a" stands before "4b". The results are read back as strings of the same
 * form. Where nothing should change, `toBe` asks for the very same state object, not just an equal
 * one.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import { UiMsg, UiMsgListItem, VamuxContext } from "~/store/records";
import {
  chatMsgListInsert,
  chatMsgListRemove,
  chatMsgListViewportExtend,
  isMsgListed,
} from "./msg_list";

/** "4b": the message with the id "4b" and the fourth place in its chat. */
const item = (id: string) =>
  new UiMsgListItem({ msgId: id, chatSeqIdClient: BigInt(id.slice(0, -1)) });
/**
 * Splitting an empty string gives one empty word, so the filter is what lets "" stand for no
 * messages.
 */
const words = (text: string) => text.split(" ").filter((word) => word);

function insert(state: VamuxContext, ids: string) {
  const msgs = words(ids).map((id) => {
    const chatSeqIdClient = BigInt(id.slice(0, -1));
    return [
      id,
      { chatSeqIdClient, msgBase: dto.make(dto.MsgBaseSchema, { chatId: "c" }) },
    ] as const;
  });
  // The messages must be stored first: the insert looks up each id in the state and skips those it
  // can't find.
  const stored = msgUpsertMany(state, new Map(msgs), { createIfMissing: true });
  return chatMsgListInsert(stored, "c", words(ids));
}

const list = (state: VamuxContext) =>
  getChat(state, "c")
    ?.msgList?.map((i) => i.msgId)
    .join(" ");
/**
 * Undefined while the chat has no viewport, which the viewport test reads as "".
 */
const visible = (state: VamuxContext) =>
  getChat(state, "c")
    ?.msgListViewport?.map((i) => i.msgId)
    .join(" ");

// The rows fill gaps at the head, in the middle and near the end, where the shorter side of the
// list differs. In the last one 4a is already there and is dropped, and 1a, 3a, 5a and 7a each go
// into a gap of their own.
test.each([
  ["", "4b 4a 3z", "3z 4a 4b"],
  ["1a 2a 3a", "5a 4a", "1a 2a 3a 4a 5a"],
  ["4a 5a 6a 7a", "1a 2a", "1a 2a 4a 5a 6a 7a"],
  ["1a 4a 5a 6a 7a 8a", "2a 3a", "1a 2a 3a 4a 5a 6a 7a 8a"],
  ["1a 2a 3a 4a 5a 8a", "7a 6a", "1a 2a 3a 4a 5a 6a 7a 8a"],
  ["2a 4a 6a", "7a 5a 3a 1a 4a", "1a 2a 3a 4a 5a 6a 7a"],
])("into [%s] come [%s]", (before, news, after) => {
  const state = insert(new VamuxContext(), before);
  const next = insert(state, news);
  expect(list(next)).toBe(after);
  expect(insert(next, news)).toBe(next);
});

test("an item leaves the list from any place, once", () => {
  const state = insert(new VamuxContext(), "1a 2a 3a 4a");
  // Each removal starts from the same state, which stays as it was.
  expect(words("1a 2a 4a").map((id) => list(chatMsgListRemove(state, "c", item(id))))).toEqual([
    "2a 3a 4a",
    "1a 3a 4a",
    "1a 2a 3a",
  ]);
  // 2b shares its place with 2a but not its id, so nothing is found and nothing is removed.
  expect(chatMsgListRemove(state, "c", item("2b"))).toBe(state);
});

// When the last visible message is gone, the end falls to 0: from 3a 4a in the list 1a 3a 5a the
// range is [1, 0], which is empty. When the first is gone, the start falls to 0 instead.
test.each([
  ["follows the conversation", "3a 4a", "1a 2a 3a 4a 5a", "5a", "3a 4a 5a"],
  ["takes in what came between", "3a 5a", "1a 3a 4a 5a 6a", undefined, "3a 4a 5a"],
  ["is empty when its end is gone", "3a 4a", "1a 3a 5a", undefined, ""],
  ["starts at the head when its start is gone", "2a 4a", "1a 3a 4a 5a", undefined, "1a 3a 4a"],
  ["stays empty by itself", "", "1a 2a", undefined, ""],
  ["opens from the head", "", "1a 2a 3a", "2a", "1a 2a"],
])("the viewport %s", (_, viewport, ids, upTo, expected) => {
  // The viewport comes from a state of its own, so it can hold messages that the list under test
  // lacks.
  const shown = insert(new VamuxContext(), viewport);
  const msgListViewport = getChat(shown, "c")?.msgList;
  const state = chatUpsert(insert(new VamuxContext(), ids), "c", { msgListViewport });
  const end = upTo === undefined ? undefined : item(upTo);
  const next = chatMsgListViewportExtend(state, "c", end);
  expect(visible(next) ?? "").toBe(expected);
  expect(chatMsgListViewportExtend(next, "c", end)).toBe(next);
});

const { MsgStatus, GroupRole } = dto;

test.each([
  ["a visible one", MsgStatus.VISIBLE, 1n, GroupRole.MEMBER, true],
  ["one for admins, to a member", MsgStatus.VISIBLE_ADMIN, 1n, GroupRole.MEMBER, false],
  ["one for admins, to the owner", MsgStatus.VISIBLE_ADMIN, 1n, GroupRole.OWNER, true],
  ["a deleted one", MsgStatus.DELETED, 1n, GroupRole.OWNER, false],
  ["one without a place", MsgStatus.VISIBLE, 0n, GroupRole.MEMBER, false],
])("messages that show: %s", (_, msgStatus, chatSeqIdClient, groupRole, listed) => {
  const state = chatUpsert(
    new VamuxContext(),
    "c",
    {
      chatBase: dto.make(dto.ChatBaseSchema, { chatType: dto.ChatType.GROUP }),
      chatUserBase: dto.make(dto.ChatUserBaseSchema, { groupUserBase: { groupRole } }),
    },
    { createIfMissing: true },
  );
  // The base gets no `chatSeqId`, so in the last row, where `chatSeqIdClient` is 0 too, the
  // message has no place at all.
  const msgBase = dto.make(dto.MsgBaseSchema, { chatId: "c", msgStatus });
  expect(isMsgListed(state, new UiMsg({ msgBase, chatSeqIdClient }))).toBe(listed);
});
