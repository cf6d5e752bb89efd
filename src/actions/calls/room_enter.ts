/** What all ways into a room share: whether one may come in now, and the step inside. */
import { UserProfileLoadAction } from "~/actions/me/user";
import { oneByOne } from "~/base/ordered";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import { isRoomOpen, openRoomChange } from "~/store/calls/open_room";
import { UiCurrentRtcRoom } from "~/store/records";
import { currentState, emit, updateState } from "~/store/store";

/** How my devices begin in the room. */
export type RoomDevices = Pick<
  UiCurrentRtcRoom,
  | "defaultMicrophoneStatus"
  | "defaultCameraStatus"
  | "defaultSpeakerStatus"
  | "defaultAudioOutputDevice"
>;

/**
 * Rooms open one after the other, and each looks when its turn has come whether one is open. Otherwise
 * two quick taps would make two.
 */
export const roomInTurn = oneByOne();

/** Refuses whoever wants to begin with a room while one is open or rings. */
export function busyCheck(): void {
  if (!isRoomOpen(currentState())) return;
  throw new Refusal(
    translate("common.already_in_meeting", "你已在视频会议中，请先退出当前会议再加入"),
  );
}

/** From now on I am in this room, and asked into no other. */
export function roomEnter(room: RoomDevices & Pick<UiCurrentRtcRoom, "rtcRoomId" | "rtcAuthInfo">) {
  if (!room.rtcAuthInfo.rtcAuthToken) throw new Refusal();
  updateState((state) =>
    openRoomChange(state, {
      currentRtcRoom: new UiCurrentRtcRoom(room),
      rtcRoomCreateModal: undefined,
      rtcRoomInvitationList: state.uiGlobal.rtcRoomInvitationList.clear(),
    }),
  );
  emit(new UserProfileLoadAction()); // being in a meeting may show in my status
}
