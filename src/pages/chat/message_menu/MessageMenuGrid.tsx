/*
 * Draws the entries of a message's menu as buttons and hands the tapped entry to the caller,
 * without running its action.
 */
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./MessageMenuGrid.module.css";

export interface MessageMenuEntry {
  readonly icon: string;
  /**
   * Also the React key of its button, so no two entries of one menu may share it.
   */
  readonly label: string;
  readonly onTap: () => void;
}

interface MessageMenuGridProps {
  /**
   * Gets the whole entry, so that the menu can close before onTap runs.
   */
  readonly entries: readonly MessageMenuEntry[];
  readonly onChoose: (entry: MessageMenuEntry) => void;
}

/** The entries of a message's menu. It scrolls where they don't fit. */
export function MessageMenuGrid({ entries, onChoose }: MessageMenuGridProps) {
  return (
    <div className={styles.grid}>
      {entries.map((entry) => (
        <button
          key={entry.label}
          type="button"
          role="menuitem"
          className={styles.entry}
          onClick={() => onChoose(entry)}
        >
          <LmIcon icon={entry.icon} size={scaledFontSize(25)} />
          <span className={styles.label}>{entry.label}</span>
        </button>
      ))}
    </div>
  );
}
