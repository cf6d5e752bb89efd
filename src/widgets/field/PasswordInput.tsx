/*
 * Wraps TextField with a button that switches the input between hidden and plain text. Whether it
 * is hidden is local state that starts anew with each mount, while the password itself stays with
 * the caller.
 */
import { type ComponentProps, useState } from "react";
import { IconButton } from "~/common/IconButton";
import { iconEye, iconEyeInvisible } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import styles from "./PasswordInput.module.css";
import { TextField } from "./TextField";

/** A password, hidden until the eye is tapped. */
export function PasswordInput(props: Omit<ComponentProps<typeof TextField>, "type" | "end">) {
  const { t } = useTranslation("widgets.password_input");
  const [isHidden, setHidden] = useState(true);
  const eye = (
    <IconButton
      className={styles.eye}
      icon={isHidden ? iconEyeInvisible : iconEye}
      size={scaledFontSize(20)}
      label={isHidden ? t("show", "显示密码") : t("hide", "隐藏密码")}
      onTap={() => setHidden(!isHidden)}
    />
  );
  // Order matters here: callers may override the three typing hints above the spread, but not
  // `type` and `end` below it.
  return (
    <TextField
      autoCapitalize="none"
      autoCorrect="off"
      spellCheck={false}
      {...props}
      type={isHidden ? "password" : "text"}
      end={eye}
    />
  );
}
