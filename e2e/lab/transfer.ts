import { digestToText } from "~/base/digest";
import { randomBytes } from "~/base/id";
import * as dto from "~/dto";
import {
  type DownloadOptions,
  fileDownloadStart,
  fileUpload,
  ProgressData,
  type TransferTask,
} from "~/transfer";

export * from "~/base/own_files";
export * from "~/transfer";

let running: TransferTask | undefined;

/** Does with the transfer that was started last what its buttons do. */
export function steer(what: keyof TransferTask): void {
  running?.[what]();
}

/** Uploads noise. Tells the file's record on the server, its digest, and how far it came. */
export async function sendNoise(size: number) {
  const file = noise(size);
  let last = new ProgressData();
  const uploaded = await fileUpload(file, {
    onInit(task) {
      running = task;
    },
    onProgress(progress) {
      last = progress;
    },
  });
  return { record: uploaded && dto.encode(uploaded), digest: await digestOf(file), last };
}

/** Downloads a file by its record. Tells the digest of what came, if anything did. */
export async function fetchFile(record: Uint8Array, options?: DownloadOptions) {
  let last = new ProgressData();
  const task = fileDownloadStart(dto.decode(dto.FileSchema, record), {
    ...options,
    onProgress(progress) {
      last = progress;
    },
  });
  running = task;
  const file = await task.start();
  return { name: file?.name, digest: file && (await digestOf(file)), last };
}

function noise(size: number): File {
  const pieces: BlobPart[] = [];
  for (let left = size; left > 0; left -= 65_536) pieces.push(randomBytes(Math.min(left, 65_536)));
  return new File(pieces, "noise.bin");
}

export async function digestOf(file: Blob): Promise<string> {
  return digestToText(new Uint8Array(await file.arrayBuffer()));
}

/** A picture of one colour. */
export async function paint(width: number, height: number, color = "#c02040"): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  fill(canvas.getContext("2d"), canvas, color);
  return new File([await canvas.convertToBlob()], "photo.png", { type: "image/png" });
}

/** A picture that no compression makes small. */
export async function paintNoise(width: number, height: number): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  const pixels = new Uint8ClampedArray(await noise(4 * width * height).arrayBuffer());
  canvas.getContext("2d")?.putImageData(new ImageData(pixels, width, height), 0, 0);
  return new File([await canvas.convertToBlob()], "noise.png", { type: "image/png" });
}

/** A video of one colour. It takes as long as it lasts. */
export async function film(width: number, height: number, ms = 300): Promise<File> {
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width, height });
  const context = canvas.getContext("2d");
  const recorder = new MediaRecorder(canvas.captureStream(30), { mimeType: "video/webm" });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  const stopped = new Promise((resolve) => recorder.addEventListener("stop", resolve));
  recorder.start(100);
  // On a busy machine it takes a while until there is anything.
  for (const begin = performance.now(); performance.now() - begin < ms || parts.length < 2; ) {
    fill(context, canvas, "#20c040");
    await new Promise(requestAnimationFrame);
  }
  recorder.stop();
  await stopped;
  return new File(parts, "film.webm", { type: "video/webm" });
}

function fill(
  context: OffscreenCanvasRenderingContext2D | CanvasRenderingContext2D | null,
  { width, height }: { width: number; height: number },
  color: string,
): void {
  if (!context) throw new Error("there is nothing to draw with");
  context.fillStyle = color;
  context.fillRect(0, 0, width, height);
}
