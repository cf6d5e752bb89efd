import type { Point, Stroke } from "./Drawing";

type Context = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

/** Draws what has come to a stroke with its points from `first` on. */
export function strokeDraw(context: Context, stroke: Stroke, first = 0): void {
  const { points } = stroke;
  begin(context, stroke);
  for (let at = first; at < points.length; at++) {
    const to = points[at] as Point;
    const bend = points[at - 1] ?? to;
    const from = middle(points[at - 2] ?? bend, bend);
    const end = middle(bend, to);
    context.moveTo(from.x, from.y);
    context.quadraticCurveTo(bend.x, bend.y, end.x, end.y + DOT);
  }
  context.stroke();
}

/** Leads a stroke to its last point: up to then each curve ends halfway there. */
export function strokeEndDraw(context: Context, stroke: Stroke): void {
  const to = stroke.points.at(-1);
  if (!to) return;
  const from = middle(stroke.points.at(-2) ?? to, to);
  begin(context, stroke);
  context.moveTo(from.x, from.y);
  context.lineTo(to.x, to.y + DOT);
  context.stroke();
}

/** A line without any length would leave no dot. */
const DOT = 0.01;

function begin(context: Context, { color, width }: Stroke): void {
  context.globalCompositeOperation = color ? "source-over" : "destination-out";
  context.strokeStyle = color ?? "black";
  context.lineWidth = width;
  context.lineCap = "round";
  context.lineJoin = "round";
  context.beginPath();
}

function middle(a: Point, b: Point): Point {
  return { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
}
