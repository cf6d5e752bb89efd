import { flushSync } from "react-dom";
import { frameRect } from "~/common/frame";
import { ListMotion } from "./list_motion";
import type { MsgListEntry } from "./msg_list_entries";
import { MsgPlaces } from "./msg_places";

/** Room above the first message for its time and the loading sign, in pixels. */
export const headHeight = 64;
/** Who is no further than this from the newest message is still at the bottom, in pixels. */
const BOTTOM_THRESHOLD = 100;
/** A message that was asked for stands so far below the upper edge of the screen. */
const JUMP_MARGIN = 50;
/** Messages come and go so many at a time, since each change has its price. */
const ROWS_AT_ONCE = 5;

/** Indexes of messages, the last one included. */
export interface MsgRange {
  readonly first: number;
  readonly last: number;
}

const nothing: MsgRange = { first: 0, last: -1 };

/** A message that keeps its place on the screen: its upper edge is that far above the screen's lower one. */
interface Anchor {
  readonly key: string;
  readonly height: number;
}

/**
 * The scrolling of the messages. Its element counts from the end, where a chat begins: scrolling up to older
 * messages moves nothing, however high they turn out to be. Whatever else comes, goes or grows, what is
 * being read stays where it is.
 */
export class MsgScroll {
  private readonly places = new MsgPlaces();
  private readonly observer = new ResizeObserver((changes) => this.resized(changes));
  private readonly undrawn = new Set<HTMLElement>();
  private scroller: HTMLElement | null = null;
  private entries: readonly MsgListEntry[] = [];
  private drawn = nothing;
  private height = frameRect().height;
  /** From the end of the list to the lower edge of the screen. */
  private offset = 0;
  /**
   * The same as the browser has it. While someone moves the list the two may differ, since a browser that
   * is corrected in the midst of it stops, or doesn't listen. The rows make up for it.
   */
  private scrolledOffset = 0;
  private readonly motion = new ListMotion(() => this.place());
  private held: Anchor | undefined;
  private ahead = 0;

  /** `draw` draws the list anew, with the messages that `range` tells. */
  constructor(
    private readonly draw: () => void,
    private readonly onMove: () => void,
  ) {}

  get isAtBottom(): boolean {
    return this.offset <= BOTTOM_THRESHOLD;
  }

  get isAtEnd(): boolean {
    return this.offset < 1;
  }

  /** All messages, one below the other. */
  get wholeHeight(): number {
    return this.places.top;
  }

  /** Those that show, with at least so much of them, in pixels from their top. */
  visible(leastPx = 0): MsgRange {
    const { places, offset, height } = this;
    const first = places.indexAt(offset + height);
    const last = places.indexAt(offset);
    return {
      first: Math.max(0, places.topOf(first) - offset - height > leastPx ? first + 1 : first),
      last: places.topOf(last) - offset < leastPx ? last - 1 : last,
    };
  }

  /** The messages to be drawn: those that show, and so many `ahead` of them on either side. */
  range(ahead: number): MsgRange {
    this.ahead = ahead;
    return this.rangeNext();
  }

  /** To be called while drawing. At the bottom, new messages come into view if they are followed. */
  entriesSet(entries: readonly MsgListEntry[], isFollowing: boolean): void {
    if (entries === this.entries) return;
    const { places, isAtBottom } = this;
    const hasNewer = entries.length > 0 && places.indexOf(entries.at(-1)?.key) < 0;
    const anchors = isAtBottom && (isFollowing || !hasNewer) ? [] : this.anchors();
    const firstKey = places.keyOf(this.drawn.first);
    this.entries = entries;
    places.entriesSet(entries);
    const drawnFirst = places.indexOf(firstKey);
    const movedBy = drawnFirst - this.drawn.first;
    this.drawn = drawnFirst < 0 ? nothing : { first: drawnFirst, last: this.drawn.last + movedBy };
    const anchor = anchors.find(({ key }) => places.indexOf(key) >= 0);
    // What comes in below while nobody looks leaves the others where they are.
    if (isAtBottom && hasNewer) this.held = anchor;
    else if (places.indexOf(this.held?.key) < 0) this.held = undefined;
    if (anchor) this.restore(anchor);
    else this.offset = isAtBottom && hasNewer ? 0 : this.within(this.offset);
  }

  /** To be called once the messages of `range` have been drawn, before anybody sees them. */
  settle(drawn: MsgRange): void {
    this.drawn = drawn;
    const anchor = this.anchor();
    for (const row of this.undrawn) {
      this.places.heightSet(Number(row.dataset.index), row.getBoundingClientRect().height);
    }
    this.undrawn.clear();
    if (anchor) this.restore(anchor);
    this.place();
    if (!this.isScreenDrawn()) this.draw();
  }

  /** A ref for each row. */
  readonly rowWatch = (row: HTMLElement | null) => {
    if (!row) return;
    this.undrawn.add(row);
    this.observer.observe(row);
    return () => {
      this.undrawn.delete(row);
      this.observer.unobserve(row);
    };
  };

  /** A ref for the element that scrolls. It holds one that has room for all, whose last child holds the rows. */
  readonly scrollerWatch = (scroller: HTMLElement | null) => {
    if (!scroller) return;
    this.scroller = scroller;
    this.height = scroller.clientHeight || this.height; // a jump may come before the observer tells it
    this.observer.observe(scroller);
    scroller.addEventListener("scroll", this.scrolled, { passive: true });
    scroller.addEventListener("click", this.tapped, { capture: true });
    const endMotion = this.motion.watch(scroller);
    return () => {
      endMotion();
      this.observer.unobserve(scroller);
      scroller.removeEventListener("scroll", this.scrolled);
      scroller.removeEventListener("click", this.tapped, { capture: true });
    };
  };

