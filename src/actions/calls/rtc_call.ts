/** Calls between two, as the caller's phone places them. */
import { privateChatId } from "~/actions/chat_list/private_chat";
import { isServerRefusal, throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { isRoomOpen, openRoomChange } from "~/store/calls/open_room";
import { action } from "~/store/event_bus";
import { UiCurrentRtcRoom, UiRtcRoomCallingModal } from "~/store/records";
import { MeetingTrackButtonStatus } from "~/store/records/enums";
import { currentState, registerReducer, updateState } from "~/store/store";
import { defaultSpeakerGet } from "./audio_output";
import { roomInTurn } from "./rtc_room";

/** Opens a room for a call. It rings at the other one only with an invitation. */
export class RtcCallStartAction extends action<{
  userId: string;
  rtcRoomName: string;
  rtcRoomType: dto.RtcRoomType;
}>() {}

/** The other one has accepted: from now on I am in the room in which it rang. */
export class RtcRoomCallingModalEnterAction extends action() {}

const { ENABLE, DISABLE } = MeetingTrackButtonStatus;
/**
 * A missing type counts as no video, so a call without one starts with the camera off and fails
 * with the voice text.
 */
export const isVideoCall = (type?: dto.RtcRoomType) =>
  type === dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA;

export function rtcCallReducersRegister() {
  // `callStart` looks for a ringing call first but records its own only after two waits. Run side
  // by side, two quick taps would both find none and create two rooms; in turn, the second finds
  // the first's call and stops.
  registerReducer(RtcCallStartAction, (call) => roomInTurn(() => callStart(call)));

  registerReducer(RtcRoomCallingModalEnterAction, async () => {
    const speaker = await defaultSpeakerGet();
    // The call is read inside the update, after the wait for the speaker, since it may be gone by
    // then; in that case the state stays as it is.
    updateState((state) => {
      const { rtcRoomCallingModal: call } = state.uiGlobal;
      if (!call) return state;
      const currentRtcRoom = new UiCurrentRtcRoom({
        rtcRoomId: call.rtcRoomId,
        rtcAuthInfo: call.rtcAuthInfo,
        defaultMicrophoneStatus: ENABLE,
        defaultCameraStatus: isVideoCall(call.rtcRoomType) ? ENABLE : DISABLE,
        ...speaker,
      });
      // Both fields change in one step, so no state in between lacks the call and the room alike.
      return openRoomChange(state, { rtcRoomCallingModal: undefined, currentRtcRoom });
    });
  });
}

async function callStart({ userId, rtcRoomName, rtcRoomType }: RtcCallStartAction): Promise<void> {
  const { rtcRoomCallingModal, currentRtcRoom } = currentState().uiGlobal;
  if (rtcRoomCallingModal) return; // tapped twice
  // Thrown before the `try`, or the `catch` would replace this text with the general one.
  if (currentRtcRoom) throw new Refusal(alreadyInMeeting());
  try {
    const chatId = await privateChatId(userId);
    const { rtcRoomId, rtcAuthInfo } = await throwingApiClient.rtcRoomCreate({
      chatId,
      rtcRoomName,
      rtcRoomType,
    });
    const call = new UiRtcRoomCallingModal({ userId, rtcRoomId, rtcAuthInfo, rtcRoomType });
    // Set only once the server has given a room, so a failure before this leaves no call behind.
    updateState((state) => openRoomChange(state, { rtcRoomCallingModal: call }));
  } catch (error) {
    // A refusal keeps the server's own words. Any other error, also one from finding the chat,
    // becomes the general text for this type of call.
    throw new Refusal(isServerRefusal(error) ? error.msg : callFailed(rtcRoomType));
  }
}

export function callFailed(type?: dto.RtcRoomType): string {
  return isVideoCall(type)
    ? translate("common.rtc_call_camera.failed", "发起视频通话失败！")
    : translate("common.rtc_call_microphone.failed", "发起语音通话失败！");
}

/** Of whoever wants to begin with a room while one is open. */
export function alreadyInMeeting(): string {
  return translate("common.already_in_meeting", "你已在视频会议中，请先退出当前会议再加入");
}

export function busyCheck(): void {
  if (isRoomOpen(currentState())) throw new Refusal(alreadyInMeeting());
}
