/**
 * What a member does to folders and files. Each gets the nodes themselves, so it works from a listing, from
 * the details of the open folder and from a search alike.
 */
import { madeOnce } from "~/actions/made_once";
import { throwingApiClient } from "~/api";
import * as dto from "~/dto";
import {
  type DriveChange,
  type DrivePlace,
  driveNodesLeave,
  drivePlacesChange,
  driveTrash,
} from "~/store/drive/drive_place";
import { action } from "~/store/event_bus";
import { registerReducer, updateState } from "~/store/store";
import { driveFolderFind } from "./drive_node_arrival";

type Nodes = readonly dto.DriveNode[];

/** They can be restored from there. */
export class DriveNodesTrashAction extends action<{ nodes: Nodes; place: DrivePlace }>() {}

/** Takes them out of the trash for good. */
export class DriveNodesRemoveAction extends action<{ nodes: Nodes }>() {}

/**
 * Puts what is in the trash back where it lay. Gives those that came to the top of one's own space instead,
 * since their folder is gone or closed to the member.
 */
export class DriveNodesRestoreAction extends action<{ nodes: Nodes }, Nodes>() {}

export class DriveFolderCreateAction extends action<{
  name: string;
  place: DrivePlace;
}>() {}

export class DriveNodeRenameAction extends action<{
  node: dto.DriveNode;
  place: DrivePlace;
  name: string;
}>() {}

export function driveNodeChangesReducersRegister() {
  registerReducer(DriveNodesTrashAction, async ({ nodes, place }) => {
    const driveNodeIdList = idsOf(nodes);
    const changes = [place, driveTrash, ...itself(nodes)];
    await leaving(nodes, changes, () =>
      throwingApiClient.driveNodeMoveToTrash({ driveNodeIdList }),
    );
  });
  registerReducer(DriveNodesRemoveAction, async ({ nodes }) => {
    const driveNodeIdList = idsOf(nodes);
    await leaving(nodes, [driveTrash], () =>
      throwingApiClient.driveNodeRemove({ driveNodeIdList }),
    );
  });
  registerReducer(DriveNodesRestoreAction, async ({ nodes }) => {
    const driveNodeIdList = idsOf(nodes);
    const { resultList } = await leaving(nodes, [driveTrash], () =>
      throwingApiClient.driveNodeMoveFromTrash({ driveNodeIdList }),
    );
    return resultList
      .filter(({ foundPreviousNode }) => !foundPreviousNode)
      .flatMap((result) => nodes.find((node) => node.driveNodeId === result.driveNodeId) ?? []);
  });

  registerReducer(DriveFolderCreateAction, async ({ name, place }) => {
    const driveNodeBase = {
      driveParentNodeId: place.folderId,
      driveNodeType: dto.DriveNodeType.DRIVE_DIRECTORY,
      directory: { directoryName: name },
    };
    await changing([place], () =>
      madeOnce(
        `drive folder ${place.folderId} ${name}`,
        async () => (await throwingApiClient.driveNodeCreate({ driveNodeBase })).driveNode,
        (sinceMs) => driveFolderFind(place, name, sinceMs),
      ),
    );
  });
  registerReducer(DriveNodeRenameAction, async ({ node, place, name: newName }) => {
    const { driveNodeId } = node;
    await changing([place, ...itself([node])], () =>
      throwingApiClient.driveNodeRename({ driveNodeId, newName }),
    );
  });
}

const idsOf = (nodes: Nodes) => nodes.map(({ driveNodeId }) => driveNodeId);
const itself = (nodes: Nodes) => nodes.map(({ driveNodeId: nodeId }) => ({ nodeId }));

/**
 * Like `changing`, for a call after which the nodes no longer lie where they did. Open lists drop them at once, since
 * a long one takes a while to load anew.
 */
export function leaving<T>(
  nodes: Nodes,
  changes: readonly DriveChange[],
  call: () => Promise<T>,
): Promise<T> {
  return changing(changes, async () => {
    const answer = await call();
    updateState((state) => driveNodesLeave(state, nodes));
    return answer;
  });
}

/** Notes what a call changes also when it fails: its answer alone may have got lost. */
export async function changing<T>(
  changes: readonly DriveChange[],
  call: () => Promise<T>,
): Promise<T> {
  try {
    return await call();
  } finally {
    updateState((state) => drivePlacesChange(state, changes));
  }
}
