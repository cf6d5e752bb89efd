/*
 * Downloads one stored file, decrypts it if the job has a key, and checks it on the way. The bytes
 * run through a chain of generators: the kept copy and then the fetched rest, the decryption, the
 * check of size and digest, and at the end the loop that writes them. While the transfer is paused
 * that loop asks for nothing more. The check can fail after the last byte, so the file gets its
 * final place only when the chain has ended.
 */
import type { Bytes } from "~/base/bytes";
import { numberedName, safeName } from "~/base/file_name";
import { findFile, openFolder } from "~/base/own_files";
import type { ContentHash, DownloadCalls, DownloadedFile, DownloadJob } from "~/transfer/messages";
import { DamagedContent, decrypted } from "./decrypted";
import { fetchObject } from "./fetch_object";
import { GrowingFile } from "./growing_file";
import { Helpers } from "./helpers";
import { ObjectCopy } from "./object_copy";
import { gathered, shortLived } from "./pieces";
import { isKnownHash } from "./running_hash";
import type { Transfer } from "./transfer";

const savedFolder = "download";

export async function workerDownload(
  job: DownloadJob,
  calls: DownloadCalls,
  transfer: Transfer,
): Promise<DownloadedFile> {
  transfer.start();
  const copy = await ObjectCopy.open(job);
  const folder = await calls.workingFolder();
  const name = crypto.randomUUID();
  const file = await GrowingFile.open(await openFolder(folder), name);
  try {
    const stored = storedObject(job, copy, calls, transfer);
    const content = job.encryption ? decrypted(stored, job.encryption) : stored;
    for await (const bytes of verified(content, job)) {
      await transfer.whenWorking();
      file.append(bytes);
      transfer.moved(bytes.length);
    }
    // The wait in the loop comes before a piece is written. This one covers a pause that begins
    // after the last.
    await transfer.whenWorking();
    await copy.keep();
    if (job.isSaved) {
      const freeName = await moveToFreeName(file, job.name);
      return await downloaded(`${savedFolder}/${freeName}`, freeName, job.mime);
    }
    await file.finish();
    return await downloaded(`${folder}/${name}`, job.name, job.mime);
  } catch (error) {
    await file.remove();
    // Another attempt begins with what the copy holds, so a damaged one would fail again in the
    // same way. The file itself goes after any failure, since each attempt writes a new one under
    // a new random name.
    if (error instanceof DamagedContent) await copy.remove();
    else if (transfer.isCancelled) await copy.giveUp();
    else copy.leave();
    throw error;
  }
}

/** The file is made here, since a page that scrolls through pictures has no time for it. */
async function downloaded(path: string, name: string, type: string): Promise<DownloadedFile> {
  const content = await findFile(path);
  if (!content) throw new Error("the finished file has gone");
  return { path, file: new File([content], name, { type }) };
}

async function* storedObject(
  job: DownloadJob,
  copy: ObjectCopy,
  calls: DownloadCalls,
  transfer: Transfer,
): AsyncGenerator<Bytes> {
  yield* copy.read();
  // The copy's size is read only after the copy has been given out, and is the position from which
  // the server is asked for the rest.
  const rest = fetchObject(job, copy.size, calls, transfer);
  for await (const bytes of shortLived(gathered(shortLived(rest)))) {
    await copy.append(bytes);
    yield bytes;
  }
}

/** Fails in the end when it wasn't the content that the server's record tells of. */
async function* verified(
  content: AsyncIterable<Bytes>,
  { size, hashList }: DownloadJob,
): AsyncGenerator<Bytes> {
  const expected = hashList.find(isComparable);
  const helpers = new Helpers(size, expected ? 1 : 0);
  try {
    const hash = expected && (await helpers.runningHash(expected.hashAlgorithm));
    let received = 0;
    for await (const bytes of content) {
      received += bytes.length;
      yield bytes;
      // The digest takes a piece only when the receiver comes back for the next, so the receiver
      // must leave the bytes unchanged.
      await hash?.update(bytes);
    }
    if (received !== size) throw new DamagedContent(`${received} bytes came instead of ${size}`);
    // Without a comparable digest both sides are undefined and only the size has been checked.
    // Capitals are accepted in the record, hence the lower case.
    if ((await hash?.digest()) !== expected?.hash.toLowerCase()) {
      throw new DamagedContent("the content doesn't match its digest");
    }
  } finally {
    // Also reached when the receiver stops early, as leaving its loop ends this generator.
    helpers.end();
  }
}

/** Other clients may write a digest in another form than ours. */
function isComparable({ hashAlgorithm, hash }: ContentHash): boolean {
  // Asks for at least 32 hex digits, which is 16 bytes. A digest in Base64 usually has other
  // characters and is passed over.
  return isKnownHash(hashAlgorithm) && /^[0-9a-f]{32,}$/i.test(hash);
}

/** Files never take each other's place, whichever tab they come from. */
function moveToFreeName(file: GrowingFile, wantedName: string): Promise<string> {
  // The lock is held until the move is done. Otherwise two downloads could find the same name free
  // before either had taken it.
  return navigator.locks.request(savedFolder, async () => {
    const folder = await openFolder(savedFolder);
    for (let number = 0; ; number++) {
      const name = numberedName(safeName(wantedName), number);
      if (await findFile(`${savedFolder}/${name}`)) continue;
      await file.moveTo(folder, name);
      return name;
    }
  });
}
