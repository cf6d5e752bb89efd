/** Moving folders and files, which may change who has access to them. */
import { throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import type * as dto from "~/dto";
import { driveNodeChanges } from "~/store/drive/drive_place";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";
import { leaving } from "./drive_node_changes";

/** What a move does to the access to one of the nodes. */
export interface AccessAfterMove {
  readonly node: dto.DriveNode;
  readonly changes: readonly dto.DriveNodeAccess[];
  /** All who have access then. */
  readonly final: readonly dto.DriveNodeAccess[];
}

/**
 * Moves them, and gives nothing then. When that changes who has access in a way to which the member hasn't
 * agreed, or nobody wants it any more by the time it is known, it gives what it does to each of them instead.
 */
export class DriveNodesMoveAction extends action<
  {
    nodes: readonly dto.DriveNode[];
    /** The folder to which they go; empty for the top of the member's own space. */
    driveParentNodeId: string;
    agreed?: readonly AccessAfterMove[];
    isWanted?: () => boolean;
  },
  readonly AccessAfterMove[]
>() {}

export function driveMoveReducersRegister() {
  registerReducer(DriveNodesMoveAction, async (wish) => {
    const { nodes, driveParentNodeId, agreed = [], isWanted } = wish;
    const move = {
      driveNodeIdList: nodes.map(({ driveNodeId }) => driveNodeId),
      driveParentNodeId,
    };
    const { resultList } = await throwingApiClient.driveNodeMovePrecheck(move);
    const results = new Map(resultList.map((result) => [result.driveNodeId, result]));
    const access = nodes.map((node) => {
      const result = results.get(node.driveNodeId);
      if (!result) throw new Refusal();
      return { node, changes: result.accessChangeList, final: result.accessFinalList };
    });
    const agreedChanges = new Set(agreed.flatMap(changesOf));
    if (access.flatMap(changesOf).some((change) => !agreedChanges.has(change))) return access;
    if (isWanted?.() === false) return access;

    const target = { nodeId: driveParentNodeId };
    await leaving(nodes, [target, ...nodes.flatMap(driveNodeChanges)], () =>
      throwingApiClient.driveNodeMove(move),
    );
    return [];
  });
}

const changesOf = ({ node, changes }: AccessAfterMove) =>
  changes.map(({ type, id, access }) => [node.driveNodeId, type, id, access].join());
