/** More than a tap moves. */
const SLACK_PX = 10;

/**
 * Where styles say `touch-action: none` the app follows a finger by itself. Chromium believes all the same
 * that a quick one has thrown something: for up to seconds the next tap, wherever it is, would only stop that
 * and be no click. A finger whose moves are taken throws nothing. Takes the element around all pages, and
 * gives the function that ends it.
 */
export function takeDrags(frame: HTMLElement | null): (() => void) | undefined {
  if (!frame) return;
  let start = { x: 0, y: 0 };
  const take = (event: TouchEvent) => {
    const [finger, another] = event.touches;
    if (!finger) return;
    const way = Math.hypot(finger.clientX - start.x, finger.clientY - start.y);
    if (another || way > SLACK_PX) event.preventDefault();
  };
  const begin = ({ target, touches }: TouchEvent) => {
    const [finger] = touches;
    const touched = target as HTMLElement;
    if (!finger || !isOwn(touched)) return;
    start = { x: finger.clientX, y: finger.clientY };
    // Not on the frame: the browser would wait for it with each list that it scrolls.
    touched.addEventListener("touchmove", take, { passive: false });
  };
  frame.addEventListener("touchstart", begin, { passive: true });
  return () => frame.removeEventListener("touchstart", begin);
}

function isOwn(touched: Element): boolean {
  if (touched.matches("input")) return false; // a slider follows the finger only by moves that nobody took
  for (let element: Element | null = touched; element; element = element.parentElement) {
    if (getComputedStyle(element).touchAction === "none") return true;
  }
  return false;
}
