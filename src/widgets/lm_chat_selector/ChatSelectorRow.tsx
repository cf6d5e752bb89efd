import { type ReactNode, useId } from "react";
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./ChatSelectorRow.module.css";

interface ChatSelectorRowProps {
  /** Several may be chosen, so the row shows whether it is. */
  readonly multiple?: boolean;
  readonly checked?: boolean;
  readonly onTap: () => void;
  readonly children: ReactNode;
}

/** Someone or something to choose. */
export function ChatSelectorRow({ multiple, checked, onTap, children }: ChatSelectorRowProps) {
  const id = useId();
  const role = multiple ? { role: "checkbox", "aria-checked": checked ?? false } : {};
  return (
    <div className={styles.row}>
      {/* Lies under the badges, which say more when they are tapped. */}
      <button type="button" {...role} className={styles.tap} aria-labelledby={id} onClick={onTap} />
      {multiple && (
        <span className={styles.check} data-checked={checked || undefined}>
          {checked && <LmIcon icon={iconCheck} size={14} />}
        </span>
      )}
      <div id={id} className={styles.content}>
        {children}
      </div>
    </div>
  );
}
