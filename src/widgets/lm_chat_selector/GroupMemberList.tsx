/*
 * Loads the members of one group in pages and draws each as a `ChatSelectorRow`. The group, the
 * roles and the search text feed the requests; the row gets the user's id, the group and the texts
 * to show, while choosing is left to the selector.
 */
import { GroupMemberSearchAction } from "~/actions/groups/group_member_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { PagedList } from "~/widgets/PagedList";
import { ChatSelectorRow } from "./ChatSelectorRow";
import { useChatSelector } from "./chat_selector_controller";

interface GroupMemberListProps {
  readonly membersOf: string;
  readonly groupRoleList?: readonly dto.GroupRole[];
  readonly search: string;
}

/** The members of a group, as they are called there. */
export function GroupMemberList({ membersOf, groupRoleList, search }: GroupMemberListProps) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { emptyText } = useChatSelector().options;
  // Whatever `load` reads from the props must also stand in the dependency list below.
  const members = usePagedLoader(
    {
      load: (skip) =>
        new GroupMemberSearchAction({ chatId: membersOf, search, groupRoleList, skip }),
      keyOf: ({ user }) => user.userId,
      typingPauseMs: 300,
    },
    [membersOf, groupRoleList, search],
  );
  // `||` makes an empty `emptyText` fall back to the translated sentence too, not just a missing
  // one.
  return (
    <PagedList
      list={members}
      emptyText={emptyText || t("search.empty", "未找到满足搜索条件的群成员")}
    >
      {({ user, highlightText }) => (
        <ChatSelectorRow
          item={{ type: "USER", id: user.userId }}
          inChat={membersOf}
          highlight={highlightText}
          detail={user.userBase.userIntro.introText}
        />
      )}
    </PagedList>
  );
}
