import { namesIn, openFolder } from "~/base/own_files";
import type { KeepJob } from "~/transfer/messages";
import { GrowingFile } from "./growing_file";
import { piecesOf } from "./pieces";

/** Stays free for whatever else the app writes, such as the chunks of this very file on their way up. */
const RESERVE = 64 * 1024 * 1024;

export async function keepCopy({ file, folder, name }: KeepJob): Promise<void> {
  const { quota = 0, usage = 0 } = await navigator.storage.estimate();
  if (quota - usage < file.size + RESERVE) {
    throw new DOMException("the device has no room", "QuotaExceededError");
  }
  const place = await openFolder(folder);
  if ((await namesIn(place)).includes(name)) await place.removeEntry(name); // it may be a part only
  const copy = await GrowingFile.open(place, name);
  try {
    for await (const bytes of piecesOf(file)) copy.append(bytes);
    copy.keep();
  } catch (error) {
    await copy.remove();
    throw error;
  }
}
