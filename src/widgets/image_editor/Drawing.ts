import { Listeners } from "~/base/listeners";
import { record } from "~/base/record";

export interface Point {
  readonly x: number;
  readonly y: number;
}

export interface Stroke {
  /** Absent for one that takes away what lies below it. */
  readonly color: string | undefined;
  /** In pixels of the page, as the points are. */
  readonly width: number;
  readonly points: readonly Point[];
}

class DrawingState extends record("DrawingState", {
  strokes: [] as readonly Stroke[],
  /** The last one undone comes last. */
  undone: [] as readonly Stroke[],
  /** Of the next stroke; absent for the eraser. */
  color: undefined as string | undefined,
}) {}

/** What was drawn over a picture, stroke by stroke. */
export class Drawing {
  state: DrawingState;
  private readonly listeners = new Listeners();
  readonly listen = this.listeners.add;

  constructor(
    /** Of its strokes. */
    readonly width: number,
    color?: string,
  ) {
    this.state = new DrawingState({ color });
  }

  colorChoose(color: string | undefined): void {
    this.change({ color });
  }

  add(stroke: Stroke): void {
    this.change({ strokes: [...this.state.strokes, stroke], undone: [] });
  }

  undo(): void {
    const { strokes, undone } = this.state;
    const last = strokes.at(-1);
    if (last) this.change({ strokes: strokes.slice(0, -1), undone: [...undone, last] });
  }

  redo(): void {
    const { strokes, undone } = this.state;
    const last = undone.at(-1);
    if (last) this.change({ strokes: [...strokes, last], undone: undone.slice(0, -1) });
  }

  clear(): void {
    this.change({ strokes: [], undone: [] });
  }

  private change(changes: Partial<DrawingState>): void {
    this.state = this.state.with(changes);
    this.listeners.tell();
  }
}
