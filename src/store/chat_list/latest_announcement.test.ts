/*
 * Checks which announcement counts as a group's latest when the one that the server names may have
 * been taken back.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { VamuxContext } from "~/store/records";
import { announcementsTake, latestAnnouncement } from "./latest_announcement";

const create = { createIfMissing: true };
const { VISIBLE, RECALLED } = dto.MsgStatus;

// "c- b a": the newest first, of which the first was taken back.
test.each([
  ["c- b a", "c", "b"],
  ["c- b- a-", "c", undefined],
  ["c b a", "b", "b"], // it came while the others were loaded, and may be newer
])("of %s the server names %s: %s counts", (announcements, groupLatestAnnouncementId, latest) => {
  const named = { group: { groupLatestAnnouncementId } };
  // Destructuring a string gives its characters: "c-" yields the id c, and below also the "-" that
  // marks it as gone, while "b" has no second one.
  const msgIds = announcements.split(" ").map(([msgId = ""]) => msgId);
  const state = announcements.split(" ").reduce(
    (next, [msgId = "", isGone]) => {
      const msgStatus = isGone ? RECALLED : VISIBLE;
      return msgUpsert(
        next,
        msgId,
        { msgBase: dto.make(dto.MsgBaseSchema, { msgStatus }) },
        create,
      );
    },
    chatUpsert(new VamuxContext(), "c1", named, create),
  );

  // With c gone, the first of msgIds that still stands is named instead, here b. In the last row b
  // itself stands, so msgIds isn't looked at.
  const next = announcementsTake(state, "c1", msgIds);
  expect(latestAnnouncement(next, getChat(next, "c1"))?.msgId).toBe(latest);
});
