import { useEffect } from "react";
import { DriveNodeAccessGetAction } from "~/actions/drive/drive_nodes";
import { showErrorToast } from "~/base/toast";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { drivePlaceChanges } from "~/store/drive/drive_place";
import { useIsPageInView } from "~/widgets/navigator/entry";

/** A folder or file with everybody who has access, and again after each change that is made here. */
export function useNodeAccess(driveNodeId: string) {
  const { t } = useTranslation("pages.home.drive.file_detail_page");
  const changes = useStoreSelector(
    (state) => drivePlaceChanges(state, { nodeId: driveNodeId }),
    [driveNodeId],
  );
  const loaded = useLoaded(
    { load: () => new DriveNodeAccessGetAction({ driveNodeId }), refreshOn: changes },
    [driveNodeId],
  );

  // What was known before stays in view, and would pass for the truth.
  const { value, failure } = loaded;
  const isOutdated = useIsPageInView() && value !== undefined && failure !== undefined;
  const reason = failure?.reason;
  useEffect(() => {
    if (isOutdated) showErrorToast(reason ?? t("access_get_error", "文件夹权限获取失败"));
  }, [isOutdated, reason, t]);
  return loaded;
}
