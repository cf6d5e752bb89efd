import { reconnected } from "~/actions/connected";
import { madeOnce } from "~/actions/made_once";
import { isServerRefusal, throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { driveUploadFind } from "./drive_node_arrival";

/** What never gets an answer would be asked for ever, and each time end the connection. */
const MOST_ATTEMPTS = 5;

/** What the uploads of this run have become. */
const created = new Set<string>();

interface CreateOptions {
  /** The same for another try after a failure. */
  readonly wish: string;
  readonly isWanted: () => boolean;
}

/**
 * Puts a file that is on the server into a folder, once, and tries again when an answer gets lost. It fails with a
 * `Refusal`, also when nobody wants it any more.
 */
export async function driveFileCreate(
  place: DrivePlace,
  file: dto.DriveFile,
  { wish, isWanted }: CreateOptions,
): Promise<void> {
  const driveNodeBase = {
    driveParentNodeId: place.folderId,
    driveNodeType: dto.DriveNodeType.DRIVE_FILE,
    file,
  };
  const make = async () => (await throwingApiClient.driveNodeCreate({ driveNodeBase })).driveNode;
  const find = (sinceMs: number) => driveUploadFind(place, file.file, sinceMs, created);
  for (let attempt = 1; attempt <= MOST_ATTEMPTS && isWanted(); attempt++) {
    const connection = reconnected(); // the next one may stand before the call has failed
    try {
      const { driveNodeId } = await madeOnce(wish, make, find);
      created.add(driveNodeId);
      return;
    } catch (error) {
      if (isServerRefusal(error)) throw error;
      await connection;
    }
  }
  throw new Refusal();
}
