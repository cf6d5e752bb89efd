/*
 * Shows the owner and the administrators in a searchable list, with buttons to appoint and to
 * remove administrators. The list is a paged member search narrowed to these two roles. The
 * buttons hand over to `managersAdd` and `managersRemove`, which do not touch the list, so it
 * relies on `useMemberChanges` to learn of a change.
 */
import { useState } from "react";
import { GroupMemberSearchAction } from "~/actions/groups/group_member_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { useMemberChanges } from "~/pages/chat/chat_more/group_setting/group_member/useMemberChanges";
import { GroupMemberItem } from "~/pages/chat/GroupMemberItem";
import { isGroupOwner } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { TextButton } from "~/widgets/TextButton";
import styles from "./group_management.module.css";
import { managersAdd, managersRemove } from "./managers_change";

const { OWNER, ADMIN } = dto.GroupRole;

/** Who runs the group. The owner appoints the others. */
export function GroupSettingManagerPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_setting_manager");
  // Only turns the two buttons on or off. The list itself shows whoever opens the page.
  const isOwner = useStoreSelector((state) => isGroupOwner(getChat(state, chatId)), [chatId]);
  const [search, setSearch] = useState("");
  const managers = usePagedLoader(
    {
      // The owner is searched for too and so stands in the list, though `managersRemove` offers
      // administrators only.
      load: (skip) =>
        new GroupMemberSearchAction({ chatId, search, groupRoleList: [OWNER, ADMIN], skip }),
      // The user id identifies a row, as a member is one user within this chat.
      keyOf: ({ user }) => user.userId,
      typingPauseMs: 300,
      refreshOn: useMemberChanges(),
    },
    [chatId, search],
  );
  return (
    <PageNavBar title={t("manager", "管理员")} background="var(--lm-color-bg-1)">
      <div className={styles.search}>
        <SearchBar
          value={search}
          placeholder={t("search_managers", "搜索管理员")}
          onChanged={setSearch}
        />
      </div>
      <div className={styles.tools}>
        <TextButton
          label={t("add_manager", "添加管理员")}
          disabled={!isOwner}
          onTap={() => managersAdd(chatId)}
        />
        <TextButton
          label={t("remove_manager", "移除管理员")}
          disabled={!isOwner}
          onTap={() => managersRemove(chatId)}
        />
      </div>
      <PagedList list={managers} emptyText={t("search.empty", "未找到满足搜索条件的管理员")}>
        {({ user, highlightText }) => (
          <GroupMemberItem chatId={chatId} userId={user.userId} highlight={highlightText} />
        )}
      </PagedList>
    </PageNavBar>
  );
}
