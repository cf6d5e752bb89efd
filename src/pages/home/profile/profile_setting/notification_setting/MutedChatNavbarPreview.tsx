/*
 * Draws the message tab as a sample, with or without a muted badge of 7 on its icon. It reads no
 * settings: the caller decides by showBadge, so both looks can stand side by side.
 */
import { iconMessageFill } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { CountBadge } from "~/widgets/badge/CountBadge";
import styles from "./previews.module.css";

/** The message tab while only muted chats have unread messages. */
export function MutedChatNavbarPreview({ showBadge = false }: { showBadge?: boolean }) {
  const { t } = useTranslation("common");
  return (
    <span className={styles.tab}>
      <span className={styles.tabIcon}>
        <LmIcon icon={iconMessageFill} size={scaledFontSize(30)} />
        {showBadge && <CountBadge count={7} muted onCorner />}
      </span>
      <span className={styles.tabName}>{t("common.message", "消息")}</span>
    </span>
  );
}
