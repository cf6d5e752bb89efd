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
  const context = canvas.getContext("2d");
  if (!context) throw new Error("there is nothing to draw with");
  context.fillStyle = color;
  context.fillRect(0, 0, width, height);
  return new File([await canvas.convertToBlob()], "photo.png", { type: "image/png" });
}
