import { whenFingerLeaves } from "./finger_leaves";

/** Lists can be pulled past their ends, and spring back. All other scrolling is the browser's own. */

const FRICTION = 0.7;
/** As long as a spring takes that stops without swinging. */
const RETURN = "translate 350ms cubic-bezier(0.2, 0.8, 0.3, 1)";

/**
 * By how much a list follows a finger that moves by `delta`, being `pulled` out of its place already: both in
 * pixels, downwards positive. The farther it is out, the harder it pulls.
 */
export function pullFollowing(pulled: number, delta: number, listHeight: number): number {
  const isEasing = pulled * delta < 0;
  if (pulled === 0 || isEasing) return delta;
  const out = Math.abs(pulled);
  const friction = FRICTION * (1 - Math.min(out / listHeight, 1)) ** 4;
  const way = Math.abs(delta);
  const limit = out / friction;
  return Math.sign(delta) * (way < limit ? way * friction : out + (way - limit));
}

/** Takes the element around all pages, and gives the function that ends it. */
export function pullPastEnds(frame: HTMLElement | null): (() => void) | undefined {
  if (!frame) return;
  const leave = new AbortController();
  const options = { passive: true, signal: leave.signal };
  let list: HTMLElement | undefined;
  let last = { x: 0, y: 0, scrollTop: 0 };
  let pulled = 0;

  const release = () => {
    if (list && pulled !== 0) show(list, 0, RETURN);
    list = undefined;
    pulled = 0;
  };
  frame.addEventListener(
    "touchstart",
    (event) => {
      release();
      const [finger] = event.touches;
      if (!finger || event.touches.length > 1) return;
      whenFingerLeaves(event, release);
      list = listAround(event.target as Element);
      last = placeOf(finger, list);
    },
    options,
  );
  frame.addEventListener(
    "touchmove",
    ({ touches }) => {
      const [finger] = touches;
      if (!list || !finger) return;
      const now = placeOf(finger, list);
      let delta = now.y - last.y;
      const isSideways = Math.abs(now.x - last.x) > Math.abs(delta);
      // Browsers tell of a finger less often while they scroll: a part of its way may have gone into that.
      if (pulled === 0) delta += now.scrollTop - last.scrollTop;
      last = now;
      if (pulled === 0 && (isSideways || !isAtEnd(list, delta))) return;
      const next = pulled + pullFollowing(pulled, delta, list.clientHeight);
      pulled = pulled * next < 0 ? 0 : next; // beyond its place it scrolls again
      show(list, pulled);
    },
    options,
  );
  return () => leave.abort();
}

/** What a finger moves there, unless all of it shows already. */
function listAround(target: Element): HTMLElement | undefined {
  const list = target.closest<HTMLElement>("[data-pulls]");
  return list && list.scrollHeight > list.clientHeight ? list : undefined;
}

function placeOf({ clientX, clientY }: Touch, list: HTMLElement | undefined) {
  return { x: clientX, y: clientY, scrollTop: list?.scrollTop ?? 0 };
}

function isAtEnd(list: HTMLElement, delta: number): boolean {
  const { scrollTop, scrollHeight, clientHeight } = list;
  const most = scrollHeight - clientHeight;
  // Some lists count from their lower end upwards, below zero.
  const fromTop = list.dataset.pulls === "from the end" ? most + scrollTop : scrollTop;
  // Heights are rounded, places aren't.
  return delta > 0 ? fromTop <= 1 : fromTop >= most - 1;
}

function show(list: HTMLElement, offset: number, transition = ""): void {
  // On its way back the browser would scroll it as well, and it would run from the finger.
  list.style.overflowY = offset === 0 ? "" : "hidden";
  for (const child of list.children) {
    const { style } = child as HTMLElement;
    style.transition = transition;
    style.translate = offset === 0 ? "" : `0 ${offset}px`;
  }
}
