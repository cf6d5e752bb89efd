import { delayMs } from "~/base/delay";
import { safeName } from "~/base/file_name";
import { logInfo } from "~/base/log";
import { namesIn, openFolder } from "~/base/own_files";
import type { Platform } from "~/platform/platform";

/** Long enough for the browser to begin reading. */
const HANDOVER_MS = 60_000;

/** Of more than ten within a second browsers drop the others, and nobody hears of it. */
const HANDOVER_GAP_MS = 120;
let handoverDue = Promise.resolve();

const parent = "runs";

/** The folder of this tab. A lock of the same name tells other tabs that somebody is there. */
let working: { readonly folder: Promise<string>; readonly leave: () => void } | undefined;

export const browserFiles: Pick<
  Platform,
  "workingFolder" | "workingFolderClear" | "saveFile" | "chooseFiles"
> = {
  workingFolder() {
    working ??= settle();
    return working.folder;
  },

  async workingFolderClear() {
    working?.leave();
    working = undefined;
    const runs = await openFolder(parent);
    await Promise.all((await namesIn(runs)).map((name) => removeIfLeft(runs, name)));
  },

  async saveFile(file, name) {
    const due = handoverDue;
    handoverDue = due.then(() => delayMs(HANDOVER_GAP_MS));
    await due;
    const link = document.createElement("a");
    link.href = URL.createObjectURL(file);
    link.download = safeName(name);
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), HANDOVER_MS);
    return true;
  },

  chooseFiles(types = []) {
    const input = document.createElement("input");
    input.type = "file";
    input.multiple = true;
    input.accept = types.join();
    input.hidden = true;
    document.body.append(input); // the browser may forget one that stands nowhere
    return new Promise((resolve) => {
      const end = () => {
        input.remove();
        resolve([...(input.files ?? [])]);
      };
      input.addEventListener("change", end);
      input.addEventListener("cancel", end);
      input.click();
    });
  },
};

function settle(): NonNullable<typeof working> {
  const folder = `${parent}/${crypto.randomUUID()}`;
  let leave = () => {};
  const left = new Promise<void>((resolve) => {
    leave = resolve;
  });
  const settled = new Promise<string>((resolve, fail) => {
    const stay = () => {
      resolve(folder);
      return left; // or until the tab is closed
    };
    navigator.locks.request(folder, stay).catch(fail);
  });
  return { folder: settled, leave };
}

function removeIfLeft(runs: FileSystemDirectoryHandle, name: string): Promise<void> {
  return navigator.locks.request(`${parent}/${name}`, { ifAvailable: true }, async (lock) => {
    try {
      if (lock) await runs.removeEntry(name, { recursive: true });
    } catch (error) {
      // A thread that has just ended may hold a file a moment longer; the next start gets it.
      logInfo(`an old working folder stays for now: ${error}`);
    }
  });
}
