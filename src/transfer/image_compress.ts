import { fileExtension } from "~/base/file_extension";
import { logInfo } from "~/base/log";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { fileCacheInstance } from "./file_cache";
import { fileWorkerGet } from "./file_worker";
import { maxImageSize } from "./limits";
import type { SizedBlob } from "./messages";
import type { PreparedImage, SizedImageFile } from "./prepared";

const MAX_GIF_SIZE = 5 * 1024 * 1024;
const LARGE_SIZE = 1024;
const THUMB_SIZE = 36;

export interface CompressImageOptions {
  /** The untouched picture is sent as well. */
  readonly needOrigin?: boolean;
  /** The longest side of the copy that is looked at. 0 makes none and sends the picture itself. */
  readonly largeSize?: number;
  /** That of the copy that travels within messages. */
  readonly thumbSize?: number;
}

/** Makes a picture ready to be sent. Nothing when that can't be; when it is too big, a toast says so. */
export async function imageCompress(
  file: File,
  options?: CompressImageOptions,
): Promise<PreparedImage | undefined> {
  if (isImageTooBig(file)) {
    showErrorToast(translate("common.file_too_large", "文件体积过大"));
    return undefined;
  }
  try {
    return await imagePrepare(file, options);
  } catch (error) {
    if (error instanceof Refusal) return undefined;
    throw error;
  }
}

/**
 * The same for one that isn't too big. Nothing when the browser can't read it. It fails with a `Refusal` when
 * nobody can tell, since the network was lost before the app was here as a whole.
 */
export async function imagePrepare(
  file: File,
  { needOrigin = false, largeSize = LARGE_SIZE, thumbSize = THUMB_SIZE }: CompressImageOptions = {},
): Promise<PreparedImage | undefined> {
  const { preparedImages } = fileCacheInstance();
  try {
    // A copy of a GIF would stand still.
    const job = { file, largeSize: isGif(file) ? 0 : largeSize, thumbSize };
    const { fingerprint, width, height, ...copies } = await fileWorkerGet().compressImage(job);
    // The same picture again keeps what is on the server already.
    const key = [fingerprint, needOrigin, largeSize, thumbSize].join();
    const known = preparedImages.get(key);
    if (known) return known;

    const source = { file, width, height };
    const prepared: PreparedImage = {
      dominantColor: copies.dominantColor,
      origin: needOrigin && copies.large ? source : undefined,
      large: copies.large ? copyOf(file, copies.large) : source,
      thumb: copyOf(file, copies.thumb),
    };
    preparedImages.set(key, prepared);
    return prepared;
  } catch (error) {
    if (error instanceof Refusal) throw error;
    logInfo(`a picture can't be prepared: ${error}`);
    return undefined;
  }
}

/** A copy that isn't too big. Nothing when the picture can't be read. */
export async function imageShrink(file: File): Promise<File | undefined> {
  try {
    const job = { file, largeSize: LARGE_SIZE, thumbSize: THUMB_SIZE };
    const { large } = await fileWorkerGet().compressImage(job);
    return large && copyOf(file, large).file;
  } catch (error) {
    logInfo(`a picture can't be made smaller: ${error}`);
    return undefined;
  }
}

/** Then it can be sent, but not as a picture. */
export function isImageTooBig(file: File): boolean {
  return file.size > (isGif(file) ? MAX_GIF_SIZE : maxImageSize);
}

export function isGif({ type, name }: File): boolean {
  return fileExtension(type, name) === "gif";
}

function copyOf({ name }: File, { blob, width, height }: SizedBlob): SizedImageFile {
  const baseName = name.replace(/\.[^.]*$/, "");
  return { file: new File([blob], `${baseName}-thumb.jpeg`, { type: blob.type }), width, height };
}
