/*
 * Shows a group's latest announcement on one line in the settings and opens the page of the latest
 * ones. The row reads the store, and when the announcement it should show is gone from there, it
 * loads the announcements again.
 */
import { useEffect } from "react";
import { GroupAnnouncementsLoadAction } from "~/actions/groups/group_announcement";
import { nav } from "~/base/nav";
import { showInfoToast } from "~/base/toast";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import {
  isLatestAnnouncementGone,
  latestAnnouncement,
} from "~/store/chat_list/latest_announcement";
import { canEditGroupAnnouncement } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { perform } from "~/store/store";
import { ListCell } from "~/widgets/cell/ListCell";

/**
 * Shared by all renders, since it depends on no chat or user.
 */
const summary = new RenderOptions({ inline: true });

/** Shows what the group was told last, and leads to all of it. */
export function GroupAnnouncementCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  const { latest, canAdd, isGone } =
    useStoreSelector((state) => announcementCellVm(state, chatId), [chatId]) ?? {};
  // Runs when the flag or the chat changes, not on each render, so a failed load isn't repeated in
  // a loop. The result isn't awaited: what arrives reaches the row through the store.
  useEffect(() => {
    if (isGone) void perform(new GroupAnnouncementsLoadAction({ chatId }));
  }, [isGone, chatId]);
  const none = t("intro.empty", "暂无群公告");
  const open = () => {
    // A member who may add gets in even when there is nothing yet. Others would find an empty
    // page, so they get a toast instead.
    if (latest || canAdd) nav.push("/chat/groupSetting/groupAnnouncementLatest/", { chatId });
    else showInfoToast(none);
  };
  return (
    <ListCell
      title={t("common.group_announcement", "群公告")}
      value={latest ? <MsgRender msg={latest} options={summary} /> : none}
      onTap={open}
    />
  );
}

/**
 * Takes all three answers from the same state, so they fit together.
 */
function announcementCellVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  return {
    latest: latestAnnouncement(state, chat),
    canAdd: canEditGroupAnnouncement(chat),
    isGone: isLatestAnnouncementGone(state, chat),
  };
}
