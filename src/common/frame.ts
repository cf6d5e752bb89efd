import { useSyncExternalStore } from "react";

/**
 * The part of the window that the app fills: all of a phone's, and a phone-shaped frame in a wider one.
 * Whatever is laid out by figures asks for it; styles say `cqw` and `cqh`.
 */
export function frameRect(): DOMRect {
  const frame = document.querySelector("[data-frame]") ?? document.documentElement;
  return frame.getBoundingClientRect();
}

let rect: DOMRect | undefined;

/** The frame's width, for what is laid out by columns. While the window keeps its own, it costs no layout. */
export function useFrameWidth(): number {
  return useSyncExternalStore(listenToFrame, () => knownRect().width);
}

/** The same for rows. */
export function useFrameHeight(): number {
  return useSyncExternalStore(listenToFrame, () => knownRect().height);
}

/** Whether the frame is wider than high, as on a phone that lies on its side. */
export function useIsSideways(): boolean {
  return useSyncExternalStore(listenToFrame, () => knownRect().width > knownRect().height);
}

function knownRect(): DOMRect {
  rect ??= frameRect();
  return rect;
}

function listenToFrame(listener: () => void): () => void {
  const measureAnew = () => {
    rect = undefined;
    listener();
  };
  rect = undefined; // the window may have changed while nobody listened
  window.addEventListener("resize", measureAnew);
  return () => window.removeEventListener("resize", measureAnew);
}

/**
 * Keeps the app above the soft keyboard where that is laid over the page instead of making the window
 * smaller, as on iOS. Takes the frame's element, and gives the function that ends it.
 */
export function frameKeepVisible(frame: HTMLElement | null): (() => void) | undefined {
  const { visualViewport: visible } = window;
  if (!frame || !visible) return;
  const fit = () => {
    const covered = document.documentElement.clientHeight - visible.height;
    const isKeyboard = visible.scale <= 1 && covered > 1; // or else the user has zoomed in
    frame.style.marginTop = isKeyboard ? `${visible.offsetTop}px` : "";
    frame.style.marginBottom = isKeyboard ? `${covered - visible.offsetTop}px` : "";
  };
  visible.addEventListener("resize", fit);
  visible.addEventListener("scroll", fit);
  return () => {
    visible.removeEventListener("resize", fit);
    visible.removeEventListener("scroll", fit);
  };
}
