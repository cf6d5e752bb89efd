/** Lists that draw only the rows around the screen, and stay smooth while they are scrolled. */
import {
  defaultRangeExtractor,
  elementScroll,
  observeElementOffset,
  observeElementRect,
  type Range,
  Virtualizer,
  type VirtualizerOptions,
} from "@tanstack/react-virtual";
import {
  type Key,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from "react";
import { flushSync } from "react-dom";

type RowVirtualizer = Virtualizer<HTMLDivElement, HTMLLIElement>;

interface VirtualRowsOptions {
  readonly count: number;
  readonly keyOf: (index: number) => Key;
  /** About how high a row is, in pixels. */
  readonly rowHeight: number;
}

/** So many rows beside those on the screen are drawn at first. The others follow once these show. */
const FIRST_AHEAD = 1;

/**
 * The view that calls it is drawn again only when other rows come in, and when scrolling begins or ends;
 * with the library's own hook it would be for every row that passes. The first element in `scroller` is the
 * room for all rows: its height, and the place of each row, are written into the elements.
 */
export function useVirtualRows({ count, keyOf, rowHeight }: VirtualRowsOptions) {
  const scroller = useRef<HTMLDivElement>(null);
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const drawn = useRef("");

  const options: VirtualizerOptions<HTMLDivElement, HTMLLIElement> = {
    count,
    getItemKey: keyOf,
    estimateSize: () => rowHeight,
    observeElementOffset,
    observeElementRect,
    scrollToFn: elementScroll,
    getScrollElement: () => scroller.current,
    overscan: FIRST_AHEAD,
    rangeExtractor: useDeferredValue(groupedRows, defaultRangeExtractor),
    onChange(list) {
      rowsPlace(list);
      if (drawnState(list) !== drawn.current) draw();
    },
  };
  const [list] = useState(() => new Virtualizer(options));
  list.setOptions(options);
  drawn.current = drawnState(list);

  useLayoutEffect(() => list._didMount(), [list]);
  useLayoutEffect(() => {
    rowsPlace(list); // first, or there would be no room yet where the list scrolls to
    list._willUpdate();
    rowsPlace(list);
  });
  useEffect(() => {
    // Rows are drawn between two frames, unless the list was thrown so fast that it has come past them.
    const element = scroller.current;
    const catchUp = () => {
      if (!isScreenDrawn(list)) flushSync(draw);
    };
    element?.addEventListener("scroll", catchUp, { passive: true });
    return () => element?.removeEventListener("scroll", catchUp);
  }, [list]);
  return { scroller, list };
}

function rowsPlace(list: RowVirtualizer): void {
  const room = list.options.getScrollElement()?.firstElementChild as HTMLElement | undefined;
  if (room) room.style.height = `${list.getTotalSize()}px`;
  for (const { key, start } of list.getVirtualItems()) {
    const row = list.elementsCache.get(key);
    if (row) row.style.top = `${start}px`;
  }
}

function drawnState(list: RowVirtualizer): string {
  const indexes = list.getVirtualIndexes();
  return `${indexes[0]} ${indexes.at(-1)} ${list.isScrolling}`;
}

function isScreenDrawn({ range, options, elementsCache }: RowVirtualizer): boolean {
  const isDrawn = (index: number) => elementsCache.has(options.getItemKey(index));
  return !range || (isDrawn(range.startIndex) && isDrawn(range.endIndex));
}

/** So many rows are ready on either side of the screen. */
const LEAST_AHEAD = 6;
const GROUP_SIZE = 5;

/** Rows come and go by groups: what a change costs hardly depends on how many they are. */
function groupedRows({ startIndex, endIndex, count }: Range): number[] {
  const groupOf = (index: number) => Math.floor(index / GROUP_SIZE);
  const first = Math.max(0, groupOf(startIndex - LEAST_AHEAD) * GROUP_SIZE);
  const end = Math.min(count, groupOf(endIndex + LEAST_AHEAD + GROUP_SIZE) * GROUP_SIZE);
  return Array.from({ length: end - first }, (_, offset) => first + offset);
}
