/**
 * Whether a key belongs to the input method, such as an Enter that keeps the letters as they are. Safari ends
 * the composition before it tells of the key, and only the old code says whose it was.
 */
export function isInputMethodKey({
  isComposing,
  keyCode,
}: Pick<KeyboardEvent, "isComposing" | "keyCode">): boolean {
  return isComposing || keyCode === 229;
}
