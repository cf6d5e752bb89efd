/*
 * Moves one file to the server in encrypted chunks. workerUpload gets a plan first, then
 * sendContent makes and sends the chunks while the plain file is digested alongside, and the
 * upload is confirmed with key and digest only when both are done. Preparing, sending a chunk and
 * confirming each run inside patiently, which tries again after failures and heeds the transfer's
 * pauses and its end.
 */
import { randomBytes } from "~/base/id";
import { openFolder } from "~/base/own_files";
import type { UploadCalls, UploadJob } from "~/transfer/messages";
import { UiFailure } from "./call_ui";
import { encryptionAlgorithm, ivSize } from "./content_cipher";
import { Helpers } from "./helpers";
import type { Chunk, ChunkJob } from "./make_chunk";
import { sendBytes } from "./send_bytes";
import { ServerRefusal } from "./server_refusal";
import { takePlace } from "./take_place";
import type { Transfer } from "./transfer";

const MAX_REFUSALS_OF_CHUNK = 3;
const FIRST_REST_MS = 1000;
const LONGEST_REST_MS = 5000;
const MAX_CHUNKS_AT_ONCE = 8;

/** What the server keeps: the counter to start with, and the encrypted content. */
export function encryptedSizeOf(file: File): number {
  return ivSize + file.size;
}

export async function workerUpload(
  { file, isPatient }: UploadJob,
  calls: UploadCalls,
  transfer: Transfer,
): Promise<true> {
  const encryptedSize = encryptedSizeOf(file);
  const plan = await patiently(transfer, () => calls.fileUploadPrepare(encryptedSize));
  // The first chunk also holds the iv. With less room than that, its slice of the file would end
  // at a negative offset, which counts from the back.
  if (plan.chunkSize < ivSize) throw new Error("the server takes no upload");
  transfer.start();

  const { uploadId, chunkSize, hashAlgorithm } = plan;
  const encryptionKey = randomBytes(32);
  const folder = await openFolder(await calls.workingFolder());
  const job = { file, chunkSize, hashAlgorithm, encryptionKey, iv: randomBytes(ivSize), folder };
  const send = (chunk: Chunk) => sendChunk(chunk, { uploadId, isPatient }, calls, transfer);
  const hash = await sendContent(job, send, transfer);
  const encryption = { encryptionAlgorithm, encryptionKey, encryptedSize };
  const finished = { uploadId, size: file.size, hashAlgorithm, hash, encryption };
  await patiently(transfer, () => calls.fileUploadConfirm(finished));
  return true;
}

/** Answers with the digest of the plain content. */
async function sendContent(
  job: Omit<ChunkJob, "chunkId">,
  send: (chunk: Chunk) => Promise<void>,
  transfer: Transfer,
): Promise<string> {
  const { file, chunkSize, hashAlgorithm, folder } = job;
  const helpers = new Helpers(file.size, 3);
  // If ivSize were 16, a file of 250 bytes in chunks of 100 would make 266 bytes, so 3 chunks
  // taking 84, 100 and 66 bytes of it.
  const chunkCount = Math.ceil(encryptedSizeOf(file) / chunkSize);
  let lastChunkId = 0;
  const sendSome = async () => {
    // The loops share this counter. Nothing is awaited while a number is taken, so no two get the
    // same chunk.
    for (let chunkId = ++lastChunkId; chunkId <= chunkCount; chunkId = ++lastChunkId) {
      await transfer.whenWorking();
      const chunk = await helpers.run("makeChunk", { ...job, chunkId });
      await send(chunk).finally(() => folder.removeEntry(chunk.content.name));
    }
  };
  const sending = Array.from({ length: MAX_CHUNKS_AT_ONCE }, sendSome);
  try {
    const [hash] = await Promise.all([helpers.run("digestOf", file, hashAlgorithm), ...sending]);
    return hash;
  } catch (error) {
    transfer.fail(); // so that the other chunks stop as well
    // Must come before the helpers end: a loop waiting for a terminated one would never settle.
    await Promise.allSettled(sending);
    throw error;
  } finally {
    helpers.end();
  }
}

async function sendChunk(
  { chunkId, hash, content }: Chunk,
  { uploadId, isPatient }: { uploadId: string; isPatient: boolean },
  calls: UploadCalls,
  transfer: Transfer,
): Promise<void> {
  const { size } = content;
  let sent = 0;
  const onSent = (count: number) => {
    // The count is a total for this attempt, so only the difference moves the meter. A retry after
    // 300 bytes first takes those 300 back.
    transfer.moved(count - sent);
    sent = count;
  };
  const send = async (signal: AbortSignal) => {
    onSent(0);
    const leavePlace = await takePlace(size, isPatient, signal);
    try {
      // An address may be good for one attempt only.
      const address = await calls.fileUploadUrlGet({ uploadId, chunkId, size, hash });
      if (!address) throw new ServerRefusal("empty url");
      await sendBytes(address, content, signal, onSent);
    } finally {
      leavePlace();
    }
    onSent(size);
  };
  await patiently(transfer, send, MAX_REFUSALS_OF_CHUNK);
}

/** Takes one step of an upload, however long the network is away. A server that says no is believed. */
async function patiently<T>(
  transfer: Transfer,
  step: (signal: AbortSignal) => Promise<T>,
  maxRefusals = 1,
): Promise<T> {
  let restMs = FIRST_REST_MS;
  for (let refusals = 0; ; ) {
    await transfer.whenWorking();
    // Fetched anew each round, because resuming replaces the signal.
    const { signal } = transfer;
    try {
      return await step(signal);
    } catch (error) {
      // Back at the top, whenWorking waits out a pause or throws if the transfer has ended.
      if (signal.aborted) continue; // by a pause, which is no failure, or for good
      // Only refusals count towards the limit; other failures are retried without end.
      if (isRefusal(error) && ++refusals === maxRefusals) throw error;
      await transfer.rest(restMs);
      // Rests last 1, 2, 4 and then always 5 seconds.
      restMs = Math.min(2 * restMs, LONGEST_REST_MS);
    }
  }
}

function isRefusal(error: unknown): boolean {
  return error instanceof UiFailure
    ? error.failure.code !== undefined
    : error instanceof ServerRefusal;
}
