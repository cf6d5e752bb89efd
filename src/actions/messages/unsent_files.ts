/** The files of messages that wait to be sent outlive the app too, as copies. */
import { delayMs } from "~/base/delay";
import { oneByOne } from "~/base/ordered";
import { singleUpload, uploadFiles } from "~/store/messages/msg_upload";
import type { UiMsgUpload } from "~/store/records";
import {
  isFileReadable,
  LostFile,
  unsentCopiesFind,
  unsentCopyMake,
  unsentCopyRemove,
} from "~/transfer";

/** Most files are up before, and need no copy. */
const SLOW_MS = 1000;

/** What stands for a file in a text. */
interface KeptFile extends Pick<File, "name" | "type" | "size"> {
  /** The name of its copy. */
  readonly copy: string;
}

export interface KeptUploads {
  /** All that the next start needs to know of them. */
  readonly text: string;
  readonly files: readonly File[];
}

const copyNames = new WeakMap<File, string>();
/** Copies that were taken up at the start. Once sent they still show in chats, until the app ends. */
const takenUp = new Set<string>();

function copyNameOf(file: File): string {
  const name = copyNames.get(file) ?? crypto.randomUUID();
  copyNames.set(file, name);
  return name;
}

export function uploadsKeep(uploads: readonly UiMsgUpload[]): KeptUploads {
  const files: File[] = [];
  const kept = uploads.map((upload) => {
    const { uploadId, uploadType, compressionImage, compressionAudio, compressionVideo } = upload;
    const { origin, large } = compressionImage ?? {};
    const { file } = compressionVideo ?? compressionAudio ?? origin ?? large ?? upload;
    return { uploadId, uploadType, file, compressionImage, compressionAudio, compressionVideo };
  });
  const text = JSON.stringify(kept, (field, value) => {
    if (field === "uploaded") return undefined;
    if (!(value instanceof File)) return value;
    files.push(value);
    const { name, type, size } = value;
    return { copy: copyNameOf(value), name, type, size } satisfies KeptFile;
  });
  return { text, files };
}

export function uploadsTakeUp(text: string, copies: ReadonlyMap<string, File>): UiMsgUpload[] {
  const files = new Map<string, File>();
  const kept: UiMsgUpload[] = JSON.parse(text, (_, value) => {
    if (!value?.copy) return value;
    const file = files.get(value.copy) ?? fileOf(value, copies);
    files.set(value.copy, file);
    return file;
  });
  return kept.flatMap(({ uploadType, file, ...prepared }) =>
    uploadType && file ? singleUpload(uploadType, file, prepared) : [],
  );
}

function fileOf(kept: KeptFile, copies: ReadonlyMap<string, File>): File {
  const { copy, name, type, size } = kept;
  const found = copies.get(copy);
  if (found?.size !== size) return new LostFile(kept); // there was no room, or no time
  const file = new File([found], name, { type });
  copyNames.set(file, copy);
  takenUp.add(copy);
  return file;
}

/**
 * The member may have changed or removed a file on the device since they chose it. Then nobody can read it any more,
 * and its copy takes its place.
 */
export async function uploadsReadable(
  uploads: readonly UiMsgUpload[],
): Promise<readonly UiMsgUpload[]> {
  const areReadable = await Promise.all(uploads.flatMap(uploadFiles).map(isFileReadable));
  if (!areReadable.includes(false)) return uploads;
  return uploadsTakeUp(uploadsKeep(uploads).text, await unsentCopiesFind());
}

/** Has copies of just those files for which messages wait. */
export class UnsentCopies {
  private wanted: ReadonlySet<string>;
  private readonly inTurn = oneByOne();

  /** `found` are copies for which nobody may wait any more. */
  constructor(found: Iterable<string>) {
    this.wanted = new Set([...found, ...takenUp]);
  }

  /** With the files of messages that were deleted, which nobody sees any more. */
  follow(files: readonly File[], deleted: readonly File[]): void {
    for (const file of deleted) takenUp.delete(copyNameOf(file));
    const before = this.wanted;
    this.wanted = new Set(files.map(copyNameOf));
    for (const file of new Set(files)) {
      const isNew = !before.has(copyNameOf(file));
      if (isNew && !(file instanceof LostFile)) void this.make(file);
    }
    for (const name of before) void this.removeUnwanted(name);
  }

  /** Makes no more of them. */
  end(): void {
    this.wanted = new Set();
  }

  private async make(file: File): Promise<void> {
    const name = copyNameOf(file);
    await delayMs(SLOW_MS);
    await this.inTurn(async () => {
      if (this.wanted.has(name)) await unsentCopyMake(file, name);
    });
    // While it was being made it couldn't be removed.
    await this.removeUnwanted(name);
  }

  private async removeUnwanted(name: string): Promise<void> {
    if (!this.wanted.has(name) && !takenUp.has(name)) await unsentCopyRemove(name);
  }
}
