import type { PointerEvent } from "react";

type Finger = Pick<PointerEvent, "pointerId" | "clientX" | "clientY">;

interface Point {
  readonly x: number;
  readonly y: number;
}

/** How fingers have moved together since the last time. */
export interface FingersMove extends Point {
  readonly dx: number;
  readonly dy: number;
  /** More than 1 when they went apart. */
  readonly zoom: number;
}

/** The fingers on something that one moves with one of them and makes larger with two. */
export class Fingers {
  private readonly places = new Map<number, Point>();

  get count(): number {
    return this.places.size;
  }

  begin({ pointerId, clientX: x, clientY: y }: Finger): void {
    this.places.set(pointerId, { x, y });
  }

  /** Nothing for one that isn't down. */
  move({ pointerId, clientX: x, clientY: y }: Finger): FingersMove | undefined {
    if (!this.places.has(pointerId)) return undefined;
    const before = this.middle();
    this.places.set(pointerId, { x, y });
    const after = this.middle();
    return {
      x: after.x,
      y: after.y,
      dx: after.x - before.x,
      dy: after.y - before.y,
      zoom: after.spread / before.spread,
    };
  }

  end({ pointerId }: Finger): void {
    this.places.delete(pointerId);
  }

  /** Of the first two, and how far they are from each other. */
  private middle(): Point & { readonly spread: number } {
    const [a, b = a] = [...this.places.values()] as [Point, Point?];
    const spread = Math.max(1, Math.hypot(a.x - b.x, a.y - b.y));
    return { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2, spread };
  }
}
