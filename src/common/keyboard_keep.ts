import type { MouseEvent } from "react";

/**
 * For `onMouseDown` of what surrounds a text field: whatever is tapped beside the text, the keyboard
 * stays.
 */
export function keyboardKeep(event: MouseEvent<HTMLElement>): void {
  const isText =
    event.target instanceof Element &&
    event.target.closest("input, textarea, [contenteditable=true]");
  if (!isText) event.preventDefault();
}
