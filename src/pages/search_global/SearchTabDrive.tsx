/*
 * Searches the drive by words and by a filter that the tab keeps for itself. Words from the parent
 * and the filter are made into one query, the paged loader fetches it page by page, and the list
 * shows the rows. It loads again when either of the two changes, or when the store's record of
 * drive changes does.
 */
import { useState } from "react";
import { DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { PagedList } from "~/widgets/PagedList";
import { useReloadOnReturn } from "~/widgets/useReloadOnReturn";
import { SearchDriveItem } from "./SearchDriveItem";
import { SearchDriveMenu } from "./SearchDriveMenu";
import { type DriveSearchFilter, driveNodeSearchOf, isFilterEmpty } from "./search_filter";
import { type SearchTabProps, useEndText } from "./search_tab";

/** The folders and files that the member can see. */
export function SearchTabDrive({ search, onOpen }: SearchTabProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_tab_drive");
  const [filter, setFilter] = useState<DriveSearchFilter>({});
  // Either one is enough: a filter without words searches as well. With neither, load is undefined
  // and no request is made.
  const isOn = search !== "" || !isFilterEmpty(filter);
  // Derived from the words and the filter alone, which is why those two make up the loader's
  // dependency list.
  const wanted = driveNodeSearchOf(search, filter);
  // The limit goes into the query itself, while skip stands beside it in the action.
  const driveNodes = usePagedLoader(
    {
      load: isOn
        ? (skip, limit) => new DriveNodeSearchAction({ search: { ...wanted, limit }, skip })
        : undefined,
      // The id of the node is the key, as a result has its node nested inside.
      keyOf: ({ node }) => node.driveNodeId,
      typingPauseMs: 300,
      // One can go on to where something lies, and change it there.
      refreshOn: useStoreSelector((state) => state.drive.changesByPlace),
    },
    [search, filter],
  );
  useReloadOnReturn(driveNodes);
  return (
    <>
      <SearchDriveMenu filter={filter} onChange={setFilter} />
      <PagedList
        list={driveNodes}
        prompt={t("search.search_drive_file", "输入关键词查找云盘文件")}
        emptyText={t("search.empty_drive_file", "未找到满足搜索条件的云盘文件")}
        endText={useEndText()}
      >
        {(found) => <SearchDriveItem found={found} onTap={onOpen} />}
      </PagedList>
    </>
  );
}
