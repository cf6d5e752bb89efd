/*
 * Searches groups by words and by a filter of its own. The menu sets the filter, the paged loader
 * asks for the pages that match both, and each result becomes a row that reports its tap through
 * onOpen.
 */
import { useState } from "react";
import { GroupSearchAction } from "~/actions/groups/group_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { PagedList } from "~/widgets/PagedList";
import { SearchGroupItem } from "./SearchGroupItem";
import { SearchGroupMenu } from "./SearchGroupMenu";
import { type GroupSearchFilter, isFilterEmpty } from "./search_filter";
import { type SearchTabProps, useEndText } from "./search_tab";

/** Groups by their names and by who is in them. */
export function SearchTabGroup({ search, onOpen }: SearchTabProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_tab_group");
  // Starts empty and lives in this tab; the parent is not told of it.
  const [filter, setFilter] = useState<GroupSearchFilter>({});
  // A filter alone is enough to search. Without words and filter there is no load function, so
  // nothing is requested.
  const isOn = search !== "" || !isFilterEmpty(filter);
  // The words and skip come after the spread, so they win over fields of the same name in the
  // filter. Both words and filter are in the dependency list, since load reads them.
  const groups = usePagedLoader(
    {
      load: isOn ? (skip) => new GroupSearchAction({ ...filter, search, skip }) : undefined,
      keyOf: ({ chat }) => chat.chatId,
      typingPauseMs: 300,
    },
    [search, filter],
  );
  return (
    <>
      <SearchGroupMenu filter={filter} onChange={setFilter} />
      <PagedList
        list={groups}
        prompt={t("search.search_group", "输入关键词或筛选来查找群聊")}
        emptyText={t("search.empty_group", "未找到满足搜索条件的群聊")}
        endText={useEndText()}
      >
        {(found) => <SearchGroupItem found={found} onTap={onOpen} />}
      </PagedList>
    </>
  );
}
