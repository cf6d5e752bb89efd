/*
 * Draws the button that opens the chat page in the sidebar, with a badge that counts the unread
 * messages. Whether the room is connected and how many are unread both come from the store, so the
 * button follows them without state of its own. Until the room is connected it is disabled.
 */
import { isRoomConnected } from "~/actions/calls/room_devices";
import { iconMessageFill } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { sidebarOpen } from "~/pages/meeting/common/sidebar_open";
import { CountBadge } from "~/widgets/badge/CountBadge";
import { IconTextButton } from "~/widgets/IconTextButton";
import styles from "./MeetingChatButton.module.css";

/** Leads to the chat of the open room, and says how much of it is new. */
export function MeetingChatButton() {
  const { t } = useTranslation("pages.meeting.widgets.footer");
  const isConnected = useStoreSelector(isRoomConnected);
  // Undefined while no meeting is open. That and a count of 0 both leave the badge out, so a zero
  // never shows.
  const unread = useStoreSelector(({ uiMeetingPage }) => uiMeetingPage.meeting?.unreadCount);
  return (
    <IconTextButton
      className={styles.button}
      icon={iconMessageFill}
      label={t("common.chat", "聊天")}
      disabled={!isConnected}
      badge={Boolean(unread) && <CountBadge count={Number(unread)} />}
      onTap={() => sidebarOpen("/meeting/sidebar/chat")}
    />
  );
}
