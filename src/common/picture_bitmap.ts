import type * as dto from "~/dto";
import { downloadToTempFile } from "~/transfer";

/**
 * A picture to draw on a canvas. It comes from the copy on this device, since one from elsewhere couldn't be
 * read out again. Nothing when it can't be had.
 */
export async function pictureBitmap({ image }: dto.FileImage): Promise<ImageBitmap | undefined> {
  const local = await downloadToTempFile(image);
  return local && createImageBitmap(local.file).catch(() => undefined);
}
