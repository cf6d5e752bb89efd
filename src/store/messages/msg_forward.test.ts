/*
 * Checks which selections msgsForwarded accepts and what it makes of them, one by one or merged. A
 * selection is written as a short string, from which a state with one chat and its messages is
 * built before the function runs on the same ids.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import { VamuxContext } from "~/store/records";
import { msgsForwarded } from "./msg_forward";

const { CARD, DRIVE_CARD, TEXT, AUDIO, MERGE_FORWARD } = dto.MsgType;
const create = { createIfMissing: true };

/** "t2 a1": a text and before it a voice message, as they were selected. "-" marks a recalled one. */
function forwarded(selected: string, isMerge: boolean) {
  const types: Record<string, dto.MsgType> = { t: TEXT, a: AUDIO, c: CARD, d: DRIVE_CARD };
  const msgIds = selected.split(" ").filter(Boolean);
  const msgs = msgIds.flatMap((msgId) => {
    const { RECALLED, VISIBLE } = dto.MsgStatus;
    const msgType = types[msgId[0] ?? ""];
    // An id with an unknown first letter, such as "gone", is not stored but stays in msgIds, so
    // msgsForwarded finds fewer messages than ids and gives nothing. Leaving here also keeps
    // BigInt from throwing on its second letter.
    if (!msgType) return [];
    const msgStatus = msgId.endsWith("-") ? RECALLED : VISIBLE;
    // Each message has a text body whatever its type, so the type alone sets the rows below apart.
    const content = { body: { case: "text", value: { content: msgId } } } as const;
    const patch = {
      msgBase: dto.make(dto.MsgBaseSchema, { chatId: "c", msgType, msgStatus }),
      msgContent: dto.make(dto.MsgContentSchema, content),
      chatSeqIdClient: BigInt(msgId[1] ?? 0),
    };
    return [[msgId, patch] as const];
  });
  // A department chat has to count as a group: the merged message is expected to say GROUP.
  const chatBase = dto.make(dto.ChatBaseSchema, { chatType: dto.ChatType.DEPARTMENT });
  const state = chatUpsert(new VamuxContext(), "c", { chatBase }, create);
  return msgsForwarded(msgUpsertMany(state, msgs, create), msgIds, { isMerge });
}

test.each([
  ["t2 t1", true, true],
  ["t1 a2", false, true],
  ["t1 c2", false, false],
  ["t1 d2", false, false],
  ["t1 t2-", false, false],
  ["t1 gone", false, false],
  ["", false, false],
])("[%s] can go on one by one: %s, merged: %s", (selected, alone, merged) => {
  expect([forwarded(selected, false), forwarded(selected, true)].map(Boolean)).toEqual([
    alone,
    merged,
  ]);
});

test("one by one they go in the order of their chat, and merged as one message that names them", () => {
  const texts = forwarded("t2 t1", false)?.map(({ msgContent }) => msgContent.body.value);
  expect(texts).toMatchObject([{ content: "t1" }, { content: "t2" }]);
  // Merging returns before the sort, so the ids keep the order of selection, "t2" before "t1".
  expect(forwarded("t2 t1", true)).toMatchObject([
    {
      msgType: MERGE_FORWARD,
      msgContent: {
        body: {
          value: {
            chatId: "c",
            chatType: dto.ChatType.GROUP,
            forwardMsgList: [{ msgId: "t2" }, { msgId: "t1" }],
          },
        },
      },
    },
  ]);
});
