/*
 * Searches messages by words and by the full filter menu. It starts from a filter that the parent
 * hands over and then keeps its own copy; words and filter together make up the query that the
 * paged loader fetches page by page.
 */
import { useState } from "react";
import { MsgSearchAction } from "~/actions/messages/msg_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { PagedList } from "~/widgets/PagedList";
import { SearchMessageItem } from "./SearchMessageItem";
import { SearchMessageMenu } from "./SearchMessageMenu";
import { isFilterEmpty, type SearchFilter } from "./search_filter";
import { type SearchTabProps, useEndText } from "./search_tab";

interface SearchTabMessageProps extends SearchTabProps {
  /** What was chosen before the member came here. */
  readonly firstFilter: SearchFilter;
}

/** The messages of all chats. */
export function SearchTabMessage({ search, firstFilter, onOpen }: SearchTabMessageProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_tab_message");
  // The prop counts for the first render alone. A later firstFilter does not change this state
  // while the tab stays mounted, and changes made here are not sent to the parent.
  const [filter, setFilter] = useState(firstFilter);
  // Coming here with a filter already chosen starts a search at once, even without words.
  const isOn = search !== "" || !isFilterEmpty(filter);
  // Each page repeats the whole query and differs in skip. A result is known by the id of its
  // message, since one chat can appear many times.
  const msgs = usePagedLoader(
    {
      load: isOn ? (skip) => new MsgSearchAction({ ...filter, search, skip }) : undefined,
      keyOf: ({ msg }) => msg.msgId,
      typingPauseMs: 300,
      clearsAtOnce: true,
    },
    [search, filter],
  );
  return (
    <>
      <SearchMessageMenu filter={filter} onChange={setFilter} />
      <PagedList
        list={msgs}
        prompt={t("search.search_message", "输入关键词或使用过滤器查找消息记录")}
        emptyText={t("search.empty_message", "未找到满足搜索条件的消息记录")}
        endText={useEndText()}
      >
        {(found) => <SearchMessageItem found={found} onTap={onOpen} />}
      </PagedList>
    </>
  );
}
