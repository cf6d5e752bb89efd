import { useId } from "react";
import { iconClear, iconSearch } from "~/common/icons";
import { keyboardKeep } from "~/common/keyboard";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import styles from "./SearchBar.module.css";

interface SearchBarProps {
  readonly value: string;
  readonly placeholder: string;
  /** Also called with "" when the field is cleared. */
  readonly onChanged: (text: string) => void;
  readonly showIcon?: boolean;
  readonly autoFocus?: boolean;
}

export function SearchBar(props: SearchBarProps) {
  const { value, placeholder, onChanged, showIcon = true, autoFocus } = props;
  const { t } = useTranslation("widgets.search_bar");
  const id = useId();
  return (
    <label htmlFor={id} className={styles.bar} onMouseDown={keyboardKeep}>
      {showIcon && <LmIcon icon={iconSearch} size={16} />}
      <input
        id={id}
        type="search"
        enterKeyHint="search"
        className={styles.input}
        aria-label={placeholder}
        // biome-ignore lint/a11y/noAutofocus: pages that are there for searching start with the keyboard
        autoFocus={autoFocus}
        value={value}
        placeholder={placeholder}
        onChange={(event) => onChanged(event.target.value)}
      />
      {value && (
        <button
          type="button"
          className={styles.clear}
          aria-label={t("clear", "清除")}
          onClick={() => onChanged("")}
        >
          <LmIcon icon={iconClear} size={18} />
        </button>
      )}
    </label>
  );
}
