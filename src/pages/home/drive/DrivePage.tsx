/*
 * Lays out the entry page of the drive: a cell for each drive space and, below them, the quick
 * access panel. The store decides what shows: a member barred from the drive gets a hint in place
 * of both. A tapped cell pushes the listing page and hands it the space type.
 */
import { nav } from "~/base/nav";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { useSearchButton } from "~/pages/home/search_button";
import { DriveSpaceType } from "~/store/records/enums";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { DriveSpaceCell } from "./DriveSpaceCell";
import { useTransferButton } from "./file_progress/transfer_button";
import { QuickAccess } from "./QuickAccess";

/** The ways into the cloud drive. */
export function DrivePage() {
  const { t } = useTranslation("pages.home.drive");
  const isForbidden = useStoreSelector((state) => state.profile.disallowDrive);
  // While userSetting is undefined the panel isn't mounted, so its load doesn't start either. The
  // space cells don't wait for it.
  const isProfileKnown = useStoreSelector((state) => state.profile.userSetting !== undefined);
  // Both are hooks, so they run before the choice below, and the buttons stay in the bar even when
  // the drive is forbidden.
  const actions = [useTransferButton(), useSearchButton("drive")];
  return (
    <PageNavBar title={t("common.drive", "云盘")} backButton={null} actions={actions}>
      {isForbidden ? (
        <EmptyHint text={t("common.no_permission.drive", "您没有使用云盘的权限")} />
      ) : (
        <>
          <CellGroup>
            {Object.values(DriveSpaceType).map((spaceType) => (
              <DriveSpaceCell
                key={spaceType}
                spaceType={spaceType}
                onTap={() => nav.push("/home/drive/normal", { spaceType })}
              />
            ))}
          </CellGroup>
          {isProfileKnown && (
            <CellGroup>
              <QuickAccess />
            </CellGroup>
          )}
        </>
      )}
    </PageNavBar>
  );
}
