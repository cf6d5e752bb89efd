/**
 * Lets the page below show through the page of this element, wherever that paints nothing: while one pulls
 * away what lies on it, say.
 */
export function pageClear(element: Element, isClear: boolean): void {
  element.closest("[data-page]")?.toggleAttribute("data-clear", isClear);
}
