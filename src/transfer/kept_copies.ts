import { delayMs } from "~/base/delay";
import { logError } from "~/base/log";
import { namesIn, openFolder } from "~/base/own_files";

/** Copies of what the server stores, as they came. Some aren't encrypted, such as pictures of people. */
export const keptCopiesFolder = "cache/download";
/** Copies of what has yet to go up. */
export const unsentFolder = "unsent";

/** For when a member signs out. */
export async function keptCopiesRemove({ withUnsent }: { withUnsent: boolean }): Promise<void> {
  const folders = withUnsent ? [keptCopiesFolder, unsentFolder] : [keptCopiesFolder];
  await Promise.all(folders.map(folderEmpty));
}

async function folderEmpty(path: string): Promise<void> {
  try {
    const folder = await openFolder(path);
    // A thread that has just ended holds its file a moment longer, and another tab as long as it likes.
    for (let tries = 0; tries < 10; tries++) {
      const names = await namesIn(folder);
      if (names.length === 0) return;
      await Promise.allSettled(names.map((name) => folder.removeEntry(name)));
      await delayMs(tries * 20);
    }
  } catch (error) {
    logError("copies of files stay on the device", error);
  }
}
