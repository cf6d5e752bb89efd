import type { Bytes } from "~/base/bytes";
import { digestToText } from "~/base/digest";
import { logInfo } from "~/base/log";
import { findFile, namesIn, openFolder } from "~/base/own_files";
import { keptCopiesFolder } from "~/transfer/kept_copies";
import type { DownloadJob } from "~/transfer/messages";
import { GrowingFile } from "./growing_file";
import { PIECE_SIZE, piecesOf } from "./pieces";

/** Bigger ones are fetched each time. */
const MAX_KEPT_SIZE = 500 * 1024 * 1024;

/**
 * The device's copy of what the server stores, encrypted as it came. A download goes on from what lies
 * here, even after the app was closed, and a complete copy saves the next one altogether.
 */
export class ObjectCopy {
  private constructor(
    private readonly folder: FileSystemDirectoryHandle,
    private readonly key: string,
    private readonly complete?: File,
    private growing?: GrowingFile,
  ) {}

  static async open(job: DownloadJob): Promise<ObjectCopy> {
    const [folder, key] = await Promise.all([openFolder(keptCopiesFolder), downloadCacheKey(job)]);
    await makeRoom(folder, job.storedSize + job.size);
    const complete = await findFile(`${keptCopiesFolder}/${key}`);
    if (complete?.size === job.storedSize) return new ObjectCopy(folder, key, complete);
    try {
      const growing = await GrowingFile.open(folder, `${key}.part`);
      return new ObjectCopy(folder, key, undefined, growing);
    } catch (error) {
      // Most likely another download of the same file is at it.
      logInfo(`a file comes without a copy: ${error}`);
      return new ObjectCopy(folder, key);
    }
  }

  get size(): number {
    return this.complete?.size ?? this.growing?.size ?? 0;
  }

  async *read(): AsyncGenerator<Bytes> {
    if (this.complete) yield* piecesOf(this.complete);
    const { growing, size } = this;
    for (let start = 0; growing && start < size; start += PIECE_SIZE) {
      yield growing.read(start, PIECE_SIZE);
    }
  }

  /** A copy that can't be written is given up. The download itself doesn't need it. */
  async append(bytes: Bytes): Promise<void> {
    try {
      this.growing?.append(bytes);
    } catch (error) {
      logInfo(`a copy was given up: ${error}`);
      await this.giveUp();
    }
  }

  /** For the next download of the same file. */
  async keep(): Promise<void> {
    if (this.size > MAX_KEPT_SIZE) return this.giveUp();
    await this.growing?.moveTo(this.folder, this.key);
  }

  /** For when this download is tried again. */
  leave(): void {
    this.growing?.keep();
  }

  /** Removes what this download has written. A copy that was complete before stays. */
  async giveUp(): Promise<void> {
    await this.growing?.remove();
    this.growing = undefined;
  }

  /** For a content that is wrong. */
  async remove(): Promise<void> {
    await this.giveUp();
    if (this.complete) await this.folder.removeEntry(this.key);
  }
}

/** Gives up the oldest copies when the browser grants no more for this download and its own. */
async function makeRoom(folder: FileSystemDirectoryHandle, size: number): Promise<void> {
  const { quota = 0, usage = 0 } = await navigator.storage.estimate();
  let missing = size - (quota - usage);
  if (missing <= 0) return;

  const names = await namesIn(folder);
  const copies = await Promise.all(names.map((name) => findFile(`${keptCopiesFolder}/${name}`)));
  const found = copies.filter((copy) => copy !== undefined);
  for (const { name, size } of found.sort((a, b) => a.lastModified - b.lastModified)) {
    if (missing <= 0) return;
    const removed = await folder.removeEntry(name).then(
      () => true,
      () => false, // being written right now
    );
    if (removed) missing -= size;
  }
}

/** The same file of the server, and the same content in it. */
function downloadCacheKey({ uri, size, hashList }: DownloadJob): Promise<string> {
  const hashes = hashList.map(({ hashAlgorithm, hash }) => `${hashAlgorithm}:${hash}`);
  return digestToText(new TextEncoder().encode([uri, size, ...hashes].join("|")));
}
