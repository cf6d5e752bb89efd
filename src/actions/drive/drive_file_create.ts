import { reconnected } from "~/actions/connected";
import { isServerRefusal, throwingApiClient } from "~/api";
import { serverNowMs } from "~/base/clock";
import { listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { contentOfPlace } from "./drive_nodes";

/** What never gets an answer would be asked for ever, and each time end the connection. */
const MOST_ATTEMPTS = 5;
/** The clocks of the server and this device may differ by less. */
const CLOCK_TOLERANCE_MS = 60_000;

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
  const driveNodeBase = {
    driveParentNodeId: place.folderId,
    driveNodeType: dto.DriveNodeType.DRIVE_FILE,
    file,
  };
  for (let attempt = 1; attempt <= MOST_ATTEMPTS && isWanted(); attempt++) {
    const connection = reconnected(); // the next one may stand before the call has failed
    try {
      if (attempt > 1 && (await isThere(place, file, begunAtMs))) return true;
      await throwingApiClient.driveNodeCreate({ driveNodeBase });
      return true;
    } catch (error) {
      // Browsers repeat what broke off, and a server may refuse to do the same a second time.
      if (isServerRefusal(error)) return isThere(place, file, begunAtMs).catch(() => false);
      await connection;
    }
  }
  return false;
}

/** Looks through what came into the folder since then. */
async function isThere(
  place: DrivePlace,
  { file: { uri, filename } }: dto.DriveFile,
  sinceMs: number,
): Promise<boolean> {
  for (let skip = 0n; ; ) {
    const { resultList, hasMore } = await throwingApiClient.driveNodeSearch({
      ...contentOfPlace(place, dto.DriveSortType.DRIVE_SORT_BY_CREATED_AT_DESCENDING),
      typeFilter: [dto.DriveNodeType.DRIVE_FILE],
      limit: listPageSize,
      skip,
    });
    const bases = resultList.map(({ node }) => node.driveNodeBase);
    // Copies of one picture share what is stored.
    const isSame = ({ file }: dto.DriveFile) => file.uri === uri && file.filename === filename;
    if (bases.some(({ file }) => isSame(file))) return true;
    const oldestMs = Number(bases.at(-1)?.driveNodeCreatedAt ?? 0n);
    if (!hasMore || oldestMs < sinceMs - CLOCK_TOLERANCE_MS) return false;
    skip += BigInt(resultList.length);
  }
}
