/**
 * The files that the app keeps for itself. No other site and no other app sees them, and all tabs have
 * the same. Paths such as "download/a.txt" lead there from any thread.
 */

/** Missing folders are made. */
export async function openFolder(path: string): Promise<FileSystemDirectoryHandle> {
  let folder = await navigator.storage.getDirectory();
  for (const name of path.split("/")) {
    folder = await folder.getDirectoryHandle(name, { create: true });
  }
  return folder;
}

/** The file stays on the disk until someone reads it. */
export async function findFile(path: string): Promise<File | undefined> {
  const end = path.lastIndexOf("/");
  const folder = await openFolder(path.slice(0, end));
  try {
    return await (await folder.getFileHandle(path.slice(end + 1))).getFile();
  } catch (error) {
    if (error instanceof DOMException && error.name === "NotFoundError") return undefined;
    throw error;
  }
}

export async function namesIn(folder: FileSystemDirectoryHandle): Promise<string[]> {
  const names: string[] = [];
  for await (const name of folder.keys()) names.push(name);
  return names;
}
