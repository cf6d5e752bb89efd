import { iconUserGroup } from "~/common/icons";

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

const SIZE = 200;
const BORDER = 10;
const PADDING = 40;
/** The icon's own units. */
const ICON_SIZE = 256;

/** The first picture of a group: an icon in a frame of one of the colours, whichever comes. */
export async function groupIconAvatar(): Promise<File> {
  const color = anyAvatarColor();
  const context = new OffscreenCanvas(SIZE, SIZE).getContext("2d");
  if (!context) throw new Error("there is no memory for a picture");

  context.fillStyle = "white";
  context.fillRect(0, 0, SIZE, SIZE);
  context.strokeStyle = color;
  context.lineWidth = BORDER;
  context.beginPath();
  context.roundRect(BORDER / 2, BORDER / 2, SIZE - BORDER, SIZE - BORDER, 15);
  context.stroke();

  const inset = BORDER + PADDING;
  iconDraw(context, iconUserGroup, color, { x: inset, y: inset, side: SIZE - 2 * inset });
  return new File([await context.canvas.convertToBlob()], "group.png", { type: "image/png" });
}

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
