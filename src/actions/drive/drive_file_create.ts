import { reconnected } from "~/actions/connected";
import { isServerRefusal, throwingApiClient } from "~/api";
import { serverNowMs } from "~/base/clock";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { driveFileHasCome } from "./drive_node_arrival";

/** What never gets an answer would be asked for ever, and each time end the connection. */
const MOST_ATTEMPTS = 5;

/**
 * Puts a file that is on the server into a folder, once. When an answer gets lost it looks there before
 * it tries again. False when the server refuses, or when nobody wants it any more.
 */
export async function driveFileCreate(
  place: DrivePlace,
  file: dto.DriveFile,
  isWanted: () => boolean,
): Promise<boolean> {
  const begunAtMs = serverNowMs();
  const isThere = () => driveFileHasCome(place, file.file, begunAtMs);
  const driveNodeBase = {
    driveParentNodeId: place.folderId,
    driveNodeType: dto.DriveNodeType.DRIVE_FILE,
    file,
  };
  for (let attempt = 1; attempt <= MOST_ATTEMPTS && isWanted(); attempt++) {
    const connection = reconnected(); // the next one may stand before the call has failed
    try {
      if (attempt > 1 && (await isThere())) return true;
      await throwingApiClient.driveNodeCreate({ driveNodeBase });
      return true;
    } catch (error) {
      // Browsers repeat what broke off, and a server may refuse to do the same a second time.
      if (isServerRefusal(error)) return isThere().catch(() => false);
      await connection;
    }
  }
  return false;
}
