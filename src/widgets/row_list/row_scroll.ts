import { type Key, startTransition } from "react";
import { flushSync } from "react-dom";
import { frameRect } from "~/common/frame";
import { ListMotion } from "./list_motion";
import { contains, nothing, rangeNext, type Span } from "./range_next";
import { RowPlaces } from "./row_places";

/** Who is no further than this from the beginning of a list still reads there, in pixels. */
const BEGINNING_PX = 100;
/** A row that was asked for stands so far below the upper edge of the screen. */
const JUMP_MARGIN = 50;

export interface ListShape {
  /** Where one begins to read. That end stays in its place, whatever comes at the other. */
  readonly beginsAt: "top" | "bottom";
  /** Room before the first row one reads, in pixels. */
  readonly marginBefore?: number;
  /** The same after the last. */
  readonly marginAfter?: number;
}

/** Indexes of rows from the top, the last one included. */
export interface RowRange {
  readonly first: number;
  readonly last: number;
}

/** A row that keeps its place: its upper edge is that far from the edge of the screen where the list begins. */
interface Anchor {
  readonly key: Key;
  readonly distance: number;
}

/**
 * The scrolling of a list that draws only the rows around the screen. It counts from where one begins to read:
 * scrolling away from there moves nothing, however high the rows turn out to be. Whatever else grows, what is
 * being read stays where it is.
 *
 * Which rows are to be drawn follows from where each of them stands, and that is another place as soon as others
 * come. So `rowsSet` and `range` change this object while React draws: with a state of React's, each change would be
 * drawn twice. React may also draw again for no reason; with the same rows they change nothing.
 */
export class RowScroll {
  private readonly places = new RowPlaces();
  private readonly observer = new ResizeObserver((changes) => this.resized(changes));
  private readonly undrawn = new Set<HTMLElement>();
  private readonly fromBottom: boolean;
  private scroller: HTMLElement | null = null;
  private keys: readonly Key[] = [];
  private drawn = nothing;
  private height = frameRect().height;
  /** What follows all rows in the same element. */
  private endHeight = 0;
  /** From the beginning of the list to the edge of the screen. */
  private offset = 0;
  /**
   * The same as the browser has it. While someone moves the list the two may differ, since a browser that
   * is corrected in the midst of it stops, or doesn't listen. The rows make up for it.
   */
  private scrolledOffset = 0;
  private readonly motion = new ListMotion(() => this.moved());
  private held: Anchor | undefined;
  /** So far the list has been moved in all for rows to keep their places. */
  private heldBy = 0;
  private ahead = 0;

  /** `draw` draws the list anew, with the rows that `range` tells. */
  constructor(
    private readonly shape: ListShape,
    private readonly draw: () => void,
    private readonly onMove: () => void,
  ) {
    this.fromBottom = shape.beginsAt === "bottom";
  }

  get isNearBeginning(): boolean {
    return this.offset <= BEGINNING_PX;
  }

  get isAtBeginning(): boolean {
    return this.offset < 1;
  }

  /** All rows, one below the other. */
  get wholeHeight(): number {
    return this.places.length;
  }

  /**
   * How far a row is from where the list begins, without what has come before the rows that one reads: two of
   * these tell how far it has moved on the screen.
   */
  steadyDistanceOf(index: number): number {
    return this.places.edgeOf(this.counted(index)) - this.heldBy;
  }

  /** Those that show, with at least so much of them, in pixels from their top. */
  visible(leastPx: number): RowRange {
    const { first, last } = this.inOrder(this.onScreen());
    return {
      first: this.topOnScreen(first) < -leastPx ? first + 1 : first,
      last: this.topOnScreen(last) > this.height - leastPx ? last - 1 : last,
    };
  }

  /** The rows to be drawn: those that show, and in time so many `ahead` of them on either side. */
  range(ahead: number): Span {
    this.ahead = ahead;
    return this.rangeNext();
  }

  inOrder({ near, far }: Span): RowRange {
    return this.fromBottom
      ? { first: this.counted(far), last: this.counted(near) }
      : { first: near, last: far };
  }

  /**
   * To be called while drawing. Rows that are new at the bottom of a list that begins there come into view if
   * they are followed.
   */
  rowsSet(keys: readonly Key[], rowHeight: number, isFollowing: boolean): void {
    if (keys === this.keys) return;
    const { places, fromBottom, isNearBeginning, drawn } = this;
    const hasNewer = fromBottom && keys.length > 0 && places.indexOf(keys.at(-1)) < 0;
    const isHeld = !(isNearBeginning && (isFollowing || !hasNewer));
    const anchors = isHeld ? this.anchors() : [];
    const nextKeys = anchors.map(({ key }) => places.keyOf(places.indexOf(key) + 1));
    const farKey = places.keyOf(drawn.far);
    this.keys = keys;
    places.rowsSet(fromBottom ? keys.toReversed() : keys, rowHeight, this.shape.marginBefore ?? 0);
    const far = places.indexOf(farKey);
    this.drawn = far < 0 ? nothing : { near: Math.max(0, drawn.near + far - drawn.far), far };
    const anchor = anchors.find(({ key }, position) => {
      const index = places.indexOf(key);
      // Rows that begin at the top may change their order: one that has been moved can't hold the others.
      return index >= 0 && (fromBottom || places.keyOf(index + 1) === nextKeys[position]);
    });
    // What comes in below while nobody looks leaves the others where they are.
    if (isNearBeginning && hasNewer) this.held = anchor;
    else if (places.indexOf(this.held?.key) < 0) this.held = undefined;
    if (anchor) this.restore(anchor);
    else this.offset = isNearBeginning && hasNewer ? 0 : this.within(this.offset);
  }

