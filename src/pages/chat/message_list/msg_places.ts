import type { MsgListEntry } from "./msg_list_entries";

/** Below the newest message, in pixels. */
const FOOT_HEIGHT = 8;
/** Until a message is drawn nobody knows its height. */
const USUAL_HEIGHT = 72;

/**
 * Where each message stands in its list, drawn or not. Places are counted in pixels from the end of the list
 * upwards, so that older messages can come and grow without moving any other.
 */
export class MsgPlaces {
  private readonly heights = new Map<string, number>();
  private keys: readonly string[] = [];
  /** The upper edge of each message, and the lower one of the newest. */
  private edges = new Float64Array([FOOT_HEIGHT]);

  get count(): number {
    return this.keys.length;
  }

  /** The upper edge of the oldest one. */
  get top(): number {
    return this.topOf(0);
  }

  topOf(index: number): number {
    return this.edges[index] ?? FOOT_HEIGHT;
  }

  keyOf(index: number): string | undefined {
    return this.keys[index];
  }

  indexOf(key: string | undefined): number {
    return key === undefined ? -1 : this.keys.indexOf(key);
  }

  /** It has been drawn before. */
  isKnown(index: number): boolean {
    return this.heights.has(this.keys[index] ?? "");
  }

  /** The message that covers a place, or the one closest to it; -1 when there is none. */
  indexAt(place: number): number {
    let first = 0;
    let last = this.count - 1;
    while (first < last) {
      const middle = (first + last) >> 1;
      if (this.topOf(middle + 1) <= place) last = middle;
      else first = middle + 1;
    }
    return last;
  }

  entriesSet(entries: readonly MsgListEntry[]): void {
    this.keys = entries.map(({ key }) => key);
    this.edges = new Float64Array(entries.length + 1).fill(FOOT_HEIGHT);
    for (let index = entries.length - 1; index >= 0; index--) {
      const height = this.heights.get(this.keys[index] ?? "") ?? USUAL_HEIGHT;
      this.edges[index] = this.topOf(index + 1) + height;
    }
  }

  /** Tells whether it is news. */
  heightSet(index: number, height: number): boolean {
    const grownBy = height - (this.topOf(index) - this.topOf(index + 1));
    const key = this.keys[index];
    if (key === undefined || height === 0) return false; // nothing has a height while it is hidden
    this.heights.set(key, height);
    if (Math.abs(grownBy) < 0.1) return false;
    for (let above = index; above >= 0; above--) this.edges[above] = this.topOf(above) + grownBy;
    return true;
  }
}
