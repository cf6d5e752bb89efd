/** What the pictures of groups are drawn with. */

/** For the pictures of groups that are drawn from an icon or a text. */
export const groupTextAvatarColors = [
  "#8f2727",
  "#f53f3f",
  "#ff7d00",
  "#fabf19",
  "#96d312",
  "#14c9c9",
  "#3491fa",
  "#722ed1",
  "#f5319d",
] as const;

export function anyAvatarColor(): string {
  const index = Math.floor(Math.random() * groupTextAvatarColors.length);
  return groupTextAvatarColors[index] ?? groupTextAvatarColors[0];
}

interface Frame {
  readonly side: number;
  readonly border: number;
  readonly radius: number;
}

/** A white ground and a border along its sides. */
export function frameDraw(
  context: OffscreenCanvasRenderingContext2D,
  color: string,
  { side, border, radius }: Frame,
): void {
  context.fillStyle = "white";
  context.fillRect(0, 0, side, side);
  context.strokeStyle = color;
  context.lineWidth = border;
  context.beginPath();
  context.roundRect(border / 2, border / 2, side - border, side - border, radius);
  context.stroke();
}

/** The icon's own units. */
const ICON_SIZE = 256;

interface IconPlace {
  readonly x: number;
  readonly y: number;
  readonly side: number;
}

/** Draws one of the app's icons into a square. */
export function iconDraw(
  context: OffscreenCanvasRenderingContext2D,
  icon: string,
  color: string,
  { x, y, side }: IconPlace,
): void {
  const scale = side / ICON_SIZE;
  context.save();
  context.translate(x, y);
  context.scale(scale, scale);
  context.fillStyle = color;
  context.fill(new Path2D(/ d="([^"]+)"/.exec(icon)?.[1]));
  context.restore();
}
