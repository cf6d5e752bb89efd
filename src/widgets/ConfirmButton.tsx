import { useTranslation } from "~/common/useTranslation";
import { CompactButton } from "./CompactButton";
import styles from "./ConfirmButton.module.css";

interface ConfirmButtonProps {
  /** How many are chosen. Without it the button doesn't say. */
  readonly count?: number;
  readonly disabled?: boolean;
  readonly isWaiting?: boolean;
  readonly onTap: () => unknown;
}

/** "确定 (3)", in the bars of pages on which one chooses. */
export function ConfirmButton({ count, ...button }: ConfirmButtonProps) {
  const { t } = useTranslation("common");
  const label = count
    ? t("common.confirm_with_count", "确定 ({{count}})", { count })
    : t("common.confirm", "确定");
  return <CompactButton {...button} label={label} className={styles.button} />;
}
