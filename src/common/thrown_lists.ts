/** What flies past while someone throws a list isn't worth fetching: it would only hold up what they stop at. */

/** A picture crosses the screen in a third of a second. */
const FAST_PX_PER_MS = 2;
const LANDED_MS = 100;

let last = { list: null as EventTarget | null, offset: 0, at: 0 };
let landing: Promise<void> | undefined;
let landed = () => {};
let timer: ReturnType<typeof setTimeout> | undefined;

/** Resolves at once unless a list is being thrown, else soon after it has become slow. */
export function whenLanded(): Promise<void> {
  return landing ?? Promise.resolve();
}

/** Takes the element around all pages, and gives the function that ends it. */
export function watchThrownLists(frame: HTMLElement | null): (() => void) | undefined {
  const scrolled = ({ target, timeStamp }: Event) => {
    const { scrollTop } = target as HTMLElement;
    const sinceMs = timeStamp - last.at;
    const isMoving = target === last.list && sinceMs < LANDED_MS;
    const isFast = isMoving && Math.abs(scrollTop - last.offset) > FAST_PX_PER_MS * sinceMs;
    last = { list: target, offset: scrollTop, at: timeStamp };
    if (isFast) thrown();
  };
  const options = { capture: true, passive: true };
  frame?.addEventListener("scroll", scrolled, options);
  return () => frame?.removeEventListener("scroll", scrolled, options);
}

function thrown(): void {
  landing ??= new Promise((resolve) => {
    landed = resolve;
  });
  clearTimeout(timer);
  timer = setTimeout(() => {
    landing = undefined;
    landed();
  }, LANDED_MS);
}
