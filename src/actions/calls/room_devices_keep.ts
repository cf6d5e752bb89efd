/** What is to happen with the devices of the open room whatever shows it: a page, or a floating window. */
import { isSending } from "~/api/rtc/participant_media";
import { translator } from "~/base/text";
import { showErrorToast, showInfoToast } from "~/base/toast";
import { deviceInvitationClear, deviceInvitationOf } from "~/store/calls/device_invitation";
import { openRoomWatch } from "~/store/calls/open_room";
import { isDeviceAllowed, type RoomDevice } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { MeetingSpeakerButtonStatus, MeetingTrackButtonStatus } from "~/store/records/enums";
import { currentState, emit, perform } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";
import {
  choiceForget,
  isRoomConnected,
  RoomDeviceSwitchAction,
  RoomSpeakerSwitchAction,
} from "./room_devices";

const t = translator("pages.meeting.widgets.button");

export function roomDevicesKeep(): void {
  sessionEffect(isChoiceDue, (isDue) => {
    if (isDue) void devicesBegin();
  });
  for (const device of ["microphone", "camera"] as const) {
    sessionEffect(
      (state) => deviceInvitationOf(state, device),
      (invitation) => {
        if (invitation) hostFollow(device, invitation);
      },
    );
  }
  sessionEffect(speakerChoiceOf, (speakerStatus) => {
    if (speakerStatus) emit(new RoomSpeakerSwitchAction({ speakerStatus }));
  });
  sessionEffect(heardOf, hear);
}

/** How the devices were to begin counts once the room is there and says what it allows. */
function isChoiceDue(state: VamuxContext): boolean {
  const { meeting, defaultMicrophoneStatus, defaultCameraStatus } = state.uiMeetingPage;
  const hasChosen = Boolean(defaultMicrophoneStatus || defaultCameraStatus);
  return hasChosen && meeting !== undefined && isRoomConnected(state);
}

/** Of two that fail only the microphone is told of: whoever isn't heard has to know that first. */
async function devicesBegin(): Promise<void> {
  const { defaultMicrophoneStatus, defaultCameraStatus } = currentState().uiMeetingPage;
  const hasClosed = openRoomWatch();
  const microphone = begin("microphone", defaultMicrophoneStatus);
  const camera = begin("camera", defaultCameraStatus);
  const reason = (await microphone) ?? (await camera);
  if (reason && !hasClosed()) showErrorToast(reason);
}

/** Gives the reason when it was to begin and doesn't. */
async function begin(
  device: RoomDevice,
  choice?: MeetingTrackButtonStatus,
): Promise<string | undefined> {
  const isWanted = choice === MeetingTrackButtonStatus.ENABLE;
  if (isWanted && isDeviceAllowed(currentState().uiMeetingPage, device)) {
    return (await perform(new RoomDeviceSwitchAction({ device, on: true }))).reason;
  }
  choiceForget(device);
  return undefined;
}

/** What a host has switched off is off. Whoever is asked to switch it on decides on the page, unless it is on. */
function hostFollow(device: RoomDevice, { isMute }: { isMute: boolean }): void {
  const { localParticipant } = currentState().uiMeetingPage.livekitRoomState?.room ?? {};
  const isOn = isSending(localParticipant, device);
  if (!isMute) {
    if (isOn) deviceInvitationClear(device);
    return;
  }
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

function hear(heard: ReturnType<typeof heardOf> | undefined): void {
  for (const { mediaStreamTrack } of heard?.tracks ?? []) {
    mediaStreamTrack.enabled = !heard?.isMuted;
  }
}
