import { useTranslation } from "~/common/useTranslation";
import styles from "./ConfirmButton.module.css";
import { WaitingMark } from "./WaitingMark";

interface ConfirmButtonProps {
  /** How many are chosen. Without it the button doesn't say. */
  readonly count?: number;
  readonly disabled?: boolean;
  readonly isWaiting?: boolean;
  readonly onTap: () => unknown;
}

/** "确定 (3)", in the bars of pages on which one chooses. */
export function ConfirmButton({ count, disabled, isWaiting, onTap }: ConfirmButtonProps) {
  const { t } = useTranslation("common");
  return (
    <button
      type="button"
      className={styles.button}
      disabled={disabled}
      aria-busy={isWaiting}
      onClick={onTap}
    >
      <span className={styles.label}>
        {count
          ? t("common.confirm_with_count", "确定 ({{count}})", { count })
          : t("common.confirm", "确定")}
        {isWaiting && <WaitingMark />}
      </span>
    </button>
  );
}