  /** To be called once the rows of `range` have been drawn, before anybody sees them. */
  settle(drawn: Span): void {
    this.drawn = drawn;
    const anchor = this.anchor();
    for (const row of this.undrawn) {
      this.places.heightSet(this.indexOf(row), row.getBoundingClientRect().height);
    }
    this.undrawn.clear();
    if (anchor) this.restore(anchor);
    this.place();
    this.drawNext(this.draw);
  }

  /** A ref for each row, which has its index from the top as `data-index`. */
  readonly rowWatch = (row: HTMLElement | null) => {
    if (!row) return;
    this.undrawn.add(row);
    this.observer.observe(row);
    return () => {
      this.undrawn.delete(row);
      this.observer.unobserve(row);
      // With the focus gone, the keys would scroll the list no further.
      if (row.contains(document.activeElement)) this.scroller?.focus({ preventScroll: true });
    };
  };

  /** A ref for the element that scrolls. It holds one that has room for all, whose last child holds the rows. */
  readonly scrollerWatch = (scroller: HTMLElement | null) => {
    if (!scroller) return;
    this.scroller = scroller;
    this.height = scroller.clientHeight || this.height; // a jump may come before the observer tells it
    scroller.tabIndex = -1;
    this.observer.observe(scroller);
    scroller.addEventListener("scroll", this.scrolled, { passive: true });
    scroller.addEventListener("click", this.tapped, { capture: true });
    const endMotion = this.motion.watch(scroller);
    return () => {
      this.scroller = null; // rows that go with it leave the focus alone
      endMotion();
      this.observer.unobserve(scroller);
      scroller.removeEventListener("scroll", this.scrolled);
      scroller.removeEventListener("click", this.tapped, { capture: true });
    };
  };

  toRow(index: number): void {
    const key = this.keys[index];
    if (key === undefined) return;
    this.held = { key, distance: this.fromOtherEdge(JUMP_MARGIN) };
    this.restore(this.held);
    this.motion.stop();
    this.moved();
  }

  /** Scrolls until a row is on top, in a list that begins there. */
  glideTo(index: number): void {
    const { places, shape } = this;
    const { far } = this.drawn;
    const anchor = this.anchor();
    // In large type rows are higher than they were taken for, and the list would end up elsewhere.
    const rowHeight = places.edgeOf(far + 1) - places.edgeOf(far);
    places.rowsSet(this.keys, rowHeight, shape.marginBefore ?? 0);
    if (anchor) this.restore(anchor);
    this.place();
    this.scroller?.scrollTo({ top: places.edgeOf(index), behavior: "smooth" });
  }

  toBeginning(): void {
    this.held = undefined;
    this.offset = 0;
    this.motion.stop();
    this.moved();
  }

  /** Who unfolds a row goes on reading where it was folded, at the beginning of the list too. */
  private readonly tapped = ({ target }: MouseEvent) => {
    const unfolding = (target as Element).closest("[aria-expanded='false']");
    const row = unfolding?.closest<HTMLElement>("[data-index]");
    if (row && this.fromBottom) this.held = this.anchorOf(this.indexOf(row));
  };

  private readonly scrolled = ({ currentTarget }: Event) => {
    const { scrollTop, firstElementChild, lastElementChild } = currentTarget as HTMLElement;
    const hasEnd = firstElementChild !== lastElementChild;
    this.endHeight = hasEnd ? (lastElementChild as HTMLElement).offsetHeight : 0;
    const offset = this.within(this.fromBottom ? -scrollTop : scrollTop);
    const movedBy = this.motion.isStopping ? 0 : offset - this.scrolledOffset;
    this.scrolledOffset = offset;
    this.offset = this.within(this.offset + movedBy);
    // The browser tells of corrections too, and rounds them.
    if (Math.abs(movedBy) > 1) {
      this.held = undefined;
      this.motion.moved();
    }
    if (this.isCorrectionDue()) this.place();
    this.drawNext(() => flushSync(this.draw));
    this.onMove();
  };

