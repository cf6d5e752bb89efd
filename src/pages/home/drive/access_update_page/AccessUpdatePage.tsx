/*
 * Lists who has access to a node and lets a row be tapped to change it. The node and its entries
 * come from one hook, and until they are there the page shows the waiting or failed state. Whether
 * a row looks fixed and what its tap does both rest on canChangeAccess, so look and behaviour
 * agree.
 */
import { useCallback, useMemo } from "react";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { AccessRow } from "~/pages/home/drive/AccessRow";
import { accessSubject } from "~/pages/home/drive/access_subject";
import { useNodeAccess } from "~/pages/home/drive/useNodeAccess";
import { AwaitedView } from "~/widgets/AwaitedView";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import { accessEntryTap, canChangeAccess } from "./access_entry_tap";

/** Everybody with access to a folder or file, and what each may do. */
export function AccessUpdatePage({ driveNodeId }: { driveNodeId: string }) {
  const { t } = useTranslation("pages.home.drive.access_update_page");
  const { value: known, failure } = useNodeAccess(driveNodeId);
  return (
    <PageNavBar title={t("manage_share_list", "管理共享列表")} background="var(--lm-color-bg-1)">
      {known ? <AccessList {...known} /> : <AwaitedView failure={failure} />}
    </PageNavBar>
  );
}

function AccessList({ driveNode, resultList }: dto.DriveNodeAccessGetResp) {
  // AccessRow renders nothing for an entry without a subject. Filtering them here keeps the count
  // right and avoids blank rows of 68 in the list.
  const entries = useMemo(
    () => resultList.map(({ access }) => access).filter(accessSubject),
    [resultList],
  );
  // The cast holds as long as the list asks for indexes below count.
  const entryAt = useCallback((index: number) => entries[index] as dto.DriveNodeAccess, [entries]);
  const keyAt = useCallback(
    (index: number) => `${entryAt(index).type} ${entryAt(index).id}`,
    [entryAt],
  );
  return (
    <VirtualList count={entries.length} keyOf={keyAt} rowHeight={68}>
      {(index) => {
        const entry = entryAt(index);
        return (
          <AccessRow
            entry={entry}
            isFixed={!canChangeAccess(driveNode, entry)}
            onTap={() => accessEntryTap(driveNode, entry)}
          />
        );
      }}
    </VirtualList>
  );
}
