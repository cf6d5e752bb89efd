import {
  isRoomConnected,
  RoomDeviceSwitchAction,
  RoomSpeakerSwitchAction,
} from "~/actions/calls/room_devices";
import { isSending } from "~/api/rtc/participant_media";
import { showErrorToast } from "~/base/toast";
import { useStoreSelector } from "~/common/useStoreSelector";
import { MeetingChatButton } from "~/pages/meeting/chat/MeetingChatButton";
import { ManageMembersButton } from "~/pages/meeting/members/ManageMembersButton";
import { isDeviceAllowed, type RoomDevice } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { MeetingSpeakerButtonStatus, MeetingTrackButtonStatus } from "~/store/records/enums";
import { emit, perform } from "~/store/store";
import {
  MeetingCameraButtonFace,
  MeetingMicrophoneButtonFace,
  MeetingSpeakerButtonFace,
} from "./device_buttons";
import styles from "./MeetingFooter.module.css";
import { useMedia } from "./useMedia";

/** What I can do in the open room. */
export function MeetingFooter({ participantCount }: { participantCount: number }) {
  return (
    <footer className={styles.footer}>
      <div className={styles.row}>
        <MeetingMicrophoneButton />
        <MeetingCameraButton />
        <MeetingSpeakerButton />
        <ManageMembersButton count={participantCount} />
        <MeetingChatButton />
      </div>
    </footer>
  );
}

function MeetingMicrophoneButton() {
  return <MeetingMicrophoneButtonFace {...useDevice("microphone")} />;
}

function MeetingCameraButton() {
  return <MeetingCameraButtonFace {...useDevice("camera")} />;
}

/** What the device really does, or is about to do once the room is there. */
function useDevice(device: RoomDevice) {
  const me = useStoreSelector(
    ({ uiMeetingPage }) => uiMeetingPage.livekitRoomState?.room?.localParticipant,
  );
  const isOn = useMedia(me, (me) => isSending(me, device));
  const { isPossible = false, isAboutToBegin = false } =
    useStoreSelector((state) => outlookOf(state, device), [device]) ?? {};
  const enabled = isOn || isAboutToBegin;
  return {
    enabled,
    dimmed: !isPossible && !enabled,
    onToggle: async (on: boolean) => {
      const { reason } = await perform(new RoomDeviceSwitchAction({ device, on }));
      if (reason) showErrorToast(reason);
    },
  };
}

function outlookOf(state: VamuxContext, device: RoomDevice) {
  const { uiMeetingPage: page } = state;
  const choice = device === "microphone" ? page.defaultMicrophoneStatus : page.defaultCameraStatus;
  return {
    isPossible: isRoomConnected(state) && isDeviceAllowed(page, device),
    isAboutToBegin: choice === MeetingTrackButtonStatus.ENABLE,
  };
}

function MeetingSpeakerButton() {
  const { speakerStatus = MeetingSpeakerButtonStatus.DISABLE, isConnected = false } =
    useStoreSelector((state) => ({
      speakerStatus: state.uiMeetingPage.defaultSpeakerStatus ?? state.uiMeetingPage.speakerStatus,
      isConnected: isRoomConnected(state),
    })) ?? {};
  return (
    <MeetingSpeakerButtonFace
      speakerStatus={speakerStatus}
      dimmed={!isConnected}
      onSpeakerStatus={(speakerStatus) => emit(new RoomSpeakerSwitchAction({ speakerStatus }))}
    />
  );
}
