import { type CSSProperties, type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { listenToSize } from "~/common/element_sizes";
import { type Box, placeBeside } from "~/common/place_beside";
import type { Point } from "~/common/useLongPress";
import styles from "./PopupPanel.module.css";

/** What a panel belongs to: a button, a part of the window or a touched point. */
export type Anchor = Element | Box | Point;

interface PopupPanelProps {
  readonly anchor: Anchor;
  readonly role?: "menu" | "dialog";
  readonly className?: string;
  /** Panels of about the same width look the same. */
  readonly widthStep?: number;
  readonly children: ReactNode;
  /** For a tap beside it. */
  readonly onDismiss: () => void;
}

/** Grows out of what it belongs to, wherever there is room. */
export function PopupPanel(props: PopupPanelProps) {
  const { anchor, role = "dialog", className, widthStep = 1, children, onDismiss } = props;
  const room = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState<CSSProperties>({ opacity: 0 });

  useLayoutEffect(() => {
    const arrange = () => {
      if (!room.current || !panel.current) return;
      const inside = room.current.getBoundingClientRect();
      const steps = Math.ceil(panel.current.offsetWidth / widthStep);
      const width = Math.min(steps * widthStep, inside.width);
      const size = { width, height: panel.current.offsetHeight };
      const { left, top, transformOrigin } = placeBeside(boxOf(anchor), size, inside);
      setPlace({ left: left - inside.left, top: top - inside.top, transformOrigin, width });
    };
    arrange();
    // The keyboard, which leaves as the panel opens, makes room and may move the button.
    return room.current ? listenToSize(room.current, arrange) : undefined;
  }, [anchor, widthStep]);

  return (
    // biome-ignore lint/a11y: the back key does the same
    <div className={styles.outside} onClick={onDismiss}>
      <div ref={room} className={styles.room}>
        <div ref={panel} className={`${styles.panel} ${className}`} style={place} role={role}>
          {children}
        </div>
      </div>
    </div>
  );
}

function boxOf(anchor: Anchor): Box {
  if (anchor instanceof Element) return anchor.getBoundingClientRect();
  return "x" in anchor ? { left: anchor.x, top: anchor.y, width: 0, height: 0 } : anchor;
}
