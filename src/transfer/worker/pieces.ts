/** Contents on their way, piece by piece. */
import type { Bytes } from "~/base/bytes";

/** Files and ciphers take pieces of this size several times faster than smaller or much bigger ones. */
export const PIECE_SIZE = 256 * 1024;
const LONGEST_GATHERING_MS = 200;

const { port1, port2 } = new MessageChannel();
port2.close();

/**
 * Gives their memory back at once. Garbage collection would let more than a hundred megabytes pile up
 * while a big file moves.
 */
export function release({ buffer }: Bytes): void {
  if (buffer.byteLength > 0) port1.postMessage(undefined, [buffer]); // nobody will ever take it there
}

/** Each piece can be used until the next one is asked for. */
export async function* shortLived(pieces: AsyncIterable<Bytes>): AsyncGenerator<Bytes> {
  for await (const bytes of pieces) {
    yield bytes;
    release(bytes);
  }
}

/**
 * The garbage collection of Chromium would take them while someone waits for their next piece, which then
 * never comes. In a file of two gigabytes that happens to most.
 */
const beingRead = new Set<ReadableStreamBYOBReader>();

/**
 * The content of a file, all in the same memory: fresh memory costs more than the reading. Each piece
 * can be used until the next one is asked for.
 */
export async function* piecesOf(file: Blob): AsyncGenerator<Bytes> {
  const stream = file.stream();
  const reader = byteReaderOf(stream);
  if (!reader) return yield* shortLived(stream);
  beingRead.add(reader);
  try {
    for (let memory = new ArrayBuffer(PIECE_SIZE); ; ) {
      const { value, done } = await reader.read(new Uint8Array(memory));
      if (done) return;
      yield value;
      // Whoever got the piece may have handed it on to another thread.
      memory = value.buffer.byteLength > 0 ? value.buffer : new ArrayBuffer(PIECE_SIZE);
    }
  } finally {
    beingRead.delete(reader);
    await reader.cancel();
  }
}

/** Nothing in older browsers, where a stream brings its own memory. */
function byteReaderOf(stream: ReadableStream<Bytes>): ReadableStreamBYOBReader | undefined {
  try {
    return stream.getReader({ mode: "byob" });
  } catch {
    return undefined;
  }
}

/**
 * Makes small pieces into bigger ones, unless they come so slowly that someone would wait for them. An
 * empty one says that nothing follows for a while.
 */
export async function* gathered(pieces: AsyncIterable<Bytes>): AsyncGenerator<Bytes> {
  let bigger = new Uint8Array(PIECE_SIZE);
  let size = 0;
  let begunMs = performance.now();
  for await (const bytes of pieces) {
    const isPause = bytes.length === 0;
    for (let start = 0; start < bytes.length || (isPause && size > 0); ) {
      const part = bytes.subarray(start, start + PIECE_SIZE - size);
      bigger.set(part, size);
      start += part.length;
      size += part.length;
      const isSoon = !isPause && performance.now() - begunMs < LONGEST_GATHERING_MS;
      if (size < PIECE_SIZE && isSoon) continue;
      yield bigger.subarray(0, size);
      bigger = new Uint8Array(PIECE_SIZE);
      size = 0;
      begunMs = performance.now();
    }
  }
  if (size > 0) yield bigger.subarray(0, size);
}
