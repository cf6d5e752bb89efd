/** CSS lengths for sizes that are given in code; styles say the same with the custom properties. */

/** Grows as much as texts do. */
export function scaledFontSize(base: number): string {
  return `calc(${base}px * var(--font-scale))`;
}

/** For gaps, paddings and icons: grows less than texts and never shrinks. */
export function scaledSize(base: number): string {
  return `calc(${base}px * var(--size-scale))`;
}

/** By how much texts are larger than usual now, for what is laid out by figures. */
export function fontScale(): number {
  return Number(getComputedStyle(document.documentElement).getPropertyValue("--font-scale"));
}
