/*
 * Draws the row of badges that belong to one person, from a user record, a role in a group and two
 * flags. The props don't depend on each other: with groupRole alone the role badge still shows, as
 * an empty record stands in for the missing user. Status and leave each pass their end time
 * through useDeadlineRefresh, and its result decides whether they are drawn. LeaveBadge adds the
 * end of the leave as a hint.
 */
import { formatTimestamp } from "~/base/time_format";
import { EmojiImageView } from "~/common/EmojiImageView";
import { scaledFontSize } from "~/common/scale";
import { useDeadlineRefresh } from "~/common/useDeadlineRefresh";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import * as dto from "~/dto";
import { TapHint } from "~/widgets/TapHint";
import styles from "./badges.module.css";
import { TagBadge } from "./TagBadge";

interface LmCommonUserTagBadgesProps {
  readonly userBase?: dto.UserBase;
  /** In the group at hand. */
  readonly groupRole?: dto.GroupRole;
  readonly isFileOwner?: boolean;
  /**
   * Drops just the status emoji; a leave still shows.
   */
  readonly hideStatus?: boolean;
}

/** What to know about someone beside the name: status, role, leave, whether the account still lives. */
export function LmCommonUserTagBadges(props: LmCommonUserTagBadgesProps) {
  const { userBase, groupRole, isFileOwner, hideStatus } = props;
  // The languageTag picks the wording of the status hint. A translation that is absent or empty
  // falls back to statusText.
  const { t, languageTag } = useTranslation("widgets.lm_tag_badges.lm_common_user_tag_badges");
  // The empty record lets the two hooks below run in every render, with or without a user, as
  // React needs the same hooks in the same order.
  const { userStatus, leaveEndAt, orgId } = userBase ?? dto.emptyOf(dto.UserBaseSchema);
  const hasStatus = useDeadlineRefresh(userStatus.statusEndAt);
  const isOnLeave = useDeadlineRefresh(leaveEndAt);

  return (
    <span className={styles.badges}>
      {hasStatus && !hideStatus && (
        <TapHint hint={userStatus.statusTextI18n[languageTag] || userStatus.statusText}>
          <EmojiImageView emojiId={userStatus.statusEmojiId} size={scaledFontSize(17)} />
        </TapHint>
      )}
      {isFileOwner && <TagBadge text={t("file_owner", "所有者")} color="blue" />}
      {userBase?.userType === dto.UserType.BOT && (
        <TagBadge text={t("bot", "机器人")} color="yellow" />
      )}
      {groupRole === dto.GroupRole.OWNER && (
        <TagBadge text={t("group_owner", "群主")} color="blue" />
      )}
      {groupRole === dto.GroupRole.ADMIN && (
        <TagBadge text={t("group_admin", "管理员")} color="purple" />
      )}
      {isOnLeave && <LeaveBadge endAt={leaveEndAt} />}
      {orgId !== "" && orgId !== OWN_ORG_ID && (
        <TagBadge text={t("external", "外部")} color="yellow" />
      )}
      {userBase?.isInactive && (
        <TagBadge text={t("common.user_status.inactive", "未激活")} color="gray" />
      )}
      {userBase && userBase.deactivatedAt > 0n && (
        <TagBadge text={t("common.user_status.deactivated", "已停用")} color="gray" />
      )}
      {userBase && userBase.resignedAt > 0n && (
        <TagBadge text={t("common.user_status.resigned", "已离职")} color="gray" />
      )}
    </span>
  );
}

/**
 * A component of its own, so that its hooks run just while someone is on leave, without upsetting
 * the hook order of the badges around it.
 */
function LeaveBadge({ endAt }: { endAt: bigint }) {
  const { t } = useTranslation("widgets.lm_tag_badges.lm_common_user_tag_badges");
  const time = formatTimestamp(endAt, { twelveHour: useTwelveHour() }).full;
  return (
    <TapHint hint={t("leave.hint", "请假至 {{time}}", { variables: { time } })}>
      <TagBadge text={t("leave", "请假")} color="red" />
    </TapHint>
  );
}

/** My own organisation, whatever it is. */
const OWN_ORG_ID = "0";
