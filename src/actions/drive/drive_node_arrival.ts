/** Finds what has come into the drive, for `madeOnce`. */
import { throwingApiClient } from "~/api";
import { listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { contentOfPlace, type DriveNodeSearch } from "./drive_nodes";

const { DRIVE_DIRECTORY, DRIVE_FILE } = dto.DriveNodeType;

/** The folder of this name that has been made there since then. */
export function driveFolderFind(place: DrivePlace, name: string, sinceMs: number) {
  const search = { ...contentOfPlace(place), typeFilter: [DRIVE_DIRECTORY] };
  return arrivalFind(search, sinceMs, (base) => base.directory.directoryName === name);
}

/** The same for a file that is on the server already. */
export function driveFileFind(place: DrivePlace, file: dto.File, sinceMs: number) {
  const search = { ...contentOfPlace(place), typeFilter: [DRIVE_FILE] };
  return arrivalFind(search, sinceMs, (base) => holds(base, file));
}

/**
 * What a file from this device has become there since then, or elsewhere if others have moved it meanwhile. `taken`
 * are what further uploads have become: copies of one picture share what is stored.
 */
export async function driveUploadFind(
  place: DrivePlace,
  file: dto.File,
  sinceMs: number,
  taken: ReadonlySet<string>,
) {
  const isMeant = (base: dto.DriveNodeBase, id: string) => holds(base, file) && !taken.has(id);
  const typeFilter = [DRIVE_FILE];
  return (
    (await arrivalFind({ ...contentOfPlace(place), typeFilter }, sinceMs, isMeant)) ??
    (await arrivalFind({ search: file.filename, typeFilter }, sinceMs, isMeant))
  );
}

const holds = ({ file: { file } }: dto.DriveNodeBase, { uri, filename }: dto.File) =>
  file.uri === uri && file.filename === filename;

async function arrivalFind(
  search: DriveNodeSearch,
  sinceMs: number,
  isMeant: (base: dto.DriveNodeBase, driveNodeId: string) => boolean,
): Promise<dto.DriveNode | undefined> {
  for (let skip = 0n; ; ) {
    const { resultList, hasMore } = await throwingApiClient.driveNodeSearch({
      ...search,
      sortType: dto.DriveSortType.DRIVE_SORT_BY_CREATED_AT_DESCENDING,
      limit: listPageSize,
      skip,
    });
    const since = resultList
      .map(({ node }) => node)
      .filter(({ driveNodeBase }) => Number(driveNodeBase.driveNodeCreatedAt) >= sinceMs);
    const found = since.find((node) => isMeant(node.driveNodeBase, node.driveNodeId));
    if (found || !hasMore || since.length < resultList.length) return found;
    skip += BigInt(resultList.length);
  }
}
