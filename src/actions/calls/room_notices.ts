import type * as dto from "~/dto";
import { updateUiMeetingPage } from "~/store/calls/open_room";
import { hasEnded } from "~/store/calls/room_kind";
import { hasLeft } from "~/store/calls/room_members";
import { roomResponseTake } from "~/store/calls/room_notices";
import { currentState } from "~/store/store";
import { endText, removedText, roomEnd } from "./room_end";

/** What the server tells a member of the open room. When the room is over for me, it closes. */
export function roomResponseReceive(response: dto.Response): void {
  updateUiMeetingPage((page) => roomResponseTake(page, response));
  const reason = endOf(response);
  if (reason) roomEnd(reason);
}

/** Why I am in the open room no longer, in words for the member. */
function endOf({ content: { operation } }: dto.Response): string | undefined {
  if (operation.case !== "rtcRoomMsgPushResp") return undefined;
  const { rtcRoomId, rtcAuthInfo } = currentState().uiMeetingPage;
  const { body } = operation.value.rtcRoomMsg.rtcRoomMsgContent;
  if (body.case === "rtcRoomUpdateNotify") {
    const { rtcRoomBase } = body.value;
    const isOver = hasEnded(rtcRoomBase) && body.value.rtcRoomId === rtcRoomId;
    return isOver ? endText(rtcRoomBase) : undefined;
  }
  if (body.case === "rtcRoomMemberUpdateNotify") {
    const isMe = body.value.rtcRoomMemberId === rtcAuthInfo?.rtcRoomMemberId;
    return isMe && hasLeft(body.value) ? removedText() : undefined;
  }
  return undefined;
}
