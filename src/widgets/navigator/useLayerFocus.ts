import { type RefObject, useLayoutEffect } from "react";
import type { NavEntry } from "~/base/nav";
import { opensKeyboard } from "~/common/keyboard";

/** What had the focus in an entry when another came on top of it. */
const focusBefore = new WeakMap<NavEntry, HTMLElement>();

/**
 * What lies on top has the focus, so that keys and screen readers act there. It goes back to where it
 * was when that is on top again, except that a phone's keyboard never opens by itself.
 */
export function useLayerFocus(navigator: RefObject<HTMLElement | null>, top?: NavEntry): void {
  useLayoutEffect(() => {
    const layer = navigator.current?.querySelector<HTMLElement>(":scope > :not([aria-hidden])");
    if (!layer || !top) return;
    // A page may have given it to a field of its own.
    if (!layer.contains(document.activeElement)) {
      const before = focusBefore.get(top);
      if (before?.isConnected && !opensKeyboard(before)) before.focus({ preventScroll: true });
      else focusWhole(layer);
    }
    return () => {
      const { activeElement } = document;
      if (activeElement instanceof HTMLElement && layer.contains(activeElement)) {
        focusBefore.set(top, activeElement);
      }
    };
  }, [navigator, top]);
}

/** Nothing in it has the focus yet; the next one does at the tab key. */
function focusWhole(layer: HTMLElement): void {
  const box = layer.querySelector<HTMLElement>("[role=dialog], [role=menu]") ?? layer;
  box.tabIndex = -1;
  box.focus({ preventScroll: true });
}
