import { IconButton } from "~/common/IconButton";
import { iconClose } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import styles from "./RemoveButton.module.css";

/** Takes its row out of a list, at the end of the row. */
export function RemoveButton({ onTap }: { onTap: () => void }) {
  const { t } = useTranslation("common");
  return (
    <IconButton
      className={styles.button}
      icon={iconClose}
      size={10}
      label={t("common.remove", "移除")}
      onTap={onTap}
    />
  );
}
