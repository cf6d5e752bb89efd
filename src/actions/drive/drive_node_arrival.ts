import { throwingApiClient } from "~/api";
import { listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { contentOfPlace } from "./drive_nodes";

/** The clocks of the server and this device may differ by less. */
const CLOCK_TOLERANCE_MS = 60_000;

/**
 * Whether such a folder or file has come into a place since then. For when the answer to its creation got
 * lost: another try would put it there twice.
 */
export async function driveNodeHasCome(
  place: DrivePlace,
  { driveNodeType, isSame }: { driveNodeType: dto.DriveNodeType; isSame: IsSame },
  sinceMs: number,
): Promise<boolean> {
  for (let skip = 0n; ; ) {
    const { resultList, hasMore } = await throwingApiClient.driveNodeSearch({
      ...contentOfPlace(place, dto.DriveSortType.DRIVE_SORT_BY_CREATED_AT_DESCENDING),
      typeFilter: [driveNodeType],
      limit: listPageSize,
      skip,
    });
    const bases = resultList.map(({ node }) => node.driveNodeBase);
    const since = bases.filter(
      ({ driveNodeCreatedAt }) => Number(driveNodeCreatedAt) >= sinceMs - CLOCK_TOLERANCE_MS,
    );
    if (since.some(isSame)) return true;
    if (!hasMore || since.length < bases.length) return false;
    skip += BigInt(resultList.length);
  }
}

type IsSame = (base: dto.DriveNodeBase) => boolean;

/** The same for a file that is on the server already. */
export function driveFileHasCome(
  place: DrivePlace,
  { uri, filename }: dto.File,
  sinceMs: number,
): Promise<boolean> {
  // Copies of one picture share what is stored.
  const isSame = ({ file: { file } }: dto.DriveNodeBase) =>
    file.uri === uri && file.filename === filename;
  return driveNodeHasCome(place, { driveNodeType: dto.DriveNodeType.DRIVE_FILE, isSame }, sinceMs);
}
