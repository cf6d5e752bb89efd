import { memo, useId } from "react";
import { GoToChatAction } from "../../../../actions/go_to_chat";
import { AvatarImage } from "../../../../common/AvatarImage";
import { iconNotificationClose, iconTagTip } from "../../../../common/icons";
import { LiveTimeText } from "../../../../common/LiveTimeText";
import { LmIcon } from "../../../../common/LmIcon";
import { scaledFontSize } from "../../../../common/scale";
import { useLongPress } from "../../../../common/useLongPress";
import { useStoreSelector } from "../../../../common/useStoreSelector";
import { emit } from "../../../../store/store";
import { CountBadge } from "../../../../widgets/badge/CountBadge";
import { ChatTagBadges } from "../../../../widgets/lm_tag_badges/ChatTagBadges";
import { popupMenuShow } from "../../../../widgets/popup_menu/PopupMenu";
import styles from "./ChatListRow.module.css";
import { ChatPreview } from "./ChatPreview";
import { chatListRowVm } from "./chat_list_row_vm";
import { chatRowMenu } from "./chat_row_menu";

/** One chat: a tap opens it, a long press its menu. It is drawn again only when it changes itself. */
export const ChatListRow = memo(function ChatListRow({ chatId }: { chatId: string }) {
  const id = useId();
  const chat = useStoreSelector((state) => chatListRowVm(state, chatId), [chatId]);
  const press = useLongPress((point) => chat && popupMenuShow(point, chatRowMenu(chatId, chat)));
  if (!chat) return null;

  const sentAt = chat.latestMsg?.msgBase?.msgCreatedAt ?? 0n;
  return (
    <div className={styles.row} {...press}>
      <button
        type="button"
        className={styles.tap}
        aria-labelledby={`${id}name`}
        aria-describedby={`${id}news`}
        onClick={() => emit(new GoToChatAction({ chatId }))}
      />
      <span className={styles.avatar}>
        <AvatarImage image={chat.avatar} size="100%" radius={4} fit="cover" />
        {chat.unreadCount > 0 && (
          <span className={styles.badge}>
            <CountBadge count={chat.unreadCount} muted={chat.isQuiet} dot={chat.showsDot} />
          </span>
        )}
      </span>
      <div className={styles.content}>
        <div className={styles.line}>
          <span id={`${id}name`} className={styles.name}>
            {chat.name}
          </span>
          <ChatTagBadges chatId={chatId} />
          {sentAt > 0n && (
            <time className={styles.time}>
              <LiveTimeText timestamp={sentAt} />
            </time>
          )}
        </div>
        <div id={`${id}news`} className={styles.line}>
          <ChatPreview chat={chat} />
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
    </div>
  );
});
