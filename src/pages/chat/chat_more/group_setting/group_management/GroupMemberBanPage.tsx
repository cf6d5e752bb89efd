/*
 * Shows the setting for who may write and, below it, a searchable list of the banned members. The
 * setting goes through `useGroupSettings`, while the list comes page by page from a member search
 * that asks for banned members only. Banning and unbanning both wait for their call to end and
 * then reload that list, so a row comes or goes with the new search result and is not added or
 * taken out by hand.
 */
import { useState } from "react";
import { GroupMemberSearchAction } from "~/actions/groups/group_member_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { useMemberChanges } from "~/pages/chat/chat_more/group_setting/group_member/useMemberChanges";
import { manageableRoles } from "~/pages/chat/chat_more/group_setting/manageable_roles";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { selectGroupMembers } from "~/widgets/lm_chat_selector/select_group_members";
import { banMembers, unbanMembers } from "~/widgets/member_ban/ban_members";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { TextButton } from "~/widgets/TextButton";
import { allowLabels } from "./allow_labels";
import { ChoiceCell } from "./ChoiceCell";
import { GroupMemberBanItem } from "./GroupMemberBanItem";
import styles from "./group_management.module.css";
import { useGroupSettings } from "./useGroupSettings";

/** Who may write in a group, and whom it is forbidden to for a time or for good. */
export function GroupMemberBanPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation(
    "pages.chat.chat_more.group_setting.group_settng_management_permission.group_member_ban",
  );
  const { info, lock, infoChange } = useGroupSettings(chatId);
  const [search, setSearch] = useState("");
  // The search text and the chat are both used in `load`, so both stand in the dependencies.
  // `typingPauseMs` is there because `search` changes with every key typed.
  const banned = usePagedLoader(
    {
      // `skip` comes from the loader and tells the search where the next page begins.
      load: (skip) => new GroupMemberSearchAction({ chatId, search, onlyBanned: true, skip }),
      keyOf: ({ user }) => user.userId,
      typingPauseMs: 300,
      refreshOn: useMemberChanges(),
    },
    [chatId, search],
  );
  // Opens the choice of members to ban. The roles offered are worked out when the button is
  // tapped, not when the page is drawn.
  const ban = () => {
    const options = {
      chatId,
      groupRoleList: manageableRoles(chatId),
      title: t("add_banned_member", "添加禁言成员"),
      multiple: true,
      emptyText: t("select.empty", "未找到满足搜索条件的群成员"),
    };
    void selectGroupMembers(options, async (userIds) => {
      const isDone = await banMembers(chatId, userIds);
      // This runs whether or not the ban went through, and before the result goes back to the
      // member selection, which gets it as the return value.
      banned.reload();
      return isDone;
    });
  };
  // The same call as for many, with a list of one. The reload has to wait for it, or the search
  // could still find the member among the banned.
  const unban = async (userId: string) => {
    await unbanMembers(chatId, [userId]);
    banned.reload();
  };
  return (
    <PageNavBar title={t("title", "禁言设置")}>
      <CellGroup>
        <ChoiceCell
          title={t("allow_send_msg", "谁可以发送消息")}
          labels={allowLabels()}
          value={info?.groupAllowSendMsg}
          onChosen={(groupAllowSendMsg) => infoChange({ groupAllowSendMsg })}
          {...lock}
        />
      </CellGroup>
      <section className={styles.list}>
        <h2 className={styles.title}>{t("banned_member_list.title", "禁言列表")}</h2>
        <div className={styles.search}>
          <SearchBar
            value={search}
            placeholder={t("search_banned_members,placeholder", "搜索禁言成员")}
            onChanged={setSearch}
          />
        </div>
        <div className={styles.tools}>
          <TextButton
            label={t("add_banned_member", "添加禁言成员")}
            disabled={lock.disabled}
            onTap={ban}
          />
        </div>
        <PagedList list={banned} emptyText={t("search.emptyResult", "未找到满足搜索条件的结果")}>
          {({ user, highlightText }) => (
            <GroupMemberBanItem
              chatId={chatId}
              userId={user.userId}
              highlight={highlightText}
              onUnban={() => unban(user.userId)}
            />
          )}
        </PagedList>
      </section>
    </PageNavBar>
  );
}
