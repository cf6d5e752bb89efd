/*
 * Writes inboxes as short texts and checks which past calls rtcHistoryItemsBuild reads off them,
 * and until when a call may still ring. msgOf makes a message of each word, and the letter of the
 * room ties an invitation to its cancellation and its answer. The clock stands at 0, so "ring60"
 * is still open and "ring" has already expired.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { rtcHistoryItemsBuild } from "./rtc_history";

type Body = MessageInitShape<typeof dto.MsgContentSchema>["body"];

/**
 * "a:ring60" asks me for 60 more seconds, and "a:ring" did so before. "a:cancel", "a:accept" and "a:refuse"
 * are about that, "a:create" about a room of mine.
 */
function msgOf(text: string, index: number): dto.Msg {
  // Without digits the seconds are a blank text, not the default, and BigInt reads that as 0 too.
  const [, room = "", what = "", seconds = 0] = /^(\w):([a-z]+)(\d*)$/.exec(text) ?? [];
  const rtcRoomId = `room ${room}`;
  const invitationMsgId = `ring ${room}`;
  const confirm = (isAccepted: boolean): Body => ({
    case: "rtcRoomJoinConfirm",
    value: { rtcRoomId, invitationMsgId, isAccepted },
  });
  const bodies: Record<string, Body> = {
    ring: {
      case: "rtcRoomInvitation",
      value: { rtcRoomId, invitationExpiresAt: BigInt(seconds) },
    },
    cancel: { case: "rtcRoomInvitationCancel", value: { invitationMsgId } },
    accept: confirm(true),
    refuse: confirm(false),
    create: { case: "rtcRoomCreateNotify", value: { rtcRoomId } },
    card: { case: "rtcRoomCard", value: { rtcRoomId } },
  };
  const body = bodies[what];
  // Only an invitation carries the id that cancellations and answers refer to.
  return dto.make(dto.MsgSchema, {
    msgId: what === "ring" ? invitationMsgId : `m${index}`,
    msgBase: { msgType: dto.msgTypeOf(body?.case) },
    msgContent: { body },
  });
}

// In the last row two calls still ring, until 60 and until 30, and the earlier moment counts. Room
// c is listed once, because its card adds nothing.
test.each([
  ["a:ring", "a missed", undefined],
  ["a:ring60", "", 60],
  ["a:cancel a:ring60", "a missed", undefined],
  ["a:accept a:ring60", "a", undefined],
  ["a:refuse a:ring", "a rejected", undefined],
  ["a:refuse a:cancel a:ring", "a rejected", undefined], // someone else wasn't needed any more
  ["a:cancel", "", undefined], // what it is about stands on the next page
  ["b:ring60 a:ring30 c:create c:card d:accept", "c, d", 30],
])("%s, the latest first: %s", (inbox, expected, ringsUntil) => {
  const history = rtcHistoryItemsBuild(inbox.split(" ").map(msgOf), 0);
  const shown = history.items.map(({ rtcRoomId, absence }) =>
    [rtcRoomId.replace("room ", ""), absence].filter(Boolean).join(" "),
  );
  expect(shown.join(", ")).toBe(expected);
  expect(history.ringsUntil).toBe(ringsUntil);
});
