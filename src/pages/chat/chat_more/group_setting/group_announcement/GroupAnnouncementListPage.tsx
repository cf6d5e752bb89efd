/*
 * Lists a group's announcements as pages of message ids, and leaves it to each row to find what
 * belongs to its id. The id of the latest announcement is read from the store beside the list and
 * handed to the loader, which ties the loaded pages to what the store hears.
 */
import { GroupAnnouncementsLoadAction } from "~/actions/groups/group_announcement";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { latestAnnouncement } from "~/store/chat_list/latest_announcement";
import { getChat } from "~/store/entries/lookup";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { GroupAnnouncementItem } from "./GroupAnnouncementItem";

/** What a group was told so far, the newest first. */
export function GroupAnnouncementListPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // Undefined for a group without an announcement, and another value as soon as a different one
  // becomes the latest.
  const latestId = useStoreSelector(
    (state) => latestAnnouncement(state, getChat(state, chatId))?.msgId,
    [chatId],
  );
  const announcements = usePagedLoader(
    {
      load: () => new GroupAnnouncementsLoadAction({ chatId }),
      // The loaded items are the message ids themselves, so each is its own key.
      keyOf: (msgId) => msgId,
      refreshOn: latestId,
    },
    [chatId],
  );
  return (
    <PageNavBar
      title={t("group_announcement_list.title", "群公告列表")}
      background="var(--lm-color-bg-1)"
      safeArea
    >
      <PagedList list={announcements} emptyText={t("intro.empty", "暂无群公告")}>
        {(msgId) => <GroupAnnouncementItem msgId={msgId} />}
      </PagedList>
    </PageNavBar>
  );
}
