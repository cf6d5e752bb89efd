import { type CSSProperties, useLayoutEffect, useRef, useState } from "react";
import { type NavEntry, nav } from "~/base/nav";
import { listenToSize } from "~/common/element_sizes";
import { LmIcon } from "~/common/LmIcon";
import { type Box, placeBeside } from "~/common/place_beside";
import { scaledFontSize } from "~/common/scale";
import type { Point } from "~/common/useLongPress";
import styles from "./PopupMenu.module.css";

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
  anchor: Element | Box | Point,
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
  readonly anchor: Element | Box | Point;
  readonly entries: readonly PopupEntry<V>[];
  readonly onChoose: (entry: PopupEntry<V>) => void;
  readonly onDismiss: () => void;
}

function PopupMenu<V>({ anchor, entries, onChoose, onDismiss }: PopupMenuProps<V>) {
  const room = useRef<HTMLDivElement>(null);
  const menu = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState<CSSProperties>({ opacity: 0 });

  useLayoutEffect(() => {
    const arrange = () => {
      if (!room.current || !menu.current) return;
      const inside = room.current.getBoundingClientRect();
      // Widths in steps, so that menus of about the same length look the same.
      const width = Math.min(Math.ceil(menu.current.offsetWidth / 56) * 56, 296);
      const size = { width, height: menu.current.offsetHeight };
      const { left, top, transformOrigin } = placeBeside(boxOf(anchor), size, inside);
      setPlace({ left: left - inside.left, top: top - inside.top, transformOrigin, width });
    };
    arrange();
    // The keyboard, which leaves as the menu opens, makes room and may move the button.
    return room.current ? listenToSize(room.current, arrange) : undefined;
  }, [anchor]);

  return (
    // biome-ignore lint/a11y: the back key does the same
    <div className={styles.outside} onClick={onDismiss}>
      <div ref={room} className={styles.room}>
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
    </div>
  );
}

function boxOf(anchor: Element | Box | Point): Box {
  if (anchor instanceof Element) return anchor.getBoundingClientRect();
  return "x" in anchor ? { left: anchor.x, top: anchor.y, width: 0, height: 0 } : anchor;
}
