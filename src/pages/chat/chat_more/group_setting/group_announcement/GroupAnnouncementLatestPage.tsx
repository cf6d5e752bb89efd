/*
 * Shows the newest announcement of one group, or a hint with a button when there is none. One
 * selector derives from the store the id of that message and whether the member may add another.
 * The id decides which of the two is shown and whether the history can be opened, and the
 * permission decides whether the bar has an edit button.
 */
import { nav } from "~/base/nav";
import { showErrorToast } from "~/base/toast";
import { iconEdit, iconHistory } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { latestAnnouncement } from "~/store/chat_list/latest_announcement";
import { canEditGroupAnnouncement } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { AnnouncementView } from "./AnnouncementView";

/** What a group was told last, and the ways to what it was told before and to telling it something. */
export function GroupAnnouncementLatestPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_announcement_latest");
  // While the selector gives nothing, both values are undefined, and the page looks like that of a
  // group with no announcement and no right to add one.
  const { latestId, canAdd } =
    useStoreSelector((state) => latestPageVm(state, chatId), [chatId]) ?? {};
  const add = {
    label: t("add_group_announcement", "添加群公告"),
    // The bar has this action only for those who may add, but the empty hint offers it to
    // everybody, so the right is checked on the tap as well.
    onTap: () => {
      if (canAdd) nav.push("/chat/groupSetting/groupAnnouncementAdd", { chatId });
      else showErrorToast(t("common.no_permission", "无权限"));
    },
  };
  const history = {
    icon: iconHistory,
    label: t("history", "历史公告"),
    onTap: () => nav.push("/chat/groupSetting/groupAnnouncementList", { chatId }),
  };
  return (
    <PageNavBar
      title={t("common.group_announcement", "群公告")}
      background="var(--lm-color-bg-1)"
      actions={[...(latestId ? [history] : []), ...(canAdd ? [{ icon: iconEdit, ...add }] : [])]}
      safeArea
    >
      {latestId ? (
        <AnnouncementView msgId={latestId} />
      ) : (
        <EmptyHint
          text={t("tips.group_announcement.add", "请点击的「添加群公告」按钮进行添加")}
          button={add}
        />
      )}
    </PageNavBar>
  );
}

function latestPageVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  return {
    latestId: latestAnnouncement(state, chat)?.msgId,
    canAdd: canEditGroupAnnouncement(chat),
  };
}
