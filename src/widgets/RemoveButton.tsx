import { iconClose } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import styles from "./RemoveButton.module.css";

/** Takes its row out of a list, at the end of the row. */
export function RemoveButton({ onTap }: { onTap: () => void }) {
  const { t } = useTranslation("common");
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={t("common.remove", "移除")}
      onClick={onTap}
    >
      <LmIcon icon={iconClose} size={10} />
    </button>
  );
}
