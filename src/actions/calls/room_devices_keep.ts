/** What is to happen with the devices of the open room whatever shows it: a page, or a floating window. */
import { translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { deviceInvitationClear, deviceInvitationOf } from "~/store/calls/device_invitation";
import { isDeviceAllowed, type RoomDevice } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { MeetingSpeakerButtonStatus, MeetingTrackButtonStatus } from "~/store/records/enums";
import { currentState, emit } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";
import {
  choiceForget,
  isRoomConnected,
  RoomDeviceSwitchAction,
  RoomSpeakerSwitchAction,
} from "./room_devices";

const t = translator("pages.meeting.widgets.button");

export function roomDevicesKeep(): void {
  for (const device of ["microphone", "camera"] as const) {
    sessionEffect(choiceOf(device), (choice) => choice && begin(device, choice));
    sessionEffect(silencerOf(device), (hostId) => (hostId ? silence(device) : undefined));
  }
  sessionEffect(speakerChoiceOf, (speakerStatus) => {
    if (speakerStatus) emit(new RoomSpeakerSwitchAction({ speakerStatus }));
  });
  sessionEffect(heardOf, hear);
}

/** How it was to begin, once the room is there and says what it allows. */
const choiceOf = (device: RoomDevice) => (state: VamuxContext) => {
  const { meeting, defaultMicrophoneStatus, defaultCameraStatus } = state.uiMeetingPage;
  if (!meeting || !isRoomConnected(state)) return undefined;
  return device === "microphone" ? defaultMicrophoneStatus : defaultCameraStatus;
};

function begin(device: RoomDevice, choice: MeetingTrackButtonStatus): undefined {
  const isAllowed = isDeviceAllowed(currentState().uiMeetingPage, device);
  const isWanted = choice === MeetingTrackButtonStatus.ENABLE;
  if (isAllowed && isWanted) emit(new RoomDeviceSwitchAction({ device, on: true }));
  else choiceForget(device);
}

/** The host who has it switched off. Whoever is asked to switch it on decides on the page. */
const silencerOf = (device: RoomDevice) => (state: VamuxContext) => {
  const invitation = deviceInvitationOf(state, device);
  return invitation?.isMute ? invitation.userId : undefined;
};

function silence(device: RoomDevice): undefined {
  deviceInvitationClear(device);
  const { localParticipant } = currentState().uiMeetingPage.livekitRoomState?.room ?? {};
  const isOn =
    device === "microphone"
      ? localParticipant?.isMicrophoneEnabled
      : localParticipant?.isCameraEnabled;
  if (isOn) {
    showInfoToast(
      device === "microphone"
        ? t("microphone_close_by_host", "主持人已关闭您的麦克风")
        : t("camera_close_by_host", "主持人已关闭您的摄像头"),
    );
  }
  emit(new RoomDeviceSwitchAction({ device, on: false })); // it may be about to begin
}

const speakerChoiceOf = (state: VamuxContext) =>
  isRoomConnected(state) ? state.uiMeetingPage.defaultSpeakerStatus : undefined;

const heardOf = ({ uiMeetingPage: { livekitRoomState, speakerStatus } }: VamuxContext) => ({
  tracks: livekitRoomState?.audioTracks ?? [],
  isMuted: speakerStatus === MeetingSpeakerButtonStatus.DISABLE,
});

function hear(heard: ReturnType<typeof heardOf> | undefined): undefined {
  for (const { mediaStreamTrack } of heard?.tracks ?? []) {
    mediaStreamTrack.enabled = !heard?.isMuted;
  }
}
