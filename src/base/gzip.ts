import { type Bytes, joinBytes } from "./bytes";

export function gzipEncode(bytes: Bytes): Promise<Bytes> {
  return passThrough(new CompressionStream("gzip"), bytes);
}

/** No answer comes near to that. Without a limit a small one could unpack to more than there is memory. */
const MAX_SIZE = 64 * 1024 * 1024;

/** Fails when the data is damaged or unpacks to too much. */
export function gzipDecode(bytes: Bytes): Promise<Bytes> {
  return passThrough(new DecompressionStream("gzip"), bytes);
}

/** Written and read by hand: the detour through a `Response` costs ten times as much for small data. */
async function passThrough(stream: GenericTransformStream, bytes: Bytes): Promise<Bytes> {
  const writer = stream.writable.getWriter();
  // On damaged data all three fail, and none may go unheard.
  const [chunks] = await Promise.all([
    readAll(stream.readable.getReader()),
    writer.write(bytes),
    writer.close(),
  ]);
  return joinBytes(chunks);
}

async function readAll(reader: ReadableStreamDefaultReader<Uint8Array>): Promise<Uint8Array[]> {
  const chunks: Uint8Array[] = [];
  for (let size = 0; size <= MAX_SIZE; ) {
    const { done, value } = await reader.read();
    if (done) return chunks;
    chunks.push(value);
    size += value.length;
  }
  const error = new Error("the data is too large");
  void reader.cancel(error);
  throw error;
}