  toMsg(index: number): void {
    const key = this.places.keyOf(index);
    if (key === undefined) return;
    this.held = { key, height: this.height - JUMP_MARGIN };
    this.restore(this.held);
    this.motion.stop();
    this.moved();
  }

  toEnd(): void {
    this.held = undefined;
    this.offset = 0;
    this.motion.stop();
    this.moved();
  }

  /** Who unfolds a message goes on reading where it was folded, at the end of the list too. */
  private readonly tapped = ({ target }: MouseEvent) => {
    const unfolding = (target as Element).closest("[aria-expanded='false']");
    const row = unfolding?.closest<HTMLElement>("[data-index]");
    const key = this.places.keyOf(Number(row?.dataset.index));
    if (!key) return;
    this.held = { key, height: this.places.topOf(this.places.indexOf(key)) - this.offset };
  };

  private readonly scrolled = () => {
    const offset = this.within(-(this.scroller?.scrollTop ?? 0));
    const movedBy = this.motion.isStopping ? 0 : offset - this.scrolledOffset;
    this.scrolledOffset = offset;
    this.offset = this.within(this.offset + movedBy);
    // The browser tells of corrections too, and rounds them.
    if (Math.abs(movedBy) > 1) {
      this.held = undefined;
      this.motion.moved();
    }
    if (this.isCorrectionDue()) this.place();
    if (!this.isScreenDrawn()) flushSync(this.draw);
    else if (this.rangeNext() !== this.drawn) this.draw();
    this.onMove();
  };

  private resized(changes: readonly ResizeObserverEntry[]): void {
    const heightOf = (change?: ResizeObserverEntry) => change?.borderBoxSize[0]?.blockSize ?? 0;
    const screen = changes.find(({ target }) => target === this.scroller);
    const height = heightOf(screen) || this.height; // it has none while it is hidden
    const isResized = height !== this.height;
    if (isResized) this.held = undefined;
    // Of a screen that gets lower the lower part stays in view.
    const anchor = isResized && !this.isAtBottom ? this.anchors().at(-1) : this.anchor();
    this.height = height;
    let isNews = isResized;
    for (const change of changes) {
      const { index } = (change.target as HTMLElement).dataset;
      if (index) isNews = this.places.heightSet(Number(index), heightOf(change)) || isNews;
    }
    if (!isNews) return;
    if (anchor) this.restore(anchor);
    this.moved();
  }

  private moved(): void {
    this.place();
    if (this.rangeNext() !== this.drawn) this.draw();
    this.onMove();
  }

  private isScreenDrawn(): boolean {
    const { first, last } = this.visible();
    return first >= this.drawn.first && last <= this.drawn.last;
  }

  private rangeNext(): MsgRange {
    const { drawn, ahead } = this;
    const { first, last } = this.visible();
    const oldest = Math.max(0, first - ahead);
    const newest = Math.min(this.places.count - 1, last + ahead);
    if (first > drawn.last || last < drawn.first) return { first: oldest, last: newest };
    const isOlderWanted = oldest < drawn.first;
    const isNewerWanted = newest > drawn.last;
    if (!isOlderWanted && !isNewerWanted) return drawn;
    const { count } = this.places;
    return {
      first: isOlderWanted ? Math.max(0, oldest - ROWS_AT_ONCE) : Math.max(drawn.first, oldest),
      last: isNewerWanted
        ? Math.min(count - 1, newest + ROWS_AT_ONCE)
        : Math.min(drawn.last, newest),
    };
  }

  /** What keeps its place while others change: nothing at the bottom, where the end does. */
  private anchor(): Anchor | undefined {
    return this.isAtBottom ? this.held : this.anchors()[0];
  }

  /** Messages on the screen that can keep their place, the best first. */
  private anchors(): Anchor[] {
    const { held } = this;
    const { first, last } = this.visible();
    const anchors: (Anchor & { readonly isKnown: boolean })[] = [];
    for (let index = first; index <= last; index++) {
      const key = this.places.keyOf(index) ?? "";
      const height = this.places.topOf(index) - this.offset;
      // One that begins above the screen, or has just come in, keeps its place only if there is no other.
      const isKnown = height <= this.height && this.places.isKnown(index);
      anchors.push({ key, height, isKnown });
    }
    const known = anchors.filter(({ isKnown }) => isKnown);
    return held ? [held, ...known, ...anchors] : [...known, ...anchors];
  }

  private restore({ key, height }: Anchor): void {
    const index = this.places.indexOf(key);
    if (index >= 0) this.offset = this.within(this.places.topOf(index) - height);
  }

  private within(offset: number): number {
    return Math.max(0, Math.min(offset, this.highest));
  }

  private get highest(): number {
    return this.places.top + headHeight - this.height;
  }

  /** Writes into the elements where they belong. */
  private place(): void {
    const room = this.scroller?.firstElementChild as HTMLElement | null | undefined;
    const rows = room?.lastElementChild as HTMLElement | null | undefined;
    if (!this.scroller || !room || !rows) return;
    room.style.height = `${this.places.top + headHeight}px`;
    if (this.isCorrectionDue()) {
      this.scroller.scrollTop = -this.offset;
      this.scrolledOffset = this.offset;
    }
    const correction = this.offset - this.scrolledOffset;
    rows.style.bottom = `${this.places.topOf(this.drawn.last + 1) - correction}px`;
  }

  private isCorrectionDue(): boolean {
    const { offset, scrolledOffset, highest } = this;
    if (Math.abs(offset - scrolledOffset) < 1) return false;
    // The browser would stop before an end of the list, or scroll past it.
    const toAnEnd = Math.min(offset, scrolledOffset, highest - offset, highest - scrolledOffset);
    return !this.motion.isMoving || toAnEnd < this.height;
  }
}
