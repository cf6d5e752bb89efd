import { reconnected } from "~/actions/connected";
import { isServerRefusal, throwingApiClient } from "~/api";
import { serverNowMs } from "~/base/clock";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { driveUploadFind } from "./drive_node_arrival";

/** What never gets an answer would be asked for ever, and each time end the connection. */
const MOST_ATTEMPTS = 5;

/** What the uploads of this run have become. */
const created = new Set<string>();

interface CreateOptions {
  /** When it was tried before, and failed. */
  readonly triedAtMs: number | undefined;
  readonly isWanted: () => boolean;
}

/**
 * Puts a file that is on the server into a folder, once. When an answer gets lost it looks for it before
 * it tries again. It fails with a `Refusal`, also when nobody wants it any more.
 */
export async function driveFileCreate(
  place: DrivePlace,
  file: dto.DriveFile,
  { triedAtMs, isWanted }: CreateOptions,
): Promise<void> {
  const begunAtMs = triedAtMs ?? serverNowMs();
  const isThere = async () => {
    const node = await driveUploadFind(place, file.file, begunAtMs, created);
    if (node) created.add(node.driveNodeId);
    return node !== undefined;
  };
  const driveNodeBase = {
    driveParentNodeId: place.folderId,
    driveNodeType: dto.DriveNodeType.DRIVE_FILE,
    file,
  };
  let mayBeThere = triedAtMs !== undefined;
  for (let attempt = 1; attempt <= MOST_ATTEMPTS && isWanted(); attempt++) {
    const connection = reconnected(); // the next one may stand before the call has failed
    try {
      if (mayBeThere && (await isThere())) return;
      mayBeThere = true;
      const { driveNode } = await throwingApiClient.driveNodeCreate({ driveNodeBase });
      created.add(driveNode.driveNodeId);
      return;
    } catch (error) {
      if (isServerRefusal(error)) {
        // Browsers repeat what broke off, and a server may refuse to do the same a second time.
        if (await isThere().catch(() => false)) return;
        throw error;
      }
      await connection;
    }
  }
  throw new Refusal();
}
