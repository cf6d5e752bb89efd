import { MyGroupsLoadAction } from "~/actions/groups/my_groups";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { ItemCell } from "~/widgets/item_cell/ItemCell";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { TapRow } from "~/widgets/TapRow";

/**
 * Takes no props, like the other two exported pages, so the role is fixed by which of them is
 * opened.
 */
export function CreatedGroupListPage() {
  const { t } = useTranslation("pages.home.contact");
  return (
    <GroupListPage
      myRole="isOwner"
      title={t("create_group", "创建的群聊")}
      emptyText={t("empty_create_group", "尚未创建群聊")}
    />
  );
}

export function ManagedGroupListPage() {
  const { t } = useTranslation("pages.home.contact");
  return (
    <GroupListPage
      myRole="isManager"
      title={t("manage_group", "管理的群聊")}
      emptyText={t("empty_manage_group", "尚未存在管理的群聊")}
    />
  );
}

export function JoinedGroupListPage() {
  const { t } = useTranslation("pages.home.contact");
  return (
    <GroupListPage
      myRole="isMemberOnly"
      title={t("joined_group", "加入的群聊")}
      emptyText={t("empty_joined_group", "尚未加入群聊")}
    />
  );
}

interface GroupListPageProps {
  /**
   * Taken from the action's own type, so a role that the action doesn't accept fails to compile.
   */
  readonly myRole: MyGroupsLoadAction["role"];
  readonly title: string;
  readonly emptyText: string;
}

/** My groups, by what I am in them. */
function GroupListPage({ myRole, title, emptyText }: GroupListPageProps) {
  // Each load gets a new action, and chatId is what identifies a group in the list. The role is
  // listed as a dependency because load closes over it: without that, a changed role would leave
  // the groups of the earlier one in view.
  const groups = usePagedLoader(
    { load: () => new MyGroupsLoadAction({ role: myRole }), keyOf: ({ chatId }) => chatId },
    [myRole],
  );
  return (
    <PageNavBar title={title} background="var(--lm-color-bg-1)">
      <PagedList list={groups} emptyText={emptyText}>
        {({ chatId }) => (
          <TapRow onTap={() => emit(new GoToChatAction({ chatId, moveToTop: true }))}>
            <ItemCell item={{ type: "GROUP", id: chatId }} isAlwaysCounted />
          </TapRow>
        )}
      </PagedList>
    </PageNavBar>
  );
}
