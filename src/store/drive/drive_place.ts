/**
 * The places whose content the drive lists. The server tells nothing of changes in the drive, so whatever
 * changes something notes where, and views that show that place load it anew.
 */
import { plainName } from "~/base/plain_name";
import type * as dto from "~/dto";
import type { VamuxContext } from "~/store/records";
import { DriveSpaceType } from "~/store/records/enums";

export interface DrivePlace {
  readonly spaceType: DriveSpaceType;
  /** Empty at the top of a space. */
  readonly folderId: string;
}

/** A folder on the way from the top of a space down to a place. */
export interface DrivePathEntry {
  readonly id: string;
  readonly name: string;
}

/** The way to a node, which is its last entry. Only for those of one's own space it is known. */
export function drivePathOf({ pathNodeList }: dto.DriveNode): readonly DrivePathEntry[] {
  const belowTop = pathNodeList.filter(({ driveNodeId }) => driveNodeId);
  return belowTop.map(({ driveNodeId, driveNodeName }) => ({
    id: driveNodeId,
    name: plainName(driveNodeName),
  }));
}

export const driveTrash: DrivePlace = { spaceType: DriveSpaceType.TRASH, folderId: "" };

/** A folder is the same place in whichever space one comes upon it. */
const drivePlaceKey = ({ spaceType, folderId }: DrivePlace) => folderId || spaceType;

/** For `refreshOn`: another number once something there has changed. */
export const drivePlaceChanges = (state: VamuxContext, place: DrivePlace) =>
  state.drive.changesByPlace.get(drivePlaceKey(place)) ?? 0;

/** What lies in a place, or what is known of a file or folder itself. */
export type DriveChange = DrivePlace | { readonly nodeId: string };

/** Notes that these are others now. */
export function drivePlacesChange(
  state: VamuxContext,
  changes: readonly DriveChange[],
): VamuxContext {
  const keys = changes.map((change) =>
    "nodeId" in change ? change.nodeId : drivePlaceKey(change),
  );
  const changesByPlace = state.drive.changesByPlace.withMutations((counts) => {
    for (const key of new Set(keys)) counts.update(key, 0, (count) => count + 1);
  });
  return state.with({ drive: state.drive.with({ changesByPlace }) });
}
