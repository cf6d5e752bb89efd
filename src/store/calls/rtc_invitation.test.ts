/*
 * Follows invitations into the waiting list and out of it again. Each function hands back a new
 * state, so one state can serve several checks, and getting the same one back shows that nothing
 * was to be done.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { UiCurrentRtcRoom, VamuxContext } from "~/store/records";
import { rtcInvitationAdd, rtcInvitationRemove, rtcInvitationsExpire } from "./rtc_invitation";

/**
 * Read once, so that all deadlines count from the same moment.
 */
const now = Date.now();

/** "m1" asks me into a room until so many seconds from now. */
function invited(state: VamuxContext, invitationMsgId: string, rtcRoomId: string, seconds: number) {
  const invitationExpiresAt = BigInt(now + seconds * 1000);
  const invitation = dto.make(dto.MsgRtcRoomInvitationSchema, { rtcRoomId, invitationExpiresAt });
  return rtcInvitationAdd(state, invitationMsgId, invitation);
}

const waiting = ({ uiGlobal }: VamuxContext) =>
  uiGlobal.rtcRoomInvitationList.map(({ invitationMsgId }) => invitationMsgId).join(" ");

test("invitations wait until they are answered or expire", () => {
  let state = invited(new VamuxContext(), "m1", "r1", 60);
  state = invited(state, "m2", "r2", 30);
  // The second arrival takes the place of the first and goes to the end: "m1 m2" becomes "m2 m1".
  state = invited(state, "m1", "r1", 60); // comes twice
  expect(waiting(state)).toBe("m2 m1");
  expect(waiting(rtcInvitationRemove(state, "m2"))).toBe("m1");
  // The deadline of m2 is exactly this moment, which already counts as expired.
  expect(waiting(rtcInvitationsExpire(state, now + 30_000))).toBe("m1");
  expect(rtcInvitationsExpire(state, now)).toBe(state);
});

test("nobody is asked into a room where they are, or when it is too late", () => {
  const state = new VamuxContext();
  const currentRtcRoom = new UiCurrentRtcRoom({ rtcRoomId: "r1" });
  const inside = state.with({ uiGlobal: state.uiGlobal.with({ currentRtcRoom }) });
  expect(invited(inside, "m1", "r1", 60)).toBe(inside);
  expect(invited(state, "m1", "r1", -1)).toBe(state);
});
