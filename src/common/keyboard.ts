/** The keyboard that a phone shows while a text has the focus. */
import type { MouseEvent } from "react";

const textField = "input:not([type=checkbox], [type=radio]), textarea, [contenteditable=true]";

/** Whether a phone would show its keyboard if this had the focus. */
export function opensKeyboard(element: Element | null): boolean {
  if (!(element instanceof HTMLElement) || element.inputMode === "none") return false;
  return element.matches(textField) && matchMedia("(pointer: coarse)").matches;
}

/** Whether a text has the focus, with or without the keyboard. */
export function isWriting(): boolean {
  return document.activeElement?.matches(textField) ?? false;
}

/**
 * For `onMouseDown` of what surrounds a text field: whatever is tapped beside the text, the keyboard
 * stays.
 */
export function keyboardKeep(event: MouseEvent<HTMLElement>): void {
  const isText = event.target instanceof Element && event.target.closest(textField);
  if (!isText) event.preventDefault();
}

/** Where Enter sends. On a phone's own keyboard it begins a line. */
export const hasMouse = () => matchMedia("(pointer: fine)").matches;
