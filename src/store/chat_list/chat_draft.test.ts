/*
 * Checks how localDraftsTake brings together three versions of one draft: the one shown here, the
 * one last known from the device and the one stored there now. Each is given by its text, and
 * where the shown text is to stay, the state must be the same object.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { msgTextOf } from "~/store/messages/mention";
import { UiMsg, VamuxContext } from "~/store/records";
import { type Drafts, localDrafts, localDraftsTake } from "./chat_draft";

// A draft by its text; without one there is none.
test.each([
  ["", "", "b", "b", "the app starts"],
  ["a", "a", "b", "b", "changed in another window"],
  ["a", "a", "", "", "sent there"],
  ["a2", "a", "a1", "a1\n2", "changed here too"],
  ["a2", "a", "", "a2", "sent there, while more was written here"],
  ["b", "", "a", "a\nb", "written before the device could be read"],
  ["", "a", "a", "", "sent here, and not stored yet"],
  ["", "a", "a2", "a2", "sent here, while more was written there"],
  ["a", "", "", "a", "there is no room on the device"],
])("here %j, known %j, stored %j: shows %j (%s)", (here, known, stored, shown) => {
  const state = chatUpsert(new VamuxContext(), "c", { localDraft: drafts(here).get("c") }, create);
  // For "a2", "a" and "a1" both sides have changed. The stored "a1" stays on top, and "a" taken
  // out of "a2" leaves "2" for the line below.
  const next = localDraftsTake(state, drafts(known), drafts(stored));

  expect(msgTextOf(localDrafts(next).get("c"))?.content ?? "").toBe(shown);
  if (shown === here) expect(next).toBe(state);
});

const create = { createIfMissing: true };

/**
 * No text means no entry at all, not an empty draft.
 */
function drafts(content: string): Drafts {
  if (!content) return new Map();
  const msgBase = dto.make(dto.MsgBaseSchema, { chatId: "c" });
  const msgContent = dto.make(dto.MsgContentSchema, { body: { case: "text", value: { content } } });
  return new Map([["c", new UiMsg({ msgBase, msgContent })]]);
}
