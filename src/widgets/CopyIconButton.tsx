import { copyText } from "~/common/copy_text";
import { iconPopupMenuCopy } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import styles from "./CopyIconButton.module.css";

interface CopyIconButtonProps {
  readonly text: string;
  /** Says what has been copied, when "copied" alone doesn't tell. */
  readonly told?: string;
}

/** Stands behind a value and copies it. */
export function CopyIconButton({ text, told }: CopyIconButtonProps) {
  const { t } = useTranslation("widgets.copy_icon_button");
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={t("common.copy", "复制")}
      onClick={() => copyText(text, told)}
    >
      <LmIcon icon={iconPopupMenuCopy} size={18} />
    </button>
  );
}
