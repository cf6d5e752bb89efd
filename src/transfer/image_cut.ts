import { fileWorkerGet } from "./file_worker";
import type { ImageCopy, ImageCut } from "./messages";

/** A copy to draw, with no side longer than that. Fails when the browser can't read the picture. */
export function imageCopy(file: File, maxSide: number): Promise<ImageCopy> {
  return fileWorkerGet().copyImage({ file, maxSide });
}

/** What remains of a picture, in the file's own pixels unless it would be larger than wanted. */
export async function imageCut(
  file: File,
  cut: ImageCut,
  maxSide = Number.POSITIVE_INFINITY,
): Promise<File> {
  return madePicture(await fileWorkerGet().cutImage({ file, cut, maxSide }));
}

/** A picture that was made here. */
export function madePicture(content: Blob): File {
  return new File([content], `${crypto.randomUUID()}.jpg`, { type: content.type });
}
