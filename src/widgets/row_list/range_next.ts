/** Rows as they are counted from the beginning of their list, the last one included. */
export interface Span {
  readonly near: number;
  readonly far: number;
}

export const nothing: Span = { near: 0, far: -1 };

export const contains = (outer: Span, inner: Span) =>
  inner.near >= outer.near && inner.far <= outer.far;

/** Rows come and go so many at a time, since each change has its price. */
const ROWS_AT_ONCE = 5;
/** What has to stand there in the next frame is hardly more than fits on the screen. The others follow. */
const LEAST_AHEAD = 1;

interface ListNow {
  readonly count: number;
  readonly drawn: Span;
  readonly onScreen: Span;
  /** So many rows are to be ready on either side of the screen. */
  readonly ahead: number;
}

/** The rows to be drawn next: `drawn` itself as long as there are enough. */
export function rangeNext({ count, drawn, onScreen, ahead }: ListNow): Span {
  const end = count - 1;
  if (end < 0) return nothing;
  const around = (rows: number): Span => ({
    near: Math.max(0, onScreen.near - rows),
    far: Math.min(end, onScreen.far + rows),
  });
  const kept = around(ahead);
  const wanted = contains(drawn, onScreen) ? kept : around(LEAST_AHEAD);
  if (contains(drawn, wanted)) return drawn;
  const isElsewhere = onScreen.near > drawn.far || onScreen.far < drawn.near;
  if (isElsewhere) return wanted;
  return {
    near:
      wanted.near < drawn.near
        ? Math.max(0, wanted.near - ROWS_AT_ONCE)
        : Math.max(drawn.near, kept.near),
    far:
      wanted.far > drawn.far
        ? Math.min(end, wanted.far + ROWS_AT_ONCE)
        : Math.min(drawn.far, kept.far),
  };
}
