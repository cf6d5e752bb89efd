import { useTranslation } from "~/common/useTranslation";
import styles from "./badges.module.css";
import { TagBadge } from "./TagBadge";

interface LmCommonGroupTagBadgesProps {
  readonly isDepartment?: boolean;
  readonly isPublic?: boolean;
  /** I am no member; goes without saying of a group that is no more. */
  readonly notInside?: boolean;
  readonly isDisbanded?: boolean;
}

/** What to know about a group beside its name. */
export function LmCommonGroupTagBadges(props: LmCommonGroupTagBadgesProps) {
  const { isDepartment, isPublic, notInside, isDisbanded } = props;
  const { t } = useTranslation("widgets.lm_tag_badges.lm_common_group_tag_badges");
  return (
    <span className={styles.badges}>
      {isDepartment && <TagBadge text={t("common.department", "部门")} color="blue" />}
      {isPublic && <TagBadge text={t("public", "公开")} color="blue" />}
      {notInside && !isDisbanded && <TagBadge text={t("not_inside", "未加入")} color="red" />}
      {isDisbanded && <TagBadge text={t("disbanded", "已解散")} color="gray" />}
    </span>
  );
}
