/** Calls between two, as the caller's phone places them. */
import { privateChatId } from "~/actions/chat_list/private_chat";
import { isServerRefusal } from "~/api";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import type * as dto from "~/dto";
import { openRoomChange } from "~/store/calls/open_room";
import { isVideoCall } from "~/store/calls/room_kind";
import { action } from "~/store/event_bus";
import { UiCurrentRtcRoom, UiRtcRoomCallingModal } from "~/store/records";
import { MeetingTrackButtonStatus } from "~/store/records/enums";
import { currentState, registerReducer, updateState } from "~/store/store";
import { defaultSpeakerGet } from "./audio_output";
import { roomCreate } from "./room_create";
import { busyCheck, roomRequest } from "./room_enter";

/** Calls someone. Once this phone is connected to the new room, it rings there. */
export class RtcCallStartAction extends action<{
  userId: string;
  rtcRoomName: string;
  rtcRoomType: dto.RtcRoomType;
}>() {}

/** The other one has accepted: from now on I am in the room in which it rang. */
export class RtcRoomCallingModalEnterAction extends action() {}

const { ENABLE, DISABLE } = MeetingTrackButtonStatus;

export function callStartReducersRegister() {
  registerReducer(RtcCallStartAction, callStart);

  // The call is remembered before the wait for the audio outputs and compared by identity after
  // it. If it was ended or replaced meanwhile, the state stays as it is and no room opens.
  registerReducer(RtcRoomCallingModalEnterAction, async () => {
    const { rtcRoomCallingModal: call } = currentState().uiGlobal;
    const speaker = await defaultSpeakerGet();
    updateState((state) => {
      if (!call || state.uiGlobal.rtcRoomCallingModal !== call) return state; // it has ended
      // The microphone starts on for both kinds of call, the camera only for a video call.
      const currentRtcRoom = new UiCurrentRtcRoom({
        rtcRoomId: call.rtcRoomId,
        rtcAuthInfo: call.rtcAuthInfo,
        defaultMicrophoneStatus: ENABLE,
        defaultCameraStatus: isVideoCall(call) ? ENABLE : DISABLE,
        ...speaker,
      });
      // The ringing call goes and the room comes in a single update, so no state in between has
      // neither or both.
      return openRoomChange(state, { rtcRoomCallingModal: undefined, currentRtcRoom });
    });
  });
}

async function callStart({ userId, rtcRoomName, rtcRoomType }: RtcCallStartAction): Promise<void> {
  // Stands outside the try, so that what it throws reaches the caller unchanged instead of
  // becoming the general failure text.
  busyCheck();
  try {
    await roomRequest({
      origin: userId,
      // Finding the chat takes time, so whether the call is still wanted is asked only afterwards.
      // If it isn't, the answer is undefined and no room is created on the server.
      ask: async (isWanted) => {
        const chatId = await privateChatId(userId);
        return isWanted() ? roomCreate({ chatId, rtcRoomName, rtcRoomType }) : undefined;
      },
      // Shows the call as ringing with the new room's id and credentials;
      // RtcRoomCallingModalEnterAction later takes both from there.
      enter: ({ rtcRoomId, rtcAuthInfo }) => {
        const call = new UiRtcRoomCallingModal({ userId, rtcRoomId, rtcAuthInfo, rtcRoomType });
        updateState((state) => openRoomChange(state, { rtcRoomCallingModal: call }));
      },
    });
  } catch (error) {
    // The server's own words are shown when it refused. Every other error, such as a lost
    // connection, gets the text that fits the kind of call.
    throw new Refusal(isServerRefusal(error) ? error.msg : callFailed({ rtcRoomType }));
  }
}

/**
 * Needs only the room type, because a call can fail before there is a modal to pass.
 */
export function callFailed(call: Pick<UiRtcRoomCallingModal, "rtcRoomType">): string {
  return isVideoCall(call)
    ? translate("common.rtc_call_camera.failed", "发起视频通话失败！")
    : translate("common.rtc_call_microphone.failed", "发起语音通话失败！");
}
