import { useTranslation } from "~/common/useTranslation";
import { AccessRow } from "~/pages/home/drive/AccessRow";
import { useNodeAccess } from "~/pages/home/drive/useNodeAccess";
import { AwaitedView } from "~/widgets/AwaitedView";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { accessEntryTap, canChangeAccess } from "./access_entry_tap";

/** Everybody with access to a folder or file, and what each may do. */
export function AccessUpdatePage({ driveNodeId }: { driveNodeId: string }) {
  const { t } = useTranslation("pages.home.drive.access_update_page");
  const { value: known, failure } = useNodeAccess(driveNodeId);
  return (
    <PageNavBar title={t("manage_share_list", "管理共享列表")} background="var(--lm-color-bg-1)">
      {known ? (
        known.resultList.map(({ access: entry }) => (
          <AccessRow
            key={`${entry.type} ${entry.id}`}
            entry={entry}
            isFixed={!canChangeAccess(known.driveNode, entry)}
            onTap={() => accessEntryTap(known.driveNode, entry)}
          />
        ))
      ) : (
        <AwaitedView failure={failure} />
      )}
    </PageNavBar>
  );
}
