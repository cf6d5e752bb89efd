import { frameRect } from "~/common/frame";
import { type ImageCopy, madePicture } from "~/transfer";
import type { Stroke } from "./Drawing";
import { BLOCK, mosaicOf } from "./mosaic";
import { strokeDraw, strokeEndDraw } from "./stroke_draw";

type Context = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

/** What one draws on. */
export interface Board {
  /** As it lies on the screen, in pixels of the page. */
  readonly width: number;
  readonly height: number;
  readonly ground: OffscreenCanvas;
  /** Lies over the ground, and strokes can take it away. */
  readonly cover?: ImageBitmap;
}

/** Pixels of what comes of a board, for each of the page. */
export const DENSITY = 2;

export function paintBoard(picture: ImageCopy): Board {
  const { width, height } = shownSize(picture);
  const context = contextOf(new OffscreenCanvas(width * DENSITY, height * DENSITY));
  // No larger than it has to be, since each frame of a stroke draws it anew.
  context.drawImage(picture.bitmap, 0, 0, width * DENSITY, height * DENSITY);
  return { width, height, ground: context.canvas };
}

export function mosaicBoard(picture: ImageCopy): Board {
  const { width, height } = shownSize(picture);
  return { width, height, ground: mosaic(picture.bitmap, width, height), cover: picture.bitmap };
}

/** Draws all that lies over the ground, on a canvas for just that. */
export function strokesDraw(context: Context, board: Board, strokes: readonly Stroke[]): void {
  const { width, height, cover } = board;
  context.setTransform(DENSITY, 0, 0, DENSITY, 0, 0);
  context.globalCompositeOperation = "source-over";
  context.clearRect(0, 0, width, height);
  if (cover) context.drawImage(cover, 0, 0, width, height);
  for (const stroke of strokes) {
    strokeDraw(context, stroke);
    strokeEndDraw(context, stroke);
  }
}

/** Fails when the browser has no memory left for it. */
export async function boardPicture(board: Board, strokes: readonly Stroke[]): Promise<File> {
  const width = board.width * DENSITY;
  const height = board.height * DENSITY;
  const over = new OffscreenCanvas(width, height);
  strokesDraw(contextOf(over), board, strokes);
  const canvas = new OffscreenCanvas(width, height);
  const context = contextOf(canvas);
  context.drawImage(board.ground, 0, 0, width, height);
  context.drawImage(over, 0, 0);
  return madePicture(await canvas.convertToBlob({ type: "image/png" }));
}

/** Whole on the screen, and never larger than it is. */
function shownSize({ width, height }: ImageCopy): { width: number; height: number } {
  const frame = frameRect();
  const scale = Math.min(1, frame.width / width, frame.height / height);
  return {
    width: Math.max(1, Math.round(width * scale)),
    height: Math.max(1, Math.round(height * scale)),
  };
}

function mosaic(picture: ImageBitmap, width: number, height: number): OffscreenCanvas {
  const small = contextOf(new OffscreenCanvas(width, height));
  small.fillStyle = "white"; // where the picture is transparent
  small.fillRect(0, 0, width, height);
  small.drawImage(picture, 0, 0, width, height);
  const { data, width: columns, height: rows } = mosaicOf(small.getImageData(0, 0, width, height));
  const blocks = new OffscreenCanvas(columns, rows);
  contextOf(blocks).putImageData(new ImageData(data, columns), 0, 0);

  const image = new OffscreenCanvas(width * DENSITY, height * DENSITY);
  const context = contextOf(image);
  context.imageSmoothingEnabled = false;
  context.drawImage(blocks, 0, 0, columns * BLOCK * DENSITY, rows * BLOCK * DENSITY);
  return image;
}

function contextOf(canvas: OffscreenCanvas): OffscreenCanvasRenderingContext2D {
  const context = canvas.getContext("2d");
  if (!context) throw new Error("there is nothing to draw with");
  context.imageSmoothingQuality = "high";
  return context;
}
