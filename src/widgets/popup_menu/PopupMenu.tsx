import type { CSSProperties } from "react";
import { type NavEntry, nav } from "~/base/nav";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./PopupMenu.module.css";
import { type Anchor, PopupPanel } from "./PopupPanel";

export interface PopupEntry<V = void> {
  /** What the choice gives. */
  readonly value?: V;
  readonly label: string;
  readonly icon?: string;
  readonly disabled?: boolean;
  /** Runs when the entry is chosen, before the menu closes. */
  readonly onTap?: () => void;
}

/**
 * Opens a menu beside a button or a part of the window, or at a touched point, and waits for the choice;
 * `undefined` when there was none.
 */
export function popupMenuShow<V>(
  anchor: Anchor,
  entries: readonly PopupEntry<V>[],
): Promise<V | undefined> {
  const choose = (chosen: PopupEntry<V>) => {
    chosen.onTap?.();
    nav.close(opened.id, chosen.value);
  };
  const dismiss = () => nav.close(opened.id);
  const opened: NavEntry<V> = nav.show<V>("popup", {
    view: <PopupMenu anchor={anchor} entries={entries} onChoose={choose} onDismiss={dismiss} />,
  });
  return opened.result;
}

interface PopupMenuProps<V> {
  readonly anchor: Anchor;
  readonly entries: readonly PopupEntry<V>[];
  readonly onChoose: (entry: PopupEntry<V>) => void;
  readonly onDismiss: () => void;
}

function PopupMenu<V>({ anchor, entries, onChoose, onDismiss }: PopupMenuProps<V>) {
  return (
    <PopupPanel
      anchor={anchor}
      role="menu"
      className={styles.menu}
      widthStep={56}
      onDismiss={onDismiss}
    >
      {entries.map((entry, index) => (
        <button
          key={entry.label}
          type="button"
          role="menuitem"
          className={styles.entry}
          style={{ "--turn": (index + 1) / (entries.length + 1.5) } as CSSProperties}
          disabled={entry.disabled}
          onClick={() => onChoose(entry)}
        >
          {entry.icon && <LmIcon icon={entry.icon} size={scaledFontSize(20)} />}
          <span className={styles.label}>{entry.label}</span>
        </button>
      ))}
    </PopupPanel>
  );
}
