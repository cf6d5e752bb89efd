/**
 * Copies of files that have yet to go up. A page loses what was chosen for it when it ends, and these are
 * there at the next start.
 */
import { logInfo } from "~/base/log";
import { namesIn, openFolder } from "~/base/own_files";
import { fileWorkerGet } from "./file_worker";
import { unsentFolder } from "./kept_copies";

/** What is left of a file whose copy isn't there: how it was called, and its size. It can't go up. */
export class LostFile extends File {
  override readonly size: number;

  constructor({ name, type, size }: Pick<File, "name" | "type" | "size">) {
    super([], name, { type });
    this.size = size;
  }
}

/** Without room for it there is none. */
export async function unsentCopyMake(file: File, name: string): Promise<void> {
  try {
    await fileWorkerGet().keepCopy({ file, folder: unsentFolder, name });
  } catch (error) {
    logInfo(`a file that has yet to go up isn't copied: ${error}`);
  }
}

/** By their names. They stay on the disk until someone reads them. */
export async function unsentCopiesFind(): Promise<Map<string, File>> {
  const copies = new Map<string, File>();
  try {
    const folder = await openFolder(unsentFolder);
    for (const name of await namesIn(folder)) {
      copies.set(name, await (await folder.getFileHandle(name)).getFile());
    }
  } catch (error) {
    logInfo(`copies of files are out of reach: ${error}`);
  }
  return copies;
}

export async function unsentCopyRemove(name: string): Promise<void> {
  try {
    await (await openFolder(unsentFolder)).removeEntry(name);
  } catch (error) {
    logInfo(`there is no copy to remove: ${error}`); // or it is just being made
  }
}
