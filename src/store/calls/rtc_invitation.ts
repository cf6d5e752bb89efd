/** Calls that I am invited to and haven't answered. */
import { serverNowMs } from "~/base/clock";
import type * as dto from "~/dto";
import { UiRtcRoomInvitation, type VamuxContext } from "~/store/records";
import { openRoomChange } from "./open_room";

export function rtcInvitationAdd(
  state: VamuxContext,
  invitationMsgId: string,
  invitation: dto.MsgRtcRoomInvitation,
): VamuxContext {
  const isInside = state.uiGlobal.currentRtcRoom?.rtcRoomId === invitation.rtcRoomId;
  if (isInside || Number(invitation.invitationExpiresAt) <= serverNowMs()) return state;
  // The same message may come twice. Dropping its earlier entry first keeps each message id in the
  // list once.
  const { uiGlobal } = rtcInvitationRemove(state, invitationMsgId);
  const added = new UiRtcRoomInvitation({ invitation, invitationMsgId });
  const rtcRoomInvitationList = uiGlobal.rtcRoomInvitationList.push(added);
  return state.with({ uiGlobal: uiGlobal.with({ rtcRoomInvitationList }) });
}

/** The server tells all devices of mine that one of them has answered. */
export function rtcInvitationAnswered(state: VamuxContext, msgId: string): VamuxContext {
  // The invitation stays in the list, only marked, until it is removed or expires. An id that
  // isn't there marks nothing.
  const rtcRoomInvitationList = state.uiGlobal.rtcRoomInvitationList.map((each) =>
    each.invitationMsgId === msgId ? each.with({ isAnswered: true }) : each,
  );
  return openRoomChange(state, { rtcRoomInvitationList });
}

export function rtcInvitationRemove(state: VamuxContext, msgId: string): VamuxContext {
  return invitationsKeep(state, ({ invitationMsgId }) => invitationMsgId !== msgId);
}

/** Drops those that had to be answered up to a moment. */
export function rtcInvitationsExpire(state: VamuxContext, untilMs: number): VamuxContext {
  // A deadline equal to the moment has passed, just as when an invitation is added: with 30000 for
  // both, it goes.
  return invitationsKeep(
    state,
    ({ invitation }) => Number(invitation.invitationExpiresAt) > untilMs,
  );
}

function invitationsKeep(
  state: VamuxContext,
  isKept: (invitation: UiRtcRoomInvitation) => boolean,
): VamuxContext {
  const before = state.uiGlobal.rtcRoomInvitationList;
  const rtcRoomInvitationList = before.filter(isKept);
  // Filtering can only take away, so an equal size means that nothing was dropped. The same state
  // then shows callers that nothing has changed.
  if (rtcRoomInvitationList.size === before.size) return state;
  return state.with({ uiGlobal: state.uiGlobal.with({ rtcRoomInvitationList }) });
}

/** The history of calls loads again. */
export function rtcHistoryRefresh(state: VamuxContext): VamuxContext {
  // Counts up, so each call leaves a value different from the one before.
  const rtcHistoryRefreshId = state.rtc.rtcHistoryRefreshId + 1n;
  return state.with({ rtc: state.rtc.with({ rtcHistoryRefreshId }) });
}
