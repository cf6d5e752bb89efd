import { type ReactNode, useLayoutEffect, useRef } from "react";
import { type NavEntry, nav } from "~/base/nav";
import styles from "./BottomSheet.module.css";

/**
 * Slides a panel up from the bottom and waits until it is closed. `draw` gets the function that
 * closes it; the result is `undefined` when it was dragged away, tapped beside or left by back.
 */
export function showSheet<R = void>(
  draw: (close: (result?: R) => void) => ReactNode,
): Promise<R | undefined> {
  const close = (result?: R) => nav.close(entry.id, result);
  const entry: NavEntry<R> = nav.show<R>("sheet", {
    view: <BottomSheet onDismiss={() => close()}>{draw(close)}</BottomSheet>,
  });
  return entry.result;
}

/**
 * The panel is the end of something scrolled to its end, so that the browser itself does the
 * dragging; scrolled back to the empty start, the sheet is gone.
 */
function BottomSheet({ onDismiss, children }: { onDismiss: () => void; children: ReactNode }) {
  const scroller = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    const element = scroller.current;
    if (element) element.scrollTop = Math.min(element.clientHeight, element.scrollHeight);
  }, []);

  return (
    <div
      ref={scroller}
      className={styles.scroller}
      onScroll={(event) => event.currentTarget.scrollTop < 1 && onDismiss()}
    >
      {/* biome-ignore lint/a11y: the back key and the cancel row do the same */}
      <div className={styles.outside} onClick={onDismiss} />
      <div className={styles.inside}>
        <div className={styles.panel} role="dialog" aria-modal>
          {children}
        </div>
      </div>
    </div>
  );
}
