import type { ReactNode } from "react";
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { TapRow } from "~/widgets/TapRow";
import styles from "./ChatSelectorRow.module.css";

interface ChatSelectorRowProps {
  /** Several may be chosen, so the row shows whether it is. */
  readonly multiple?: boolean;
  readonly checked?: boolean;
  readonly onTap: () => void;
  readonly children: ReactNode;
}

/** Someone or something to choose. */
export function ChatSelectorRow(props: ChatSelectorRowProps) {
  const { multiple = false, checked = false, onTap, children } = props;
  return (
    <TapRow checked={multiple ? checked : undefined} onTap={onTap}>
      {multiple && (
        <span className={styles.check} data-checked={checked || undefined}>
          {checked && <LmIcon icon={iconCheck} size={14} />}
        </span>
      )}
      {children}
    </TapRow>
  );
}
