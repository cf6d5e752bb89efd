import { type RefObject, useLayoutEffect } from "react";
import type { NavEntry } from "~/base/nav";
import { opensKeyboard } from "~/common/keyboard";

interface Focused {
  readonly element: HTMLElement;
  /** Whoever uses a keyboard sees where it is. */
  readonly hasRing: boolean;
}

/** What had the focus in an entry when another came on top of it. */
const focusBefore = new WeakMap<NavEntry, Focused>();

/**
 * What lies on top has the focus, so that keys and screen readers act there. It goes back to where it
 * was when that is on top again, except that a phone's keyboard never opens by itself.
 */
export function useLayerFocus(navigator: RefObject<HTMLElement | null>, top?: NavEntry): void {
  useLayoutEffect(() => {
    const layer = navigator.current?.querySelector<HTMLElement>(
      ":scope > :not([aria-hidden], [data-floating])",
    );
    if (!layer || !top) return;
    // A page may have given it to a field of its own.
    if (!layer.contains(document.activeElement)) {
      const before = focusBefore.get(top);
      if (before?.element.isConnected && !opensKeyboard(before.element)) focusAgain(before);
      else focusWhole(layer);
    }
    return () => {
      const { activeElement } = document;
      if (activeElement instanceof HTMLElement && layer.contains(activeElement)) {
        const hasRing = activeElement.matches(":focus-visible");
        focusBefore.set(top, { element: activeElement, hasRing });
      }
    };
  }, [navigator, top]);
}

/** After typing the browser would draw a ring also around what a finger had tapped before. */
function focusAgain({ element, hasRing }: Focused): void {
  element.focus({ preventScroll: true });
  if (hasRing) return;
  element.style.outline = "none";
  element.addEventListener("blur", () => element.style.removeProperty("outline"), { once: true });
}

/** Nothing in it has the focus yet; the next one does at the tab key. */
function focusWhole(layer: HTMLElement): void {
  const box = layer.querySelector<HTMLElement>("[role=dialog], [role=menu]") ?? layer;
  box.tabIndex = -1;
  box.focus({ preventScroll: true });
}
