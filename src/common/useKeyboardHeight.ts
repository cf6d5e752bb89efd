import { useSyncExternalStore } from "react";
import { debounced } from "~/base/debouncer";
import { Listeners } from "~/base/listeners";
import { record } from "~/base/record";
import { frameRect } from "./frame";
import { isWriting } from "./keyboard";

/** All in pixels. */
class KeyboardInfo extends record("KeyboardInfo", {
  /** What the phone's keyboard takes of the app's frame now. */
  bottomInset: 0,
  /** What it takes when it is there; 0 until that is known. */
  keyboardHeight: 0,
  /** The frame without a keyboard. No browser tells it. 0 where there is a real one. */
  wholeHeight: 0,
}) {}

/** No keyboard is lower, and nothing else on a phone changes the window by so much while one writes. */
const LEAST_HEIGHT = 150;
/** So long the frame has one height before we believe in it. */
const SETTLED_MS = 2000;

let info = new KeyboardInfo();
let width = 0;
const listeners = new Listeners();

/** The keyboard comes and goes by itself: neither the focus nor anything else tells of it. */
export function useKeyboardHeight(): KeyboardInfo {
  return useSyncExternalStore(listen, () => info);
}

function listen(listener: () => void): () => void {
  const { visualViewport } = window;
  if (width === 0 && visualViewport && matchMedia("(pointer: coarse)").matches) {
    visualViewport.addEventListener("resize", look);
    look();
  }
  return listeners.add(listener);
}

function look(): void {
  const frame = frameRect();
  // Who turns the phone keeps the keyboard.
  const known = frame.width === width ? info.wholeHeight : frame.height + info.bottomInset;
  width = frame.width;
  const wholeHeight = Math.max(known, frame.height);
  const covered = wholeHeight - frame.height;
  const bottomInset = covered < LEAST_HEIGHT ? 0 : covered;
  const keyboardHeight = Math.max(info.keyboardHeight, bottomInset);
  change(info.with({ wholeHeight, bottomInset, keyboardHeight }));
  settle();
}

const settle = debounced(() => {
  const { bottomInset, keyboardHeight } = info;
  if (isWriting()) change(info.with({ keyboardHeight: bottomInset || keyboardHeight }));
  // Something else takes the room, such as another app beside this one.
  else change(info.with({ wholeHeight: frameRect().height, bottomInset: 0 }));
}, SETTLED_MS);

function change(next: KeyboardInfo): void {
  if (next === info) return;
  info = next;
  listeners.tell();
}
