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

/** What lies in a place, or what is known of a file or folder itself. */
export type DriveChange = DrivePlace | { readonly nodeId: string };

/** A folder is the same place in whichever space one comes upon it. */
const changeKey = (change: DriveChange) =>
  "nodeId" in change ? change.nodeId : change.folderId || change.spaceType;

/** For `refreshOn`: another number once something there has changed. */
export const drivePlaceChanges = (state: VamuxContext, place: DriveChange) =>
  state.drive.changesByPlace.get(changeKey(place)) ?? 0;

/** Notes that these are others now. */
export function drivePlacesChange(
  state: VamuxContext,
  changes: readonly DriveChange[],
): VamuxContext {
  const changesByPlace = state.drive.changesByPlace.withMutations((counts) => {
    for (const key of new Set(changes.map(changeKey))) counts.update(key, 0, (count) => count + 1);
  });
  return state.with({ drive: state.drive.with({ changesByPlace }) });
}

/** Notes that these no longer lie where they lay. */
export function driveNodesLeave(
  state: VamuxContext,
  nodes: readonly dto.DriveNode[],
): VamuxContext {
  const now = performance.now();
  const leftAtMsById = state.drive.leftAtMsById.concat(
    nodes.map(({ driveNodeId }) => [driveNodeId, now]),
  );
  return state.with({ drive: state.drive.with({ leftAtMsById }) });
}

/**
 * All that another access to a node, or another place for it, may change. Whoever has access finds it at the
 * top of a space as well when the folder around it is closed to them.
 */
export const driveNodeChanges = ({
  driveNodeId,
  driveNodeBase,
}: dto.DriveNode): readonly DriveChange[] => [
  { nodeId: driveNodeId },
  { nodeId: driveNodeBase.driveParentNodeId },
  { spaceType: DriveSpaceType.PERSONAL_SPACE, folderId: "" },
  { spaceType: DriveSpaceType.SHARE_SPACE, folderId: "" },
];
