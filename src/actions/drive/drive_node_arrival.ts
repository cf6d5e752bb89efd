/**
 * Whether something has come into the drive. For when the answer to its creation got lost: another try would put it
 * there twice.
 */
import { throwingApiClient } from "~/api";
import { listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { contentOfPlace, type DriveNodeSearch } from "./drive_nodes";

const { DRIVE_DIRECTORY, DRIVE_FILE } = dto.DriveNodeType;

/** The clocks of the server and this device may differ by less. */
const CLOCK_TOLERANCE_MS = 60_000;

/** Whether a folder of this name has been made there since then. */
export async function driveFolderHasCome(
  place: DrivePlace,
  name: string,
  sinceMs: number,
): Promise<boolean> {
  const search = { ...contentOfPlace(place), typeFilter: [DRIVE_DIRECTORY] };
  const isMeant = ({ driveNodeBase }: dto.DriveNode) =>
    driveNodeBase.directory.directoryName === name;
  return (await arrivalFind(search, isMeant, sinceMs)) !== undefined;
}

/** The same for a file that is on the server already. */
export async function driveFileHasCome(
  place: DrivePlace,
  file: dto.File,
  sinceMs: number,
): Promise<boolean> {
  return (await arrivalFind(filesIn(place), holds(file), sinceMs)) !== undefined;
}

/**
 * What a file from this device has become there since then, or elsewhere if others have moved it meanwhile. `others`
 * are what further uploads have become: copies of one picture share what is stored.
 */
export async function driveUploadFind(
  place: DrivePlace,
  file: dto.File,
  sinceMs: number,
  others: ReadonlySet<string>,
): Promise<dto.DriveNode | undefined> {
  const isMeant = (node: dto.DriveNode) => holds(file)(node) && !others.has(node.driveNodeId);
  const anywhere = { search: file.filename, typeFilter: [DRIVE_FILE] };
  return (
    (await arrivalFind(filesIn(place), isMeant, sinceMs)) ??
    (await arrivalFind(anywhere, isMeant, sinceMs))
  );
}

const filesIn = (place: DrivePlace) => ({ ...contentOfPlace(place), typeFilter: [DRIVE_FILE] });

const holds =
  ({ uri, filename }: dto.File) =>
  ({ driveNodeBase }: dto.DriveNode) => {
    const { file } = driveNodeBase.file;
    return file.uri === uri && file.filename === filename;
  };

async function arrivalFind(
  search: DriveNodeSearch,
  isMeant: (node: dto.DriveNode) => boolean,
  sinceMs: number,
): Promise<dto.DriveNode | undefined> {
  const isSince = ({ driveNodeBase }: dto.DriveNode) =>
    Number(driveNodeBase.driveNodeCreatedAt) >= sinceMs - CLOCK_TOLERANCE_MS;
  for (let skip = 0n; ; ) {
    const { resultList, hasMore } = await throwingApiClient.driveNodeSearch({
      ...search,
      sortType: dto.DriveSortType.DRIVE_SORT_BY_CREATED_AT_DESCENDING,
      limit: listPageSize,
      skip,
    });
    const since = resultList.map(({ node }) => node).filter(isSince);
    const found = since.find(isMeant);
    if (found || !hasMore || since.length < resultList.length) return found;
    skip += BigInt(resultList.length);
  }
}
