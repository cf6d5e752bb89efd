/**
 * What a member does to folders and files. Each gets the nodes themselves, so it works from a listing, from
 * the details of the open folder and from a search alike.
 */
import { throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import { type DrivePlace, drivePlacesChange, driveTrash } from "~/store/drive/drive_place";
import { action } from "~/store/event_bus";
import { registerReducer, updateState } from "~/store/store";

interface OfNodes {
  readonly nodes: readonly dto.DriveNode[];
  /** Where they lie. */
  readonly place: DrivePlace;
}

/** They can be restored from there. */
export class DriveNodesTrashAction extends action<OfNodes>() {}

export function driveNodeChangesReducersRegister() {
  registerReducer(DriveNodesTrashAction, async ({ nodes, place }) => {
    const driveNodeIdList = nodes.map(({ driveNodeId }) => driveNodeId);
    await throwingApiClient.driveNodeMoveToTrash({ driveNodeIdList });
    updateState((state) => drivePlacesChange(state, [place, driveTrash]));
  });
}
