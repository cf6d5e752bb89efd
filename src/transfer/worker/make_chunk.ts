import type { Bytes } from "~/base/bytes";
import { ContentCipher, ivSize } from "./content_cipher";
import { GrowingFile } from "./growing_file";
import { piecesOf } from "./pieces";
import { RunningHash } from "./running_hash";

export interface ChunkJob {
  readonly file: File;
  /** Counts from 1. */
  readonly chunkId: number;
  readonly chunkSize: number;
  readonly hashAlgorithm: string;
  readonly encryptionKey: Bytes;
  readonly iv: Bytes;
  /** Where the chunk will lie. */
  readonly folder: FileSystemDirectoryHandle;
}

/** A part of an upload, which is sent by itself. */
export interface Chunk {
  readonly chunkId: number;
  readonly hash: string;
  readonly content: File;
}

/**
 * Encrypts what one chunk takes of a file. It waits on the disk: of bytes in the memory the browser
 * makes three more copies to send them.
 */
export async function makeChunk(job: ChunkJob): Promise<Chunk> {
  const { file, chunkId, chunkSize, iv } = job;
  const hash = await RunningHash.of(job.hashAlgorithm);
  const cipher = await ContentCipher.of(job.encryptionKey, iv);
  const chunk = await GrowingFile.open(job.folder, crypto.randomUUID());
  const add = (bytes: Bytes) => {
    chunk.append(bytes);
    hash.update(bytes);
  };
  try {
    if (chunkId === 1) add(iv); // so that all others begin that much earlier in the file
    const start = Math.max(0, (chunkId - 1) * chunkSize - ivSize);
    const plain = file.slice(start, chunkId * chunkSize - ivSize);
    for await (const bytes of cipher.applyToAll(piecesOf(plain), start)) add(bytes);
    return { chunkId, hash: hash.digest(), content: await chunk.finish() };
  } catch (error) {
    await chunk.remove();
    throw error;
  }
}
