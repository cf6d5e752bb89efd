import { useCallback, useMemo, useState } from "react";
import type * as dto from "~/dto";

export interface NodeSelection {
  /** In the order in which they were selected; absent while nothing is being selected. */
  readonly nodes: readonly dto.DriveNode[] | undefined;
  readonly has: (driveNodeId: string) => boolean;
  readonly isAll: boolean;
  /** Selects a node or not any more. It begins with the first and ends with the last one. */
  readonly toggle: (node: dto.DriveNode) => void;
  /** All that are loaded, or none. */
  readonly toggleAll: () => void;
  readonly end: () => void;
}

/** Several of the nodes in a list. What leaves the list isn't selected any more. */
export function useNodeSelection(
  results: readonly dto.DriveNodeSearchResp_Result[] = [],
): NodeSelection {
  const [ids, select] = useState<ReadonlySet<string>>();
  const nodesById = useMemo(
    () => new Map(results.map(({ node }) => [node.driveNodeId, node])),
    [results],
  );
  const nodes = useMemo(
    () => ids && [...ids].flatMap((id) => nodesById.get(id) ?? []),
    [ids, nodesById],
  );
  const isAll = nodes?.length === nodesById.size;
  const toggle = useCallback(
    ({ driveNodeId }: dto.DriveNode) => {
      select((before) => {
        const next = new Set(before);
        if (!next.delete(driveNodeId)) return next.add(driveNodeId);
        return [...next].some((id) => nodesById.has(id)) ? next : undefined;
      });
    },
    [nodesById],
  );
  return {
    nodes,
    has: (driveNodeId) => ids?.has(driveNodeId) ?? false,
    isAll,
    toggle,
    toggleAll: () => select(new Set(isAll ? [] : nodesById.keys())),
    end: () => select(undefined),
  };
}
