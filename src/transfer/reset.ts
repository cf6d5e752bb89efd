import { logError } from "~/base/log";
import { platform } from "~/platform";
import { downloadUrlsReset } from "./download_urls";
import { fileCacheReset } from "./file_cache";
import { fileWorkerPoolReset } from "./file_worker";
import { transferLinesReset } from "./in_turn";
import { tempDownloadsReset } from "./temp_file";

/** Ends all transfers and removes the local copies of files, when a member signs out or the app starts. */
export async function transferReset(): Promise<void> {
  transferLinesReset();
  fileWorkerPoolReset();
  tempDownloadsReset();
  downloadUrlsReset();
  fileCacheReset();
  await platform.workingFolderClear().catch((error) => {
    logError("old files stay on the device", error); // which mustn't keep anyone from signing in or out
  });
}
