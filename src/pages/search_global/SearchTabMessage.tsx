import { MsgSearchAction } from "~/actions/messages/msg_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { PagedList } from "~/widgets/PagedList";
import { SearchMessageItem } from "./SearchMessageItem";
import { type SearchTabProps, useEndText } from "./search_tab";

/** The messages of all chats. */
export function SearchTabMessage({ search, onOpen }: SearchTabProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_tab_message");
  const msgs = usePagedLoader(
    {
      load: search ? (skip) => new MsgSearchAction({ search, skip }) : undefined,
      keyOf: ({ msg }) => msg.msgId,
      typingPauseMs: 300,
      clearsAtOnce: true,
    },
    [search],
  );
  return (
    <PagedList
      list={msgs}
      prompt={t("search.search_message", "输入关键词或使用过滤器查找消息记录")}
      emptyText={t("search.empty_message", "未找到满足搜索条件的消息记录")}
      endText={useEndText()}
    >
      {(found) => <SearchMessageItem found={found} onTap={onOpen} />}
    </PagedList>
  );
}
