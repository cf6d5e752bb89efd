import { type ComponentProps, type ReactNode, useId } from "react";
import { IconButton } from "~/common/IconButton";
import { iconClear } from "~/common/icons";
import { keyboardKeep } from "~/common/keyboard";
import { useTranslation } from "~/common/useTranslation";
import styles from "./FilledField.module.css";

interface FilledFieldProps
  extends Omit<ComponentProps<"input">, "id" | "value" | "onChange" | "className"> {
  readonly value: string;
  /** Stands in the empty field, and is its name for screen readers. */
  readonly placeholder: string;
  /** Also called with "" when the field is cleared. */
  readonly onChanged: (text: string) => void;
  /** An icon at the beginning of the field. */
  readonly start?: ReactNode;
}

/** One line of text on a ground of its own, with a button that clears it. */
export function FilledField({ placeholder, onChanged, start, ...input }: FilledFieldProps) {
  const { t } = useTranslation("widgets.search_bar");
  const id = useId();
  return (
    <label htmlFor={id} className={styles.bar} onMouseDown={keyboardKeep}>
      {start}
      <input
        {...input}
        id={id}
        className={styles.input}
        aria-label={placeholder}
        placeholder={placeholder}
        onChange={(event) => onChanged(event.target.value)}
      />
      {input.value && (
        <IconButton
          className={styles.clear}
          icon={iconClear}
          size={18}
          label={t("clear", "清除")}
          onTap={() => onChanged("")}
        />
      )}
    </label>
  );
}
