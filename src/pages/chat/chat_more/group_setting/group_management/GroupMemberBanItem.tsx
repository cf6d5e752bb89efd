/*
 * Draws one row of a list of banned members. `GroupMemberItem` shows the person, `BanText` fills
 * its detail with the end of the ban, and the button hands the click to the caller through
 * `onUnban`. The row itself changes nothing: it only reads the store, once for the right to unban
 * and once for the membership from which the ban is worked out.
 */
import { LiveTimeText } from "~/common/LiveTimeText";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { GroupMemberItem } from "~/pages/chat/GroupMemberItem";
import { canManageMember } from "~/store/entries/chat_predicates";
import { getUser } from "~/store/entries/lookup";
import { useMemberBan } from "~/widgets/member_ban/useMemberBan";
import styles from "./group_management.module.css";

interface GroupMemberBanItemProps {
  readonly chatId: string;
  readonly userId: string;
  readonly highlight?: dto.HighlightText;
  readonly onUnban: () => void;
}

/** Someone who can't write in the group, until when, and the way to end that. */
export function GroupMemberBanItem(props: GroupMemberBanItemProps) {
  const { chatId, userId, highlight, onUnban } = props;
  const { t } = useTranslation(
    "pages.chat.chat_more.group_setting.group_setting_management_permission.group_member_ban.group_member_ban_item",
  );
  // The right is asked for this one member, so the button can be off in one row and on in the
  // next.
  const canUnban = useStoreSelector(
    (state) => canManageMember(state, userId, chatId),
    [userId, chatId],
  );
  return (
    <GroupMemberItem
      chatId={chatId}
      userId={userId}
      highlight={highlight}
      detail={<BanText chatId={chatId} userId={userId} />}
      buttons={
        <button type="button" className={styles.unban} disabled={!canUnban} onClick={onUnban}>
          {t("unban", "解除")}
        </button>
      }
    />
  );
}

function BanText({ chatId, userId }: { chatId: string; userId: string }) {
  const { t } = useTranslation(
    "pages.chat.chat_more.group_setting.group_setting_management_permission.group_member_ban.group_member_ban_item",
  );
  // Each step may be missing, as when the user or their entry for this chat is not in the store.
  // `useMemberBan` then gets undefined.
  const membership = useStoreSelector(
    (state) => getUser(state, userId)?.byChat?.get(chatId)?.chatUserBase?.groupUserBase,
    [userId, chatId],
  );
  const ban = useMemberBan(membership);
  if (!ban) return null;
  // A ban without an end is a lasting one. This has to come before the line with the time, which
  // needs a timestamp to show.
  if (!ban.endsAt)
    return <span className={styles.until}>{t("permanent_banned", "永久禁言中")}</span>;
  return (
    <span className={styles.until}>
      {t("temporary_banned.prefix", "禁言至")}{" "}
      <LiveTimeText timestamp={ban.endsAt} dateOnly withTime />
    </span>
  );
}
