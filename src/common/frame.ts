/**
 * The part of the window that the app fills: all of a phone's, and a phone-shaped frame in a wider one.
 * Whatever is laid out by figures asks for it; styles say `cqw` and `cqh`.
 */
export function frameRect(): DOMRect {
  const frame = document.querySelector("[data-frame]") ?? document.documentElement;
  return frame.getBoundingClientRect();
}
