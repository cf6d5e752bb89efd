/*
 * Makes from one picture file a small JPEG, a larger one if the job asks for it, a SHA-1 of the
 * file as it came, and a main colour. The file is decoded once, and both copies are drawn from
 * that bitmap before it is closed. The colour is counted on the small copy, which keeps the work
 * short however big the picture is.
 */
import type { CompressedImage, ImageJob, SizedBlob } from "~/transfer/messages";
import { digestOf } from "./running_hash";

const LARGE_QUALITY = 0.95;
const THUMB_QUALITY = 0.2;

interface Size {
  readonly width: number;
  readonly height: number;
}

/** The copies of a picture that are sent. Fails when the browser can't read it. */
export async function compressImage({
  file,
  largeSize,
  thumbSize,
}: ImageJob): Promise<CompressedImage> {
  const fingerprint = await digestOf(file, "sha1");
  const picture = await createImageBitmap(file);
  const { width, height } = picture;
  const thumb = drawn(picture, fitted(picture, thumbSize));
  const large = largeSize > 0 ? drawn(picture, fitted(picture, largeSize)) : undefined;
  // Both canvases have their own pixels by now. The width and height had to be read earlier, since
  // a closed bitmap tells 0 for both.
  picture.close(); // a photo takes 50 MB
  return {
    fingerprint,
    width,
    height,
    dominantColor: dominantColorOf(thumb),
    thumb: await asJpeg(thumb, THUMB_QUALITY),
    large: large && (await asJpeg(large, LARGE_QUALITY)),
  };
}

/** As big as a square of that size lets it be, never bigger than it is. */
function fitted({ width, height }: Size, bound: number): Size {
  // With the bound among the candidates the factor never exceeds 1. For a bound of 320, 4000 x
  // 3000 becomes 320 x 240, while 200 x 100 stays as it is. A side of 3 beside one of 5000 would
  // be rounded down to 0, and an empty canvas can't be written as a JPEG, hence the 1.
  const longest = Math.max(width, height, bound);
  const scaled = (length: number) => Math.max(1, Math.floor((length * bound) / longest));
  return { width: scaled(width), height: scaled(height) };
}

function drawn(picture: ImageBitmap, { width, height }: Size): OffscreenCanvas {
  const canvas = new OffscreenCanvas(width, height);
  const context = contextOf(canvas);
  context.fillStyle = "white"; // JPEG makes black of what is transparent
  context.fillRect(0, 0, width, height);
  context.imageSmoothingQuality = "high";
  context.drawImage(picture, 0, 0, width, height);
  return canvas;
}

function contextOf(canvas: OffscreenCanvas): OffscreenCanvasRenderingContext2D {
  const context = canvas.getContext("2d", { willReadFrequently: true });
  if (!context) throw new Error("there is nothing to draw with");
  return context;
}

async function asJpeg(canvas: OffscreenCanvas, quality: number): Promise<SizedBlob> {
  const { width, height } = canvas;
  return { blob: await canvas.convertToBlob({ type: "image/jpeg", quality }), width, height };
}

/** The mean of the largest group of similar colours, as "#rrggbb". */
function dominantColorOf(canvas: OffscreenCanvas): string {
  const { data } = contextOf(canvas).getImageData(0, 0, canvas.width, canvas.height);
  const groups = new Map<string, number[][]>();
  let largest: number[][] = [];
  for (let at = 0; at < data.length; at += 4) {
    const color = Array.from(data.subarray(at, at + 3));
    // Three bits are left of each channel, so there are at most 512 groups: 200, 100, 30 falls
    // into "6,3,0". Alpha isn't looked at, as the white ground has made every pixel opaque.
    const key = color.map((channel) => channel >> 5).join();
    const group = groups.get(key) ?? [];
    groups.set(key, group);
    group.push(color);
    // Of groups of equal size the one that got there first stays. A canvas has at least one pixel,
    // so the division below is never by 0.
    if (group.length > largest.length) largest = group;
  }
  const mean = [0, 1, 2].map((channel) => {
    const sum = largest.reduce((total, color) => total + (color[channel] ?? 0), 0);
    return Math.round(sum / largest.length);
  });
  return `#${mean.map((channel) => channel.toString(16).padStart(2, "0")).join("")}`;
}
