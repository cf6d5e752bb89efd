import type { ReactNode } from "react";
import { iconCheck } from "../../common/icons";
import { LmIcon } from "../../common/LmIcon";
import styles from "./ChatSelectorRow.module.css";

interface ChatSelectorRowProps {
  /** Several may be chosen, so the row shows whether it is. */
  readonly multiple: boolean;
  readonly checked?: boolean;
  readonly onTap: () => void;
  readonly children: ReactNode;
}

/** Someone or something to choose. */
export function ChatSelectorRow({ multiple, checked, onTap, children }: ChatSelectorRowProps) {
  if (!multiple) {
    return (
      <button type="button" className={styles.row} onClick={onTap}>
        {children}
      </button>
    );
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: an input can't hold the row
    <button
      type="button"
      role="checkbox"
      aria-checked={checked}
      className={styles.row}
      onClick={onTap}
    >
      <span className={styles.check}>{checked && <LmIcon icon={iconCheck} size={14} />}</span>
      {children}
    </button>
  );
}
