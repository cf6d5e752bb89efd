import { type CSSProperties, useLayoutEffect, useRef, useState } from "react";
import { type NavEntry, nav } from "~/base/nav";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import type { Point } from "~/common/useLongPress";
import styles from "./PopupMenu.module.css";
import { placeMenu } from "./place_menu";

export interface PopupEntry<V = void> {
  /** What the choice gives. */
  readonly value?: V;
  readonly label: string;
  readonly icon?: string;
  readonly disabled?: boolean;
  /** Runs when the entry is chosen, before the menu closes. */
  readonly onTap?: () => void;
}

/** Opens a menu at a touched point and waits for the choice; `undefined` when there was none. */
export function popupMenuShow<V>(
  point: Point,
  entries: readonly PopupEntry<V>[],
): Promise<V | undefined> {
  const choose = (chosen: PopupEntry<V>) => {
    chosen.onTap?.();
    nav.close(opened.id, chosen.value);
  };
  const dismiss = () => nav.close(opened.id);
  const opened: NavEntry<V> = nav.show<V>("popup", {
    view: <PopupMenu point={point} entries={entries} onChoose={choose} onDismiss={dismiss} />,
  });
  return opened.result;
}

interface PopupMenuProps<V> {
  readonly point: Point;
  readonly entries: readonly PopupEntry<V>[];
  readonly onChoose: (entry: PopupEntry<V>) => void;
  readonly onDismiss: () => void;
}

function PopupMenu<V>({ point, entries, onChoose, onDismiss }: PopupMenuProps<V>) {
  const menu = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState<CSSProperties>({ visibility: "hidden" });

  useLayoutEffect(() => {
    const element = menu.current;
    const room = element?.parentElement?.getBoundingClientRect();
    if (!element || !room) return;
    // Widths in steps, so that menus of about the same length look the same.
    const width = Math.min(Math.ceil(element.offsetWidth / 56) * 56, 296);
    setPlace({ ...placeMenu(point, { width, height: element.offsetHeight }, room), width });
  }, [point]);

  return (
    // biome-ignore lint/a11y: the back key does the same
    <div className={styles.outside} onClick={onDismiss}>
      <div ref={menu} className={styles.menu} style={place} role="menu">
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
      </div>
    </div>
  );
}
