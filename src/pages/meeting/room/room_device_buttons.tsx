/** The buttons for my devices in the open room. They show what these really do. */
import {
  isRoomConnected,
  RoomDeviceSwitchAction,
  RoomSpeakerSwitchAction,
} from "~/actions/calls/room_devices";
import { isSending } from "~/api/rtc/participant_media";
import { performAndTell } from "~/common/perform_and_tell";
import { useStoreSelector } from "~/common/useStoreSelector";
import {
  MeetingCameraButtonFace,
  MeetingMicrophoneButtonFace,
  MeetingSpeakerButtonFace,
} from "~/pages/meeting/common/device_buttons";
import { useMedia } from "~/pages/meeting/common/useMedia";
import { isDeviceAllowed, type RoomDevice } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { MeetingSpeakerButtonStatus, MeetingTrackButtonStatus } from "~/store/records/enums";
import { emit } from "~/store/store";

interface RoomButtonProps {
  readonly showLabel?: boolean;
}

export function MeetingMicrophoneButton(props: RoomButtonProps) {
  return <MeetingMicrophoneButtonFace {...props} {...useDevice("microphone")} />;
}

export function MeetingCameraButton(props: RoomButtonProps) {
  return <MeetingCameraButtonFace {...props} {...useDevice("camera")} />;
}

/** What the device really does, or is about to do once the room is there. */
function useDevice(device: RoomDevice) {
  // `undefined` until there is a room. Then the pending choice below can still show the device as
  // on.
  const me = useStoreSelector(
    ({ uiMeetingPage }) => uiMeetingPage.livekitRoomState?.room?.localParticipant,
  );
  const isOn = useMedia(me, (me) => isSending(me, device));
  const { isPossible = false, isAboutToBegin = false } =
    useStoreSelector((state) => outlookOf(state, device), [device]) ?? {};
  const enabled = isOn || isAboutToBegin;
  // A device that is on, or about to be, isn't dimmed even if it isn't possible now. Before the
  // connection stands, a choice of `ENABLE` gives enabled and not dimmed; without that choice the
  // button is off and dimmed.
  return {
    enabled,
    dimmed: !isPossible && !enabled,
    onToggle: (on: boolean) => performAndTell(new RoomDeviceSwitchAction({ device, on })),
  };
}

/**
 * What can be told from the store alone: whether switching is possible now, which takes both a
 * connected room and leave to use the device, and whether the member's choice is to have it on.
 */
function outlookOf(state: VamuxContext, device: RoomDevice) {
  const { uiMeetingPage: page } = state;
  const choice = device === "microphone" ? page.defaultMicrophoneStatus : page.defaultCameraStatus;
  return {
    isPossible: isRoomConnected(state) && isDeviceAllowed(page, device),
    isAboutToBegin: choice === MeetingTrackButtonStatus.ENABLE,
  };
}

export function MeetingSpeakerButton(props: RoomButtonProps) {
  // The default status goes before the current one as long as it is set, and with neither the
  // speaker counts as disabled. Unlike the other two buttons, this one is dimmed by the missing
  // connection alone.
  const { speakerStatus = MeetingSpeakerButtonStatus.DISABLE, isConnected = false } =
    useStoreSelector((state) => ({
      speakerStatus: state.uiMeetingPage.defaultSpeakerStatus ?? state.uiMeetingPage.speakerStatus,
      isConnected: isRoomConnected(state),
    })) ?? {};
  return (
    <MeetingSpeakerButtonFace
      {...props}
      speakerStatus={speakerStatus}
      dimmed={!isConnected}
      onSpeakerStatus={(speakerStatus) => emit(new RoomSpeakerSwitchAction({ speakerStatus }))}
    />
  );
}
