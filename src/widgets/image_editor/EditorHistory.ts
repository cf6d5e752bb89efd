import { record } from "~/base/record";
import { Drawing } from "./Drawing";

export type EditorTool = "draw" | "mosaic" | "crop";

/** A picture, or a tool that lies open over one. */
export interface EditorStep {
  readonly source: File;
  readonly tool?: EditorTool;
  /** Of the two brushes. */
  readonly drawing?: Drawing;
}

export const paletteColors = [
  "#fa4d32",
  "#ff7f1e",
  "#2da24a",
  "#f2f2f2",
  "#222222",
  "#1f8be5",
  "#4e43db",
] as const;

const PAINT_WIDTH = 5;
const MOSAIC_WIDTH = 20;

/**
 * What was done to a picture: pictures, and between them the tools that made them. Going back opens a tool
 * again as it was left.
 */
export class EditorHistory extends record("EditorHistory", {
  steps: [] as readonly EditorStep[],
  index: 0,
}) {
  static of(source: File): EditorHistory {
    return new EditorHistory({ steps: [{ source }] });
  }

  get step(): EditorStep {
    return this.steps[this.index] as EditorStep;
  }

  get canUndo(): boolean {
    return this.index > 0;
  }

  get canRedo(): boolean {
    return this.index < this.steps.length - 1;
  }

  undone(): EditorHistory {
    return this.canUndo ? this.with({ index: this.index - 1 }) : this;
  }

  redone(): EditorHistory {
    return this.canRedo ? this.with({ index: this.index + 1 }) : this;
  }

  toolOpened(tool: EditorTool): EditorHistory {
    return this.pushed({ source: this.step.source, tool, drawing: drawingFor(tool) });
  }

  /** The open tool has made a new picture. */
  applied(source: File): EditorHistory {
    return this.pushed({ source });
  }

  /** What had been undone is gone. */
  private pushed(step: EditorStep): EditorHistory {
    const index = this.index + 1;
    return this.with({ steps: [...this.steps.slice(0, index), step], index });
  }
}

function drawingFor(tool: EditorTool): Drawing | undefined {
  switch (tool) {
    case "draw":
      return new Drawing(PAINT_WIDTH, paletteColors[0]);
    case "mosaic":
      return new Drawing(MOSAIC_WIDTH);
    case "crop":
      return undefined;
  }
}
