/*
 * Searches people by words alone, with no filter. The paged loader turns the words into requests,
 * and each person found becomes a row that can be opened.
 */
import { UserSearchAction } from "~/actions/directory/user_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { PagedList } from "~/widgets/PagedList";
import { SearchUserResultRow } from "./SearchUserResultRow";
import { type SearchTabProps, useEndText } from "./search_tab";

/** All people who go by that name. */
export function SearchTabUser({ search, onOpen }: SearchTabProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_tab_user");
  // An empty string is falsy, so without words there is no load function and no request. The words
  // are all that load reads from outside, so they alone decide when it starts anew.
  const users = usePagedLoader(
    {
      load: search ? (skip) => new UserSearchAction({ search, skip }) : undefined,
      keyOf: ({ user }) => user.userId,
      typingPauseMs: 300,
    },
    [search],
  );
  return (
    <PagedList
      list={users}
      prompt={t("search.search_user", "输入关键词查找联系人")}
      emptyText={t("search.empty_user", "未找到满足搜索条件的联系人")}
      endText={useEndText()}
    >
      {(found) => <SearchUserResultRow found={found} onTap={onOpen} />}
    </PagedList>
  );
}
