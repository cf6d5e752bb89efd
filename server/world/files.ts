import { createHash, randomUUID } from "node:crypto";
import * as dto from "../../src/dto";
import { Refusal } from "../refusal";

/** Bytes as they came in. They are never joined, so that 2 GB are stored as easily as 2 KB. */
type Parts = readonly Uint8Array[];

interface Upload {
  readonly id: string;
  readonly size: number;
  /** By chunk id, which counts from 1. */
  readonly chunks: Map<number, Parts>;
}

/** What one address may bring. */
interface ExpectedChunk {
  readonly upload: Upload;
  readonly chunkId: number;
  readonly size: number;
  readonly hash: string;
}

interface StoredFile {
  readonly file: dto.File;
  readonly parts: Parts;
}

/** The members' files. Of an encrypted one this holds what the member sent, and the key to it. */
export class FileStore {
  /** How new uploads are cut and digested. */
  chunkSize = 4 * 1024 * 1024;
  hashAlgorithm = "sha1";

  private readonly uploads = new Map<string, Upload>();
  private readonly expectedChunks = new Map<string, ExpectedChunk>();
  private readonly files = new Map<string, StoredFile>();

  prepare(size: number) {
    const upload: Upload = { id: randomUUID(), size, chunks: new Map() };
    this.uploads.set(upload.id, upload);
    return { uploadId: upload.id, chunkCount: Math.ceil(size / this.chunkSize) };
  }

  /** The key to an address that takes this chunk, once. */
  expectChunk(uploadId: string, chunk: Omit<ExpectedChunk, "upload">): string {
    const key = randomUUID();
    this.expectedChunks.set(key, { ...chunk, upload: this.upload(uploadId) });
    return key;
  }

  /** False when these aren't the bytes that were announced for the address. */
  takeChunk(key: string, parts: Parts): boolean {
    const expected = this.expectedChunks.get(key);
    this.expectedChunks.delete(key);
    if (!expected || sizeOf(parts) !== expected.size) return false;
    const digest = createHash(this.hashAlgorithm);
    for (const part of parts) digest.update(part);
    if (digest.digest("hex") !== expected.hash) return false;
    expected.upload.chunks.set(expected.chunkId, parts);
    return true;
  }

  confirm(request: dto.FileUploadConfirmReq): dto.File {
    const { id, size, chunks } = this.upload(request.uploadId);
    const parts = [...chunks.keys()].sort((a, b) => a - b).flatMap((id) => chunks.get(id) ?? []);
    if (sizeOf(parts) !== size) throw new Refusal("文件不完整");
    this.uploads.delete(id);
    const { filename, mime, hashList, encryption } = request;
    return this.store(parts, {
      filename,
      mime,
      size: request.size,
      hashList,
      encryption: dto.isSet(request, "encryption") ? encryption : undefined,
    });
  }

  /** Puts a file in that nobody sent, unencrypted. */
  add(filename: string, mime: string, content: Uint8Array): dto.File {
    const hash = createHash("sha256").update(content).digest("hex");
    const hashList = [dto.make(dto.HashSchema, { hashAlgorithm: "sha256", hash })];
    return this.store([content], { filename, mime, size: BigInt(content.length), hashList });
  }

  find(uri: string): StoredFile | undefined {
    return this.files.get(uri);
  }

  private store(parts: Parts, fields: Partial<dto.File>): dto.File {
    const uri = randomUUID();
    const file = dto.change(dto.make(dto.FileSchema, { uri }), fields);
    this.files.set(uri, { file, parts });
    return file;
  }

  private upload(id: string): Upload {
    const upload = this.uploads.get(id);
    if (!upload) throw new Refusal("上传已结束");
    return upload;
  }
}

export function sizeOf(parts: Parts): number {
  return parts.reduce((size, part) => size + part.length, 0);
}

/** What lies from `start` on. */
export function partsFrom(parts: Parts, start: number): Parts {
  let offset = 0;
  return parts.flatMap((part) => {
    const skipped = Math.max(0, start - offset);
    offset += part.length;
    return skipped < part.length ? [part.subarray(skipped)] : [];
  });
}
