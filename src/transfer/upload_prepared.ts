/** Uploads of what was made ready before. What is on the server already isn't sent again. */
import * as dto from "~/dto";
import { type CompressImageOptions, imageCompress } from "./image_compress";
import type { PreparedAudio, PreparedImage, PreparedVideo } from "./prepared";
import { ProgressData } from "./progress";
import { jointTask, type TransferTask } from "./task";
import { fileUpload, type UploadOptions } from "./upload";

/** Other uploads wait for the network however long it is away. */
const LONGEST_SILENCE_MS = 15_000;

/** Sends a picture as small as avatars and the like are shown, unless asked for more. */
export async function imageUpload(
  file: File,
  options?: CompressImageOptions,
): Promise<dto.FileImage | undefined> {
  const image = await imageCompress(file, { largeSize: 128, thumbSize: 16, ...options });
  const [uploaded] = await imagesUpload([image]);
  return uploaded;
}

/**
 * Sends pictures while the member waits, so they are given up once nothing moves any more. Gives nothing for
 * each that didn't arrive.
 */
export async function imagesUpload(
  images: readonly (PreparedImage | undefined)[],
): Promise<(dto.FileImage | undefined)[]> {
  const tasks: TransferTask[] = [];
  const { cancel } = jointTask(tasks);
  let timer = setTimeout(cancel, LONGEST_SILENCE_MS);
  const moved = () => {
    clearTimeout(timer);
    timer = setTimeout(cancel, LONGEST_SILENCE_MS);
  };
  const uploads = images.map((image) => {
    let sent = 0;
    const onInit = (task: TransferTask) => void tasks.push(task);
    const onProgress = ({ loaded }: ProgressData) => {
      if (loaded > sent) moved();
      sent = Math.max(sent, loaded);
    };
    return imageUploadPrepared(image, { onInit, onProgress, road: "awaited" }).finally(moved);
  });
  return Promise.all(uploads).finally(() => clearTimeout(timer));
}

/** Nothing when a part of it didn't arrive. The progress is that of its largest file. */
export async function imageUploadPrepared(
  image: PreparedImage | undefined,
  options: UploadOptions = {},
): Promise<dto.FileImage | undefined> {
  if (!image) return undefined;
  const { origin, large, thumb, uploaded } = image;
  const { road, onFailure } = options;
  if (uploaded) {
    reportUploaded(origin ? uploaded.imageOrigin : uploaded.image, options);
    return uploaded;
  }
  const { onInit, resume } = steeredTogether(options);
  const [largeFile, originFile] = await Promise.all([
    fileUpload(large.file, origin ? { onInit, road, onFailure } : { ...options, onInit }),
    fileUpload(origin?.file, { ...options, onInit }).finally(resume),
  ]);
  if (!largeFile || (origin && !originFile)) return undefined;

  image.uploaded = dto.make(dto.FileImageSchema, {
    image: largeFile,
    imageWidth: BigInt(large.width),
    imageHeight: BigInt(large.height),
    ...(origin && {
      imageOrigin: originFile,
      imageOriginWidth: BigInt(origin.width),
      imageOriginHeight: BigInt(origin.height),
    }),
    imageThumbBytes: new Uint8Array(await thumb.file.arrayBuffer()),
    imageThumbMime: thumb.file.type,
    imageDominantColor: image.dominantColor,
  });
  return image.uploaded;
}

export async function audioUploadPrepared(
  audio: PreparedAudio | undefined,
  options: UploadOptions,
): Promise<dto.FileAudio | undefined> {
  if (!audio) return undefined;
  if (audio.uploaded) {
    reportUploaded(audio.uploaded.audio, options);
    return audio.uploaded;
  }
  const file = await fileUpload(audio.file, options);
  if (!file) return undefined;
  audio.uploaded = dto.make(dto.FileAudioSchema, { audio: file, audioDuration: audio.duration });
  return audio.uploaded;
}

/** A video whose cover didn't arrive goes without one. */
export async function videoUploadPrepared(
  video: PreparedVideo | undefined,
  options: UploadOptions,
): Promise<dto.FileVideo | undefined> {
  if (!video) return undefined;
  if (video.uploaded) {
    reportUploaded(video.uploaded.video, options);
    return video.uploaded;
  }
  const { onInit, resume } = steeredTogether(options);
  const [videoPreview, file] = await Promise.all([
    imageUploadPrepared(video.cover, { onInit }),
    fileUpload(video.file, { ...options, onInit }).finally(resume),
  ]);
  if (!file) return undefined;
  video.uploaded = dto.make(dto.FileVideoSchema, {
    video: file,
    videoWidth: BigInt(video.width),
    videoHeight: BigInt(video.height),
    videoDuration: video.duration,
    videoPreview,
  });
  return video.uploaded;
}

/**
 * Whoever started the upload gets one handle for all files that are started with this. They see the progress of the
 * largest alone: once it has ended, `resume` lets go on what was paused with it.
 */
function steeredTogether({ onInit }: UploadOptions) {
  const tasks: TransferTask[] = [];
  const all = jointTask(tasks);
  onInit?.(all);
  return { onInit: (task: TransferTask) => void tasks.push(task), resume: all.resume };
}

function reportUploaded(file: dto.File, { onProgress }: UploadOptions): void {
  const { encryption, size } = file;
  const total = Number(dto.isSet(file, "encryption") ? encryption.encryptedSize : size);
  onProgress?.(new ProgressData({ loaded: total, total, isSuccessful: true }));
}
