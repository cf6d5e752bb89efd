import {
  type CSSProperties,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useMemo,
  useState,
} from "react";
import { frameRect } from "~/common/frame";
import { opensKeyboard } from "~/common/keyboard";
import { useKeyboardHeight } from "~/common/useKeyboardHeight";
import styles from "./KeyboardPlace.module.css";
import { PanelHeight } from "./PanelHandle";

interface KeyboardPlaceProps<Panel extends string> {
  /** What stands there now. Absent while there is only the keyboard, or nothing. */
  readonly panel: Panel | undefined;
  readonly children: (panel: Panel) => ReactNode;
}

/** Of a panel, unless the keyboard is higher. */
const LEAST_HEIGHT = 310;
/** What a panel leaves of the page at least, also when a member drags it up. */
const PAGE_HEIGHT = 150;
const PAGE_HEIGHT_DRAGGED = 250;
/** A keyboard that hasn't come by then won't: there may be a real one. */
const KEYBOARD_MS = 600;
const GLIDE_MS = 300;

/**
 * The place of the phone's keyboard, below what one writes in. Panels stand in it too, and when they and
 * the keyboard take turns, nothing above them moves.
 */
export function KeyboardPlace<Panel extends string>(props: KeyboardPlaceProps<Panel>) {
  const { panel, children } = props;
  const { bottomInset, keyboardHeight, wholeHeight } = useKeyboardHeight();
  const [shown, setShown] = useState(panel);
  const [isOpen, setOpen] = useState(panel !== undefined);
  const [dragged, setDragged] = useState<number>();
  if (panel !== undefined && (panel !== shown || !isOpen)) {
    setShown(panel);
    setOpen(true);
  }

  const hasKeyboard = bottomInset > 0;
  useLayoutEffect(() => {
    if (panel !== undefined) return;
    const isKeyboardComing = !hasKeyboard && opensKeyboard(document.activeElement);
    if (!isKeyboardComing) return setOpen(false);
    const timer = setTimeout(() => setOpen(false), KEYBOARD_MS);
    return () => clearTimeout(timer);
  }, [panel, hasKeyboard]);

  useEffect(() => {
    if (isOpen) return;
    // By a timer: nothing moves while the keyboard covers the place.
    const timer = setTimeout(() => {
      setShown(undefined);
      setDragged(undefined);
    }, GLIDE_MS);
    return () => clearTimeout(timer);
  }, [isOpen]);

  const leastHeight = Math.max(LEAST_HEIGHT, keyboardHeight);
  const heightBeside = (pageHeight: number) => (wholeHeight || frameRect().height) - pageHeight;
  const drag = (height: number) =>
    setDragged(Math.max(Math.min(height, heightBeside(PAGE_HEIGHT_DRAGGED)), leastHeight));
  const height =
    shown === undefined ? 0 : Math.min(dragged ?? leastHeight, heightBeside(PAGE_HEIGHT));

  // Not drawn anew for each step of a finger that drags it.
  const view = useMemo(() => shown !== undefined && children(shown), [shown, children]);
  const isGliding = shown !== undefined && !(isOpen && dragged !== undefined);
  const sizes = {
    "--keyboard-place": `${isOpen ? height : bottomInset}px`,
    "--whole-height": wholeHeight > 0 ? `${wholeHeight}px` : "100cqh",
  } as CSSProperties;
  return (
    <div className={styles.place} data-gliding={isGliding || undefined} style={sizes}>
      {view && (
        <div className={styles.panel} style={{ height }} inert={panel === undefined}>
          <PanelHeight value={{ height, drag }}>{view}</PanelHeight>
        </div>
      )}
    </div>
  );
}
