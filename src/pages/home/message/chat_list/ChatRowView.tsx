/*
 * Lays out a row of the chat list from plain facts and ready-made pieces. `ChatListRow` fills it
 * from the store and `KeptChatList` from what was kept, so both look alike and one can take the
 * place of the other. Facts that are zero or false leave their mark out: no badge for 0 unread, no
 * time for a `sentAt` of 0.
 */
import { type ReactNode, useId } from "react";
import type { ChatRowFacts } from "~/api/kept_home";
import { iconNotificationClose, iconTagTip } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import type { useLongPress } from "~/common/useLongPress";
import { CountBadge } from "~/widgets/badge/CountBadge";
import { TapRow } from "~/widgets/TapRow";
import styles from "./ChatRowView.module.css";
import { SpokenMarks } from "./SpokenMarks";

interface ChatRowViewProps {
  readonly chat: ChatRowFacts;
  readonly avatar: ReactNode;
  readonly badges?: ReactNode;
  readonly time: ReactNode;
  readonly preview: ReactNode;
  /**
   * Kept rows leave this out, and so have no menu on a long press.
   */
  readonly press?: ReturnType<typeof useLongPress>;
  readonly onTap: () => void;
}

/** How a chat looks in the list. It knows nothing of the store, since the first screen has none yet. */
export function ChatRowView(props: ChatRowViewProps) {
  const { chat, avatar, badges, time, preview, press, onTap } = props;
  // Gives each row ids of its own. `TapRow` gets the same two that stand on the name and on the
  // line of news below, so they must be changed together.
  const id = useId();
  // Pinned and to-do share one icon and differ by style alone, and a chat can show both.
  // `SpokenMarks` puts the same facts into words, so a new mark needs its words there too.
  return (
    <TapRow nameId={`${id}name`} newsId={`${id}news`} press={press} onTap={onTap}>
      <span className={styles.avatar}>
        {avatar}
        {chat.unreadCount > 0 && (
          <CountBadge count={chat.unreadCount} muted={chat.isQuiet} dot={chat.showsDot} onCorner />
        )}
      </span>
      <div className={styles.content}>
        <div className={styles.line}>
          <span id={`${id}name`} className={styles.name}>
            {chat.name}
          </span>
          {badges}
          {chat.sentAt > 0 && <time className={styles.time}>{time}</time>}
        </div>
        <div id={`${id}news`} className={styles.line}>
          <SpokenMarks chat={chat} />
          {preview}
          {chat.isMuted && (
            <LmIcon
              icon={iconNotificationClose}
              size={scaledFontSize(14)}
              className={styles.muted}
            />
          )}
        </div>
      </div>
      <span className={styles.marks}>
        {chat.isDealLater && (
          <LmIcon icon={iconTagTip} size="var(--size)" className={styles.later} />
        )}
        {chat.isPinned && <LmIcon icon={iconTagTip} size="var(--size)" className={styles.pinned} />}
      </span>
    </TapRow>
  );
}
