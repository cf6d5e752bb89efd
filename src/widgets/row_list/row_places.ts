import type { Key } from "react";

/**
 * Where each row of a list stands, drawn or not. Rows and pixels are counted from the end at which one begins
 * to read, so that others can come and grow beyond a row without moving it.
 */
export class RowPlaces {
  private readonly heights = new Map<Key, number>();
  private keys: readonly Key[] = [];
  /** The nearer edge of each row, and the farther one of the last. */
  private edges = new Float64Array([0]);

  get count(): number {
    return this.keys.length;
  }

  /** The farther edge of the last row. */
  get length(): number {
    return this.edgeOf(this.count);
  }

  /** The nearer edge of a row, which is the farther one of the row before. */
  edgeOf(index: number): number {
    return this.edges[index] ?? 0;
  }

  keyOf(index: number): Key | undefined {
    return this.keys[index];
  }

  indexOf(key: Key | undefined): number {
    return key === undefined ? -1 : this.keys.indexOf(key);
  }

  /** It has been drawn before. */
  isKnown(index: number): boolean {
    return this.heights.has(this.keys[index] ?? "");
  }

  /** The row that covers a place, or the one closest to it; -1 when there is none. */
  indexAt(place: number): number {
    let first = 0;
    let last = this.count - 1;
    while (first < last) {
      const middle = (first + last) >> 1;
      if (this.edgeOf(middle + 1) > place) last = middle;
      else first = middle + 1;
    }
    return last;
  }

  /** Until a row is drawn nobody knows its height: it counts as usual. */
  rowsSet(keys: readonly Key[], usualHeight: number, margin: number): void {
    this.keys = keys;
    this.edges = new Float64Array(keys.length + 1);
    let edge = margin;
    keys.forEach((key, index) => {
      this.edges[index] = edge;
      edge += this.heights.get(key) ?? usualHeight;
    });
    this.edges[keys.length] = edge;
  }

  /** Tells whether it is news. */
  heightSet(index: number, height: number): boolean {
    const grownBy = height - (this.edgeOf(index + 1) - this.edgeOf(index));
    const key = this.keys[index];
    if (key === undefined || height === 0) return false; // nothing has a height while it is hidden
    this.heights.set(key, height);
    if (Math.abs(grownBy) < 0.1) return false;
    for (let beyond = index + 1; beyond <= this.count; beyond++) {
      this.edges[beyond] = this.edgeOf(beyond) + grownBy;
    }
    return true;
  }
}
