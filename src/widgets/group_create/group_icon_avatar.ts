import { iconUserGroup } from "~/common/icons";
import { anyAvatarColor, frameDraw, iconDraw } from "./avatar_drawing";

const SIZE = 200;
const BORDER = 10;
const PADDING = 40;

/** The first picture of a group: an icon in a frame of one of the colours, whichever comes. */
export async function groupIconAvatar(): Promise<File> {
  const color = anyAvatarColor();
  const context = new OffscreenCanvas(SIZE, SIZE).getContext("2d");
  if (!context) throw new Error("there is no memory for a picture");

  frameDraw(context, color, { side: SIZE, border: BORDER, radius: 15 });

  const inset = BORDER + PADDING;
  iconDraw(context, iconUserGroup, color, { x: inset, y: inset, side: SIZE - 2 * inset });
  return new File([await context.canvas.convertToBlob()], "group.png", { type: "image/png" });
}
