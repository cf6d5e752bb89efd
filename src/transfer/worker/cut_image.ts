import { maxImageSize } from "~/transfer/limits";
import type { CopyJob, CutJob, ImageCopy } from "~/transfer/messages";

/** The best at which a photo can still be sent. */
const JPEG_QUALITIES = [0.95, 0.85, 0.7] as const;

/** A copy to look at and to work on, since a photo itself may take 200 MB. */
export async function copyImage({ file, maxSide }: CopyJob): Promise<ImageCopy> {
  const picture = await createImageBitmap(file);
  const { width, height } = picture;
  const scale = Math.min(1, maxSide / Math.max(width, height));
  const canvas = canvasOf(width * scale, height * scale);
  contextOf(canvas).drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return { bitmap: canvas.transferToImageBitmap(), width, height };
}

/** A PNG, or a JPEG where that would be too big to be sent. */
export async function cutImage({ file, maxSide, cut }: CutJob): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, maxSide / Math.max(cut.width, cut.height));
  const canvas = canvasOf(cut.width * scale, cut.height * scale);
  const context = contextOf(canvas);
  const isOnSide = cut.turns % 2 !== 0;
  const width = isOnSide ? picture.height : picture.width;
  const height = isOnSide ? picture.width : picture.height;
  context.scale(canvas.width / cut.width, canvas.height / cut.height);
  context.translate(width / 2 - cut.x, height / 2 - cut.y);
  context.scale(cut.isMirrored ? -1 : 1, 1);
  context.rotate((cut.turns * Math.PI) / 2);
  context.drawImage(picture, -picture.width / 2, -picture.height / 2);
  picture.close();

  // As a PNG a photo takes a byte for each pixel or more, and on a phone many seconds to be written.
  const isLargePhoto = file.type === "image/jpeg" && canvas.width * canvas.height > maxImageSize;
  const exact = isLargePhoto ? undefined : await canvas.convertToBlob({ type: "image/png" });
  if (exact && exact.size <= maxImageSize) return exact;
  context.resetTransform();
  context.globalCompositeOperation = "destination-over";
  context.fillStyle = "white"; // JPEG makes black of what is transparent
  context.fillRect(0, 0, canvas.width, canvas.height);
  return photoOf(canvas);
}

async function photoOf(canvas: OffscreenCanvas): Promise<Blob> {
  const [best, ...others] = JPEG_QUALITIES;
  let photo = await canvas.convertToBlob({ type: "image/jpeg", quality: best });
  for (const quality of others) {
    if (photo.size <= maxImageSize) break;
    photo = await canvas.convertToBlob({ type: "image/jpeg", quality });
  }
  return photo;
}

function canvasOf(width: number, height: number): OffscreenCanvas {
  return new OffscreenCanvas(Math.max(1, Math.round(width)), Math.max(1, Math.round(height)));
}

function contextOf(canvas: OffscreenCanvas): OffscreenCanvasRenderingContext2D {
  const context = canvas.getContext("2d");
  if (!context) throw new Error("there is nothing to draw with");
  context.imageSmoothingQuality = "medium"; // "high" takes five times as long for a photo
  return context;
}
