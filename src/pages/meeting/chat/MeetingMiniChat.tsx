import { usePanelVisible } from "~/pages/meeting/common/usePanelVisible";
import styles from "./MeetingMiniChat.module.css";
import { MeetingRecentMsgOverlay } from "./MeetingRecentMsgOverlay";
import { MiniChatFloatingBar } from "./MiniChatFloatingBar";

/** What of the chat lies over the pictures, so that nobody has to leave them. */
export function MeetingMiniChat() {
  const isBarVisible = usePanelVisible();
  return (
    <div className={styles.layer}>
      <MeetingRecentMsgOverlay />
      {isBarVisible && <MiniChatFloatingBar />}
    </div>
  );
}
