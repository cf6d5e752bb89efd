/** The call or meeting that is open, rings, or is about to begin. */
import { sameValue } from "~/base/value";
import type * as dto from "~/dto";
import {
  type VamuxContext,
  type VamuxContextUiGlobal,
  VamuxContextUiMeetingPage,
} from "~/store/records";
import { MeetingRoute } from "~/store/records/enums";
import { currentState, updateState } from "~/store/store";

const { NONE, CALLING, CREATE, MEETING } = MeetingRoute;

type OpenRoom = Pick<
  VamuxContextUiGlobal,
  | "currentRtcRoom"
  | "rtcRoomCallingModal"
  | "rtcRoomCreateModal"
  | "rtcRoomInvitationList"
  | "rtcRoomWish"
>;

/** The slice of the page follows in the same step, so that neither outlives the other. */
export function openRoomChange(state: VamuxContext, changes: Partial<OpenRoom>): VamuxContext {
  const changed = state.uiGlobal.with(changes);
  // Whoever has accepted can still refuse, until the room is there.
  const rtcRoomInvitationList = changed.rtcRoomInvitationList.filter(
    ({ isAnswered, invitationMsgId }) =>
      !isAnswered || invitationMsgId === changed.rtcRoomWish?.origin,
  );
  const uiGlobal = changed.with({ rtcRoomInvitationList });
  const { rtcRoomCallingModal: ringing, rtcRoomCreateModal: sheet, currentRtcRoom } = uiGlobal;
  const room = ringing ?? currentRtcRoom;
  const route = ringing ? CALLING : sheet ? CREATE : currentRtcRoom ? MEETING : NONE;
  const before = state.uiMeetingPage;

  // Nothing of the last room is there for the next.
  const isOver = before.rtcRoomId !== undefined && before.rtcRoomId !== room?.rtcRoomId;
  const page = isOver ? new VamuxContextUiMeetingPage({ globalId: before.globalId + 1n }) : before;
  const hasEntered = currentRtcRoom && currentRtcRoom !== state.uiGlobal.currentRtcRoom;
  const uiMeetingPage = page.with({
    route,
    rtcRoomId: room?.rtcRoomId,
    rtcAuthInfo: room && rtcAuthTake(page, room.rtcAuthInfo),
    ...(hasEntered && {
      defaultMicrophoneStatus: currentRtcRoom.defaultMicrophoneStatus,
      defaultCameraStatus: currentRtcRoom.defaultCameraStatus,
      defaultSpeakerStatus: currentRtcRoom.defaultSpeakerStatus,
      defaultAudioOutputDevice: currentRtcRoom.defaultAudioOutputDevice,
    }),
  });
  return state.with({ uiGlobal, uiMeetingPage });
}

/** Whoever is in a room or rings can't begin with another one. */
export function isRoomOpen({ uiGlobal }: VamuxContext): boolean {
  return Boolean(uiGlobal.currentRtcRoom || uiGlobal.rtcRoomCallingModal);
}

/** The room that is open. After it has closed the next one differs, also when it has the same id. */
export function openRoomOf({ uiMeetingPage: { rtcRoomId, globalId } }: VamuxContext) {
  return rtcRoomId ? { rtcRoomId, globalId } : undefined;
}

/** For whatever waits: gives the function that tells whether the room that is open now has closed since. */
export function openRoomWatch(): () => boolean {
  const before = openRoomOf(currentState());
  return () => !sameValue(openRoomOf(currentState()), before);
}

/** Whether I am in this room, or on my way there. */
export function isRoomMine({ uiGlobal, uiMeetingPage }: VamuxContext, rtcRoomId: string): boolean {
  return [uiMeetingPage.rtcRoomId, uiGlobal.rtcRoomWish?.rtcRoomId].includes(rtcRoomId);
}

/** What the server was asked for from there is wanted no more. */
export function roomWishGiveUp(state: VamuxContext, origin: string): VamuxContext {
  const isMeant = state.uiGlobal.rtcRoomWish?.origin === origin;
  return isMeant ? openRoomChange(state, { rtcRoomWish: undefined }) : state;
}

export function openRoomClose(state: VamuxContext): VamuxContext {
  return openRoomChange(state, { currentRtcRoom: undefined, rtcRoomCallingModal: undefined });
}

/** `change` gives nothing when the page stays as it is. */
export function updateUiMeetingPage(
  change: (page: VamuxContextUiMeetingPage) => VamuxContextUiMeetingPage | undefined,
): void {
  updateState((state) =>
    state.with({ uiMeetingPage: change(state.uiMeetingPage) ?? state.uiMeetingPage }),
  );
}

/** Of two tokens for the same room the one that lasts longer stays. */
export function rtcAuthTake(
  { rtcAuthInfo: held }: VamuxContextUiMeetingPage,
  other: dto.RtcAuthInfo,
): dto.RtcAuthInfo {
  const isHeldBetter =
    held?.rtcRoomId === other.rtcRoomId && held.rtcAuthTokenExpiresAt > other.rtcAuthTokenExpiresAt;
  return isHeldBetter ? held : other;
}
