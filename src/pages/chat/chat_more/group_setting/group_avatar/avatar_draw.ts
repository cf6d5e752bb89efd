import { iconUser, iconUserGroup } from "~/common/icons";
import { pictureBitmap } from "~/common/picture_bitmap";
import type * as dto from "~/dto";
import { frameDraw, iconDraw } from "~/widgets/group_create/avatar_drawing";
import { splitAvatarTextLines } from "./avatar_text";

/** Of a group's picture on the page, in pixels. */
export const AVATAR_SIZE = 120;
const DENSITY = 2;
const BORDER = 5;
const PADDING = 20;

/** The sides of the members' pictures, by how many stand beside each other. */
const MEMBER_SIZES = [0, 82.8, 51.6, 34.5];

export function textAvatar(text: string, color: string): OffscreenCanvas {
  const context = contextOf();
  frameDraw(context, color, { side: AVATAR_SIZE, border: BORDER, radius: 8 });

  const inset = BORDER + PADDING;
  const side = AVATAR_SIZE - 2 * inset;
  const lines = splitAvatarTextLines(text);
  if (lines.length === 0) iconDraw(context, iconUserGroup, color, { x: inset, y: inset, side });
  else if (lines.length <= 2) linesDraw(context, lines, color, side);
  return context.canvas;
}

/** All of them together are as large as fits. */
function linesDraw(
  context: OffscreenCanvasRenderingContext2D,
  lines: readonly string[],
  color: string,
  side: number,
): void {
  const lineHeight = 1.2;
  const font = (size: number) => `bold ${size}px system-ui, sans-serif`;
  context.font = font(100);
  const width = Math.max(...lines.map((line) => context.measureText(line).width)) / 100;
  const size = Math.min(side / width, side / (lines.length * lineHeight));
  context.font = font(size);
  context.fillStyle = color;
  context.textAlign = "center";
  context.textBaseline = "middle";
  lines.forEach((line, index) => {
    const fromMiddle = (index - (lines.length - 1) / 2) * size * lineHeight;
    context.fillText(line, AVATAR_SIZE / 2, AVATAR_SIZE / 2 + fromMiddle);
  });
}

interface MembersAvatar {
  readonly canvas: OffscreenCanvas;
  /** Every picture that a member has could be had. */
  readonly isWhole: boolean;
}

export async function membersAvatar(
  members: readonly (dto.FileImage | undefined)[],
): Promise<MembersAvatar> {
  const pictures = await Promise.all(members.map((member) => member && pictureBitmap(member)));
  const context = contextOf();
  context.fillStyle = "#e9e9e9";
  context.fillRect(0, 0, AVATAR_SIZE, AVATAR_SIZE);
  const { side, places } = memberPlaces(members.length);
  places.forEach(({ x, y }, index) => {
    const picture = pictures[index];
    if (picture) context.drawImage(picture, x, y, side, side);
    else iconDraw(context, iconUser, "#b5b5b5", { x, y, side });
    picture?.close();
  });
  const isWhole = members.every((member, index) => !member?.image.uri || pictures[index]);
  return { canvas: context.canvas, isWhole };
}

/** Up to three beside each other; the first row has those that are left over. None for more than nine. */
function memberPlaces(count: number) {
  const columns = Math.ceil(Math.sqrt(count));
  const side = MEMBER_SIZES[columns];
  if (!side) return { side: 0, places: [] };
  const gap = (AVATAR_SIZE - columns * side) / (columns + 1);
  const rows = Math.ceil(count / columns);
  const missing = rows * columns - count;
  /** Of the place in a row or column with so many, all in the middle. */
  const startOf = (place: number, among: number) =>
    (AVATAR_SIZE - among * side - (among - 1) * gap) / 2 + place * (side + gap);
  const places = Array.from({ length: count }, (_, index) => {
    const row = Math.floor((index + missing) / columns);
    const column = row === 0 ? index : (index + missing) % columns;
    return { x: startOf(column, row === 0 ? columns - missing : columns), y: startOf(row, rows) };
  });
  return { side, places };
}

function contextOf(): OffscreenCanvasRenderingContext2D {
  const side = AVATAR_SIZE * DENSITY;
  const context = new OffscreenCanvas(side, side).getContext("2d");
  if (!context) throw new Error("there is nothing to draw with");
  context.scale(DENSITY, DENSITY);
  context.imageSmoothingQuality = "high";
  return context;
}