  private resized(changes: readonly ResizeObserverEntry[]): void {
    const heightOf = (change?: ResizeObserverEntry) => change?.borderBoxSize[0]?.blockSize ?? 0;
    const screen = changes.find(({ target }) => target === this.scroller);
    const height = heightOf(screen) || this.height; // it has none while it is hidden
    const isResized = height !== this.height;
    if (isResized) this.held = undefined;
    // Of a screen that gets lower the part where one reads on stays in view.
    const anchor =
      isResized && this.fromBottom && !this.isNearBeginning ? this.anchors().at(-1) : this.anchor();
    this.height = height;
    let isNews = isResized;
    for (const change of changes) {
      if (change.target === this.scroller) continue;
      const index = this.indexOf(change.target as HTMLElement);
      isNews = this.places.heightSet(index, heightOf(change)) || isNews;
    }
    if (!isNews) return;
    if (anchor) this.restore(anchor);
    this.moved();
  }

  private moved(): void {
    this.place();
    this.drawNext(this.draw);
    this.onMove();
  }

  /** What shows is drawn at once, what is ahead of it bit by bit between the frames. */
  private drawNext(drawNow: () => void): void {
    if (!contains(this.drawn, this.onScreen())) drawNow();
    else if (this.rangeNext() !== this.drawn) startTransition(this.draw);
  }

  /** From an index counted from the top to one counted from the beginning, and back. */
  private counted(index: number): number {
    return this.fromBottom ? this.places.count - 1 - index : index;
  }

  private indexOf(row: HTMLElement): number {
    return this.counted(Number(row.dataset.index));
  }

  /** The same place on the screen, measured from its other edge if the list begins at the bottom. */
  private fromOtherEdge(distance: number): number {
    return this.fromBottom ? this.height - distance : distance;
  }

  private topOnScreen(index: number): number {
    return this.fromOtherEdge(this.anchorOf(this.counted(index)).distance);
  }

  private onScreen(): Span {
    const { places, offset, height } = this;
    return { near: Math.max(0, places.indexAt(offset)), far: places.indexAt(offset + height) };
  }

  private rangeNext(): Span {
    const { places, drawn, ahead } = this;
    return rangeNext({ count: places.count, drawn, onScreen: this.onScreen(), ahead });
  }

  /** What keeps its place while others change: nothing at the bottom, where the end does. */
  private anchor(): Anchor | undefined {
    return this.fromBottom && this.isNearBeginning ? this.held : this.anchors()[0];
  }

  /** Rows on the screen that can keep their place, the best first. */
  private anchors(): Anchor[] {
    const { held } = this;
    const { first, last } = this.inOrder(this.onScreen());
    const anchors: Anchor[] = [];
    const known: Anchor[] = [];
    for (let index = Math.max(0, first); index <= last; index++) {
      const anchor = this.anchorOf(this.counted(index));
      anchors.push(anchor);
      // One that begins above the screen, or has just come in, keeps its place only if there is no other.
      const isWhole = this.topOnScreen(index) >= 0;
      if (isWhole && this.places.isKnown(this.counted(index))) known.push(anchor);
    }
    return held ? [held, ...known, ...anchors] : [...known, ...anchors];
  }

  /** Of a row that is counted from the beginning. */
  private anchorOf(index: number): Anchor {
    const upperEdge = this.places.edgeOf(this.fromBottom ? index + 1 : index);
    return { key: this.places.keyOf(index) ?? "", distance: upperEdge - this.offset };
  }

  private restore({ key, distance }: Anchor): void {
    const index = this.places.indexOf(key);
    if (index < 0) return;
    const offset = this.within(this.offset + this.anchorOf(index).distance - distance);
    this.heldBy += offset - this.offset;
    this.offset = offset;
  }

  private within(offset: number): number {
    return Math.max(0, Math.min(offset, this.highest));
  }

  private get roomHeight(): number {
    return this.places.length + (this.shape.marginAfter ?? 0);
  }

  private get highest(): number {
    return this.roomHeight + this.endHeight - this.height;
  }

  /** Writes into the elements where they belong. */
  private place(): void {
    const { scroller, shape } = this;
    const room = scroller?.firstElementChild as HTMLElement | null | undefined;
    const rows = room?.lastElementChild as HTMLElement | null | undefined;
    if (!scroller || !room || !rows) return;
    room.style.height = `${this.roomHeight}px`;
    if (this.isCorrectionDue()) {
      scroller.scrollTop = this.fromBottom ? -this.offset : this.offset;
      this.scrolledOffset = this.offset;
    }
    const correction = this.offset - this.scrolledOffset;
    rows.style[shape.beginsAt] = `${this.places.edgeOf(this.drawn.near) - correction}px`;
  }

  private isCorrectionDue(): boolean {
    const { offset, scrolledOffset, highest } = this;
    if (Math.abs(offset - scrolledOffset) < 1) return false;
    // The browser would stop before an end of the list, or scroll past it.
    const toAnEnd = Math.min(offset, scrolledOffset, highest - offset, highest - scrolledOffset);
    return !this.motion.isMoving || toAnEnd < this.height;
  }
}
