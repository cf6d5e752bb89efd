/*
 * Lists a group's join requests page by page, each as a card that is found by its message id. The
 * loader owns the list, and its `reload` is handed to the cards, so that a decision brings in the
 * new state of the request.
 */
import { JoinRequestListAction } from "~/actions/groups/join_request";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getChat } from "~/store/entries/lookup";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { JoinGroupRequestItem } from "./JoinGroupRequestItem";

/** Who wants to join a group, for those who decide about it. */
export function JoinGroupRequestListPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.join_group_request_list_page");
  // Serves as the sign for `refreshOn`: when the group's latest request becomes another one, this
  // id changes with it.
  const latestId = useStoreSelector(
    (state) => getChat(state, chatId)?.group?.groupLatestJoinRequestId,
    [chatId],
  );
  const list = usePagedLoader(
    {
      // `begin` comes from the loader and tells the action where the wanted page starts.
      load: (begin) => new JoinRequestListAction({ chatId, begin }),
      keyOf: (msgId: string) => msgId,
      refreshOn: latestId,
    },
    [chatId],
  );
  return (
    <PageNavBar title={t("join_group_request_list", "进群申请列表")} safeArea>
      <PagedList
        list={list}
        rowHeight={180}
        emptyText={t("join_group_request_list_empty", "申请列表为空")}
      >
        {(msgId) => <JoinGroupRequestItem chatId={chatId} msgId={msgId} onDecided={list.reload} />}
      </PagedList>
    </PageNavBar>
  );
}
