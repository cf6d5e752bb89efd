import { useEffect, useEffectEvent, useRef } from "react";
import { nav } from "~/base/nav";
import { platform } from "~/platform";
import { useEntry } from "~/widgets/navigator/entry";

/** What goes on for as long as a finger holds something. */
export interface Hold {
  readonly move?: (finger: PointerEvent) => void;
  /** The finger was lifted. */
  readonly release: (finger: PointerEvent) => unknown;
  /** It counts no more: the view has gone or lies below something, or the app has left the foreground. */
  readonly drop: () => void;
}

/**
 * For what one finger holds, which takes the returned ref: a second finger begins nothing, and no click follows.
 * The finger is heard from the first moment on. Views are drawn only later, and it may have left by then.
 */
export function useHold<E extends HTMLElement>(
  holdMs: number,
  onHold: (finger: PointerEvent) => Hold | undefined,
) {
  const ref = useRef<E>(null);
  const entry = useEntry();
  const begin = useEffectEvent(onHold);
  useEffect(() => {
    const element = ref.current;
    if (!element) return;
    /** There as long as a finger is on it. */
    let endPress: (() => void) | undefined;
    let wasHeld = false;

    const press = (finger: PointerEvent) => {
      if (endPress || finger.button !== 0 || nav.top !== entry) return;
      // So a mouse is heard outside of the window too. Its click goes to the same target.
      (finger.target as Element).setPointerCapture(finger.pointerId);
      wasHeld = false;
      let latest = finger;
      let hold: Hold | undefined;
      const timer = setTimeout(() => {
        hold = begin(latest);
        wasHeld = hold !== undefined;
      }, holdMs);

      const ended = new AbortController();
      const end = (lifted?: PointerEvent) => {
        endPress = undefined;
        clearTimeout(timer);
        ended.abort();
        unlistenToPages();
        unlistenToForeground();
        if (lifted) void hold?.release(lifted);
        else hold?.drop();
      };
      endPress = end;
      const unlistenToPages = nav.listen(() => nav.top !== entry && end());
      const unlistenToForeground = platform.listenToForeground((isSeen) => isSeen || end());
      // What it has touched may move to another place meanwhile, and hear no more of it.
      const listen = (name: "pointermove" | "pointerup" | "pointercancel", take: typeof press) =>
        addEventListener(
          name,
          (event) => event.pointerId === finger.pointerId && take(event),
          ended,
        );
      listen("pointermove", (event) => {
        latest = event;
        hold?.move?.(event);
      });
      listen("pointerup", end);
      listen("pointercancel", () => end());
    };
    const click = (event: MouseEvent) => {
      const isByKey = event.detail === 0;
      if (wasHeld && !isByKey) event.stopPropagation();
      wasHeld = false;
    };

    const gone = new AbortController();
    element.addEventListener("pointerdown", press, gone);
    element.addEventListener("click", click, gone);
    element.addEventListener("contextmenu", (event) => event.preventDefault(), gone);
    return () => {
      gone.abort();
      endPress?.();
    };
  }, [entry, holdMs]);
  return ref;
}
