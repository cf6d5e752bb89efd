import { useEffect } from "react";
import { DriveNodeAccessGetAction } from "~/actions/drive/drive_nodes";
import { showErrorToast } from "~/base/toast";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { drivePlaceChanges } from "~/store/drive/drive_place";
import { useIsPageInView } from "~/widgets/navigator/entry";
import { useReloadOnReturn } from "~/widgets/useReloadOnReturn";

/** A folder or file with everybody who has access, kept fresh. */
export function useNodeAccess(driveNodeId: string) {
  const changes = useStoreSelector(
    (state) => drivePlaceChanges(state, { nodeId: driveNodeId }),
    [driveNodeId],
  );
  const loaded = useLoaded(
    { load: () => new DriveNodeAccessGetAction({ driveNodeId }), refreshOn: changes },
    [driveNodeId],
  );
  useReloadOnReturn(loaded);

  // What was known before stays in view, and would pass for the truth. When the load only got lost it
  // repeats itself, and what the member wanted to change has told them already that it failed.
  const reason = loaded.value && loaded.failure?.reason;
  const refusal = useIsPageInView() ? reason : undefined;
  useEffect(() => {
    if (refusal) showErrorToast(refusal);
  }, [refusal]);
  return loaded;
}
