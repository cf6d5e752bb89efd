/*
 * Draws the chats that were kept from before, for the time when the store has no lists yet. It
 * uses the same `ChatRowView` as the live rows, with an empty place where the preview will be.
 */
import type { KeptHome } from "~/api/kept_home";
import { formatTimestamp } from "~/base/time_format";
import { DeviceBarItem } from "~/pages/home/message/login_device/DeviceBarItem";
import { ChatRowView } from "./ChatRowView";
import styles from "./KeptChatList.module.css";

interface KeptChatListProps {
  readonly home: KeptHome;
  readonly deviceCount: number;
  readonly onOpen: (chatId: string) => void;
}

/** The latest chats as they were known last. What was said there comes with the server's answer. */
export function KeptChatList({ home, deviceCount, onOpen }: KeptChatListProps) {
  // The time follows the choice of a twelve-hour clock that was kept along with the chats, so
  // nothing is asked of the store.
  return (
    <ul className={styles.list}>
      {deviceCount > 0 && (
        <li>
          <DeviceBarItem count={deviceCount} />
        </li>
      )}
      {home.chats.map((chat) => (
        <li key={chat.chatId}>
          <ChatRowView
            chat={chat}
            avatar={<img className={styles.picture} src={chat.picture?.url} alt="" />}
            time={formatTimestamp(chat.sentAt, { twelveHour: home.twelveHour }).short}
            preview={<span className={styles.preview} />}
            onTap={() => onOpen(chat.chatId)}
          />
        </li>
      ))}
    </ul>
  );
}
