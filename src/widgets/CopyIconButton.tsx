import { copyText } from "~/common/copy_text";
import { IconButton } from "~/common/IconButton";
import { iconPopupMenuCopy } from "~/common/icons";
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
    <IconButton
      className={styles.button}
      icon={iconPopupMenuCopy}
      size={18}
      label={t("common.copy", "复制")}
      onTap={() => copyText(text, told)}
    />
  );
}
