/*
 * Sets the room's controls in one row: microphone, camera, speaker, members and chat. The count of
 * participants is passed through to the members button alone; the other buttons are given no
 * props.
 */
import { MeetingChatButton } from "~/pages/meeting/chat/MeetingChatButton";
import { ManageMembersButton } from "~/pages/meeting/members/ManageMembersButton";
import styles from "./MeetingFooter.module.css";
import {
  MeetingCameraButton,
  MeetingMicrophoneButton,
  MeetingSpeakerButton,
} from "./room_device_buttons";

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
