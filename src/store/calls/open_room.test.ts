/*
 * Checks that the meeting page follows the room through calls, joins and closings, and that
 * whoever waits learns when their room has closed. The tables describe a case as a road: names of
 * steps, separated by spaces, that `follow` applies in turn to a state. The first table works on
 * plain states and compares the line that `shown` makes of the page. The second goes through the
 * store, because `openRoomWatch` reads the current state from there.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import {
  UiCurrentRtcRoom,
  UiRtcRoomCallingModal,
  UiRtcRoomCreateModal,
  VamuxContext,
  VamuxContextUiMeetingPageMeeting,
} from "~/store/records";
import { currentState, setState } from "~/store/store";
import { openRoomChange, openRoomClose, openRoomWatch } from "./open_room";

/** The token "t5" expires at 5. */
function room(rtcRoomId: string, expiresAt = 5) {
  const rtcAuthToken = `t${expiresAt}`;
  const rtcAuthTokenExpiresAt = BigInt(expiresAt);
  const fields = { rtcRoomId, rtcAuthToken, rtcAuthTokenExpiresAt };
  return { rtcRoomId, rtcAuthInfo: dto.make(dto.RtcAuthInfoSchema, fields) };
}

const steps = {
  calls: (state: VamuxContext) =>
    openRoomChange(state, { rtcRoomCallingModal: new UiRtcRoomCallingModal(room("r1")) }),
  // Ringing ends and the room begins in one change. With a closing in between, the page would
  // start anew although the id is the same.
  accepted: (state: VamuxContext) =>
    openRoomChange(state, {
      rtcRoomCallingModal: undefined,
      currentRtcRoom: new UiCurrentRtcRoom(room("r1")),
    }),
  joins: (state: VamuxContext) =>
    openRoomChange(state, {
      rtcRoomCallingModal: undefined,
      rtcRoomCreateModal: undefined,
      currentRtcRoom: new UiCurrentRtcRoom(room("r2")),
    }),
  sheet: (state: VamuxContext) =>
    openRoomChange(state, { rtcRoomCreateModal: new UiRtcRoomCreateModal() }),
  // Only the page gets the longer token. The "r1" that is accepted later still brings "t5", and 9
  // > 5 keeps "t9".
  renews: (state: VamuxContext) => {
    const { rtcAuthInfo } = room("r1", 9);
    return state.with({ uiMeetingPage: state.uiMeetingPage.with({ rtcAuthInfo }) });
  },
  hears: (state: VamuxContext) => {
    const meeting = new VamuxContextUiMeetingPageMeeting();
    return state.with({ uiMeetingPage: state.uiMeetingPage.with({ meeting }) });
  },
  closes: openRoomClose,
  signsOut: () => new VamuxContext(),
};

const follow = (road: string, from: VamuxContext) =>
  (road.split(" ") as (keyof typeof steps)[]).reduce((state, name) => steps[name](state), from);

/** Where the page is, in which room, by which token, whether it knows the room, and its generation. */
function shown({ uiMeetingPage }: VamuxContext): string {
  // `join` writes undefined as nothing, hence the three spaces in a row where there is neither
  // room nor token.
  const { route, rtcRoomId, rtcAuthInfo, meeting, globalId } = uiMeetingPage;
  const known = meeting ? "known" : "unknown";
  return [route, rtcRoomId, rtcAuthInfo?.rtcAuthToken, known, globalId].join(" ");
}

// The generation at the end rises only when a room is left: from none to "r2" it stays 0, from
// "r1" to "r2" it becomes 1 and the meeting is forgotten.
test.each([
  ["sheet joins", "MeetingRoute.MEETING r2 t5 unknown 0"],
  ["calls hears accepted", "MeetingRoute.MEETING r1 t5 known 0"],
  ["calls renews accepted", "MeetingRoute.MEETING r1 t9 unknown 0"],
  ["calls hears joins", "MeetingRoute.MEETING r2 t5 unknown 1"], // someone else's call instead
  ["calls hears closes", "MeetingRoute.NONE   unknown 1"],
  ["calls closes calls", "MeetingRoute.CALLING r1 t5 unknown 1"],
])("%s: %s", (road, expected) => {
  expect(shown(follow(road, new VamuxContext()))).toBe(expected);
});

test.each([
  ["calls", "hears accepted", false],
  ["calls", "joins", true],
  ["joins", "closes joins", true], // the same room, and yet what was asked in it is over
  ["joins", "signsOut", true],
])("%s, then %s: what waits finds its room closed: %s", (before, after, expected) => {
  setState(follow(before, new VamuxContext()));
  // The watch remembers the room at this moment, so it has to stand between the two changes of the
  // store.
  const hasClosed = openRoomWatch();
  setState(follow(after, currentState()));
  expect(hasClosed()).toBe(expected);
});

test("what was chosen for the devices counts once", () => {
  const inside = steps.joins(new VamuxContext());
  const defaultCameraStatus = undefined;
  const used = inside.with({ uiMeetingPage: inside.uiMeetingPage.with({ defaultCameraStatus }) });
  const rtcRoomInvitationList = used.uiGlobal.rtcRoomInvitationList.clear();
  // The change touches only the invitations. `currentRtcRoom` stays the same object, so this
  // doesn't count as entering and its defaults aren't copied to the page again.
  const next = openRoomChange(used, { rtcRoomInvitationList });
  expect(next.uiMeetingPage.defaultCameraStatus).toBeUndefined();
});
