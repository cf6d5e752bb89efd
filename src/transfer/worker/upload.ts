import { hashByAlgorithm } from "../../base/digest";
import { randomBytes } from "../../base/id";
import type { UploadCalls, UploadJob, UploadPlan } from "../messages";
import { ContentCipher, encryptionAlgorithm, ivSize } from "./content_cipher";
import { runningHash } from "./running_hash";
import { sendBytes } from "./send_bytes";
import type { Transfer } from "./transfer";

type Bytes = Uint8Array<ArrayBuffer>;

const MAX_ATTEMPTS = 3;
const RETRY_MS = 1000;
const MAX_CHUNKS_AT_ONCE = 8;
/** Big chunks go up fewer at a time, so that they don't fill the memory. */
const MAX_BYTES_AT_ONCE = 16 * 1024 * 1024;

/** What the server keeps: the counter to start with, and the encrypted content. */
export function encryptedSizeOf(file: File): number {
  return ivSize + file.size;
}

export async function workerUpload(
  { file }: UploadJob,
  calls: UploadCalls,
  transfer: Transfer,
): Promise<true> {
  const encryptedSize = encryptedSizeOf(file);
  await transfer.whenWorking();
  const plan = await calls.fileUploadPrepare(encryptedSize);
  if (!plan || plan.chunkSize < ivSize) throw new Error("the server takes no upload");
  transfer.start();

  const { uploadId, chunkSize, hashAlgorithm } = plan;
  const hash = await runningHash(hashAlgorithm);
  const encryptionKey = randomBytes(32);
  const iv = randomBytes(ivSize);
  const cipher = await ContentCipher.of(encryptionKey, iv);

  const chunks = plainChunks(file, chunkSize, (bytes) => hash.update(bytes));
  const sendSome = async () => {
    for await (const { chunkId, offset, plain } of chunks) {
      const encrypted = await cipher.apply(plain, offset);
      const bytes = offset === 0 ? joined(iv, encrypted) : encrypted;
      await sendChunk(chunkId, bytes, plan, calls, transfer);
    }
  };
  const atOnce = Math.min(MAX_CHUNKS_AT_ONCE, Math.ceil(MAX_BYTES_AT_ONCE / chunkSize));
  await Promise.all(Array.from({ length: atOnce }, sendSome));

  await transfer.whenWorking();
  const confirmed = await calls.fileUploadConfirm({
    uploadId,
    size: file.size,
    hashAlgorithm,
    hash: hash.digest(),
    encryption: { encryptionAlgorithm, encryptionKey, encryptedSize },
  });
  if (!confirmed) throw new Error("the server didn't confirm the upload");
  return true;
}

interface PlainChunk {
  readonly chunkId: number;
  /** Where it begins in the file. */
  readonly offset: number;
  readonly plain: Bytes;
}

/**
 * The file in pieces that make one chunk each once they are encrypted. The first has to leave room for
 * the counter. Read one after the other, and only when someone is free to send.
 */
async function* plainChunks(
  file: File,
  chunkSize: number,
  onRead: (bytes: Bytes) => void,
): AsyncGenerator<PlainChunk> {
  let chunkId = 0;
  let offset = 0;
  do {
    const end = ++chunkId * chunkSize - ivSize;
    const plain = new Uint8Array(await file.slice(offset, end).arrayBuffer());
    onRead(plain);
    yield { chunkId, offset, plain };
    offset = end;
  } while (offset < file.size);
}

async function sendChunk(
  chunkId: number,
  bytes: Bytes,
  { uploadId, hashAlgorithm }: UploadPlan,
  calls: UploadCalls,
  transfer: Transfer,
): Promise<void> {
  const hash = await hashByAlgorithm(bytes, hashAlgorithm);
  for (let attempt = 1; ; ) {
    await transfer.whenWorking();
    const { signal } = transfer;
    let sent = 0;
    const onSent = (count: number) => {
      transfer.moved(count - sent);
      sent = count;
    };
    try {
      // An address may be good for one attempt only.
      const address = await calls.fileUploadUrlGet({ uploadId, chunkId, size: bytes.length, hash });
      if (!address) throw new Error("empty url");
      await sendBytes(address, bytes, signal, onSent);
      return onSent(bytes.length);
    } catch (error) {
      onSent(0);
      if (signal.aborted) continue; // by a pause, which is no failure, or for good
      if (attempt++ === MAX_ATTEMPTS) {
        throw new Error(`chunk ${chunkId} failed ${MAX_ATTEMPTS} times`, { cause: error });
      }
      await transfer.rest(RETRY_MS);
    }
  }
}

function joined(a: Bytes, b: Bytes): Bytes {
  const bytes = new Uint8Array(a.length + b.length);
  bytes.set(a);
  bytes.set(b, a.length);
  return bytes;
}
