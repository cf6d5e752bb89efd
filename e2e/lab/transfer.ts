import { randomBytes } from "../../src/base/id";
import * as dto from "../../src/dto";
import {
  type DownloadOptions,
  type DownloadTask,
  fileDownloadStart,
  fileUpload,
  ProgressData,
  type UploadTask,
} from "../../src/transfer";

export * from "../../src/base/own_files";
export * from "../../src/transfer";

/** What became of a transfer, as a test can look at it. */
export interface Outcome {
  /** SHA-256 of the plain content; nothing when there is none. */
  readonly digest?: string;
  readonly name?: string;
  readonly last: ProgressData;
}

/** Uploads noise, and gives the file's record too. `steer` gets the handle as it starts. */
export async function sendNoise(size: number, steer?: (task: UploadTask) => unknown) {
  const file = noise(size);
  let last = new ProgressData();
  const uploaded = await fileUpload(file, {
    onInit: (task) => void steer?.(task),
    onProgress(progress) {
      last = progress;
    },
  });
  const record = uploaded && dto.encode(uploaded);
  return { record, digest: uploaded && (await digestOf(file)), last };
}

/** Downloads a file for the app or, with options, for the user. */
export async function fetchFile(
  record: Uint8Array,
  options?: DownloadOptions,
  steer?: (task: DownloadTask) => unknown,
): Promise<Outcome> {
  let last = new ProgressData();
  const task = fileDownloadStart(dto.decode(dto.FileSchema, record), {
    ...options,
    onProgress(progress) {
      last = progress;
    },
  });
  const result = task.start();
  steer?.(task);
  const file = await result;
  return { digest: await digestOf(file), name: file?.name, last };
}

function noise(size: number): File {
  const pieces: BlobPart[] = [];
  for (let left = size; left > 0; left -= 65_536) pieces.push(randomBytes(Math.min(left, 65_536)));
  return new File(pieces, "noise.bin");
}

async function digestOf(file: File | undefined): Promise<string | undefined> {
  if (!file) return undefined;
  const bytes = await crypto.subtle.digest("SHA-256", await file.arrayBuffer());
  return Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, "0")).join("");
}
