import { createHash, createHmac, randomBytes, randomUUID, timingSafeEqual } from "node:crypto";
import { createReadStream, mkdtempSync, readdirSync, rmSync } from "node:fs";
import { open } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { Readable } from "node:stream";
import * as dto from "~/dto";
import { pickFields } from "../pick_fields";
import { Refusal } from "../refusal";

interface Upload {
  readonly id: string;
  readonly size: number;
  readonly path: string;
  /** The ids of the chunks that are complete; they count from 1. */
  readonly chunks: Set<number>;
}

/** What one address takes, once. */
interface ExpectedChunk {
  readonly upload: Upload;
  readonly chunkId: number;
  readonly size: number;
  readonly hash: string;
  readonly expiresAt: number;
}

interface StoredFile {
  readonly file: dto.File;
  /** Of what is stored, which is longer than the file when it is encrypted. */
  readonly size: number;
  readonly content: Uint8Array | { readonly path: string };
}

/**
 * The members' files. Of an encrypted one this holds what the member sent, and the key to it. Uploads
 * lie in a temporary folder, so that 2 GB are stored as easily as 2 KB.
 */
export class FileStore {
  /** How new uploads are cut and digested. */
  chunkSize = 4 * 1024 * 1024;
  hashAlgorithm = "sha1";
  /** How long an address for a chunk or a download is good. */
  addressLifetimeMs = 60 * 60 * 1000;

  private folder?: string;
  private readonly uploads = new Map<string, Upload>();
  private readonly expectedChunks = new Map<string, ExpectedChunk>();
  private readonly files = new Map<string, StoredFile>();
  private readonly addressSecret = randomBytes(32);

  async prepare(size: number) {
    this.folder ??= newFolder();
    const id = randomUUID();
    const upload: Upload = { id, size, path: join(this.folder, id), chunks: new Set() };
    await (await open(upload.path, "w")).close();
    this.uploads.set(id, upload);
    return { uploadId: id, chunkCount: this.chunkCount(size) };
  }

  /** The key to an address for this chunk. */
  expectChunk(uploadId: string, chunk: Pick<ExpectedChunk, "chunkId" | "size" | "hash">) {
    const upload = this.upload(uploadId);
    const offset = (chunk.chunkId - 1) * this.chunkSize;
    if (offset < 0 || chunk.size !== Math.min(this.chunkSize, upload.size - offset)) {
      throw new Refusal("分片大小不正确");
    }
    const key = randomUUID();
    const expiresAt = Date.now() + this.addressLifetimeMs;
    this.expectedChunks.set(key, { ...chunk, upload, expiresAt });
    return { key, expiresAt: BigInt(expiresAt) };
  }

  /** False when the address is no longer good, or the bytes aren't those that were announced for it. */
  async takeChunk(key: string, body: AsyncIterable<Uint8Array>): Promise<boolean> {
    const expected = this.expectedChunks.get(key);
    this.expectedChunks.delete(key);
    if (!expected || expected.expiresAt < Date.now()) return false;

    const { upload, chunkId, size, hash } = expected;
    upload.chunks.delete(chunkId);
    const digest = createHash(this.hashAlgorithm);
    const target = await open(upload.path, "r+");
    try {
      let received = 0;
      for await (const part of body) {
        const position = (chunkId - 1) * this.chunkSize + received;
        received += part.length;
        // Read to the end all the same: else the connection is of no more use.
        if (received > size) continue;
        digest.update(part);
        await target.write(part, 0, part.length, position);
      }
      if (received !== size || digest.digest("hex") !== hash) return false;
    } finally {
      await target.close();
    }
    upload.chunks.add(chunkId);
    return true;
  }

  confirm(request: dto.FileUploadConfirmReq): dto.File {
    const { id, size, path, chunks } = this.upload(request.uploadId);
    if (chunks.size !== this.chunkCount(size)) throw new Refusal("文件不完整");
    this.uploads.delete(id);
    const fields = pickFields(request, "filename", "mime", "size", "hashList", "encryption");
    return this.store({ path }, size, fields);
  }

  /** Puts a file in that nobody sent, unencrypted. */
  add(filename: string, mime: string, content: Uint8Array): dto.File {
    const hash = createHash("sha256").update(content).digest("hex");
    const hashList = [dto.make(dto.HashSchema, { hashAlgorithm: "sha256", hash })];
    const size = BigInt(content.length);
    return this.store(content, content.length, { filename, mime, size, hashList });
  }

  find(uri: string): StoredFile | undefined {
    return this.files.get(uri);
  }

  /** A file of the same size that has one of the digests. */
  findByHash(size: bigint, hashes: readonly dto.Hash[]): dto.File | undefined {
    const isKnown = (known: dto.Hash) =>
      hashes.some(
        ({ hashAlgorithm, hash }) => hashAlgorithm === known.hashAlgorithm && hash === known.hash,
      );
    for (const { file } of this.files.values()) {
      if (file.size === size && file.hashList.some(isKnown)) return file;
    }
    return undefined;
  }

  /** The part of an address that lets its holder fetch the file for a while. */
  pass(uri: string, expiresAt = Date.now() + this.addressLifetimeMs) {
    const proof = createHmac("sha256", this.addressSecret).update(`${uri} ${expiresAt}`);
    return { query: `until=${expiresAt}&proof=${proof.digest("hex")}`, expiresAt };
  }

  isPassGood(uri: string, query: string): boolean {
    const expiresAt = Number(new URLSearchParams(query).get("until"));
    const expected = Buffer.from(this.pass(uri, expiresAt).query);
    const given = Buffer.from(query);
    const isGenuine = given.length === expected.length && timingSafeEqual(given, expected);
    return isGenuine && expiresAt >= Date.now();
  }

  dispose(): void {
    if (this.folder) rmSync(this.folder, { recursive: true, force: true });
  }

  private store(content: StoredFile["content"], size: number, fields: Partial<dto.File>): dto.File {
    const uri = randomUUID();
    const file = dto.change(dto.make(dto.FileSchema, { uri }), fields);
    this.files.set(uri, { file, size, content });
    return file;
  }

  private upload(id: string): Upload {
    const upload = this.uploads.get(id);
    if (!upload) throw new Refusal("上传已结束");
    return upload;
  }

  private chunkCount(size: number): number {
    return Math.ceil(size / this.chunkSize);
  }
}

const folderPrefix = "local-server-";

/** A temporary folder. Those of servers that ended without tidying up go first. */
function newFolder(): string {
  for (const name of readdirSync(tmpdir())) {
    const [, pid] = name.startsWith(folderPrefix) ? name.split(folderPrefix, 2) : [];
    if (pid && !isRunning(Number.parseInt(pid, 10))) {
      rmSync(join(tmpdir(), name), { recursive: true, force: true });
    }
  }
  return mkdtempSync(join(tmpdir(), `${folderPrefix}${process.pid}-`));
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch (error) {
    // Not ours to signal, but there.
    return (error as NodeJS.ErrnoException).code === "EPERM";
  }
}

/** What is stored, from one byte to another; the last is included. */
export function readFile({ content }: StoredFile, start: number, end: number): Readable {
  return "path" in content
    ? createReadStream(content.path, { start, end })
    : Readable.from([content.subarray(start, end + 1)]);
}
