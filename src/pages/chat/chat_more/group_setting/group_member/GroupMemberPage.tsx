/*
 * Shows the members of a group in one of two looks, as detailed rows or as rows of pictures. Both
 * draw from the same paged search, which depends on the chat, the search text and the department
 * filter. For pictures, the members found are cut into rows by `rowsOf`, and the list then treats
 * a whole row as one item. The look is kept in the store, while search text and filter live in the
 * page and are gone when it closes.
 */
import { useMemo, useState } from "react";
import { GroupMemberSearchAction } from "~/actions/groups/group_member_search";
import { GroupMemberSimpleModeToggleAction } from "~/actions/groups/member_list";
import { iconMore } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { MemberTile } from "~/pages/chat/chat_more/member_tiles/MemberTile";
import { TileRow, tilesInRow } from "~/pages/chat/chat_more/member_tiles/TileRow";
import { GroupMemberItem } from "~/pages/chat/GroupMemberItem";
import { canAddMemberAndShare, isGroupOwnerOrAdmin } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { CheckLine } from "~/widgets/field/CheckLine";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { TextButton } from "~/widgets/TextButton";
import styles from "./GroupMemberPage.module.css";
import { groupMembersAdd, groupMembersRemove } from "./group_members_change";
import { useMemberChanges } from "./useMemberChanges";

type Found = dto.ChatUserSearchResp_Result;

/** Pictures alone fill a screen with several times as many members. */
const PICTURES_LIMIT = 200n;

/**
 * Stands outside the component, so it is the same function on every render and can also build the
 * keys of rows.
 */
const keyOf = ({ user }: Found) => user.userId;
/**
 * Joins the ids of a row, as in "a,b,c". A last row that was not full gets a new key once more
 * members fill it.
 */
const rowKeyOf = (row: readonly Found[]) => row.map(keyOf).join();

/** Everybody in a group, to find, to add to and to remove. */
export function GroupMemberPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_member");
  const [search, setSearch] = useState("");
  const [onlyExternalDepartment, setOnlyExternal] = useState(false);
  // Without a view from the store all three are undefined: both buttons are off and the detailed
  // list shows.
  const { canAdd, canRemove, showsPictures } =
    useStoreSelector((state) => memberPageVm(state, chatId), [chatId]) ?? {};
  // Undefined leaves the size of a page to the search action.
  const limit = showsPictures ? PICTURES_LIMIT : undefined;
  const members = usePagedLoader(
    {
      load: (skip) =>
        new GroupMemberSearchAction({ chatId, search, onlyExternalDepartment, skip, limit }),
      keyOf,
      typingPauseMs: 300,
      refreshOn: useMemberChanges(),
    },
    [chatId, search, onlyExternalDepartment],
  );
  const { items } = members;
  // Missing items stay missing instead of becoming an empty list, so the two cases remain apart
  // for `PagedList`. The memo keeps the rows from being cut anew on each render, such as while
  // typing.
  const rows = useMemo(() => items && rowsOf(items), [items]);

  // The label names the look that a tap leads to, not the present one. The action carries no chat
  // id, and the flag it is read from belongs to the sidebar, so the look holds for all groups.
  const switchLook = () =>
    showActionSheet([
      {
        label: showsPictures
          ? t("switch_to_list", "切换到详细列表")
          : t("switch_to_avatar", "切换到头像列表"),
        onTap: () => emit(new GroupMemberSimpleModeToggleAction()),
      },
    ]);
  const emptyText = t("search.empty", "未找到满足搜索条件的群成员");
  return (
    <PageNavBar
      title={t("group_member", "群成员")}
      background="var(--lm-color-bg-1)"
      actions={[{ icon: iconMore, label: t("common.more", "更多"), onTap: switchLook }]}
    >
      <div className={styles.search}>
        <SearchBar
          value={search}
          placeholder={t("search_members", "搜索成员")}
          onChanged={setSearch}
        />
      </div>
      <div className={styles.tools}>
        <CheckLine
          checked={onlyExternalDepartment}
          onChange={({ target }) => setOnlyExternal(target.checked)}
        >
          {t("only_external", "只显示非本部门成员")}
        </CheckLine>
        <div>
          <TextButton
            label={t("common.add", "添加")}
            disabled={!canAdd}
            onTap={() => groupMembersAdd(chatId)}
          />
          <TextButton
            label={t("common.remove", "移除")}
            disabled={!canRemove}
            onTap={() => groupMembersRemove(chatId)}
          />
        </div>
      </div>
      {showsPictures ? (
        <PagedList list={{ ...members, items: rows, keyOf: rowKeyOf }} emptyText={emptyText}>
          {(row) => (
            <TileRow>
              {row.map(({ user }) => (
                <MemberTile key={user.userId} chatId={chatId} userId={user.userId} />
              ))}
            </TileRow>
          )}
        </PagedList>
      ) : (
        <PagedList list={members} emptyText={emptyText}>
          {({ user, highlightText }) => (
            <GroupMemberItem chatId={chatId} userId={user.userId} highlight={highlightText} />
          )}
        </PagedList>
      )}
    </PageNavBar>
  );
}

/** As many as stand side by side. */
function rowsOf(members: readonly Found[]): (readonly Found[])[] {
  // Rounds up so that the last members get a row of their own. If five fit in a row, 12 members
  // make 3 rows of 5, 5 and 2, and no members make no rows.
  const count = Math.ceil(members.length / tilesInRow);
  // `slice` stops at the end of the array, so the last row may be shorter and holds no gaps.
  return Array.from({ length: count }, (_, row) =>
    members.slice(row * tilesInRow, (row + 1) * tilesInRow),
  );
}

/**
 * Adding and removing are separate rights: adding has its own check, while removing is for the
 * owner and administrators.
 */
function memberPageVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  return {
    canAdd: canAddMemberAndShare(chat),
    canRemove: isGroupOwnerOrAdmin(chat),
    showsPictures: state.uiMessagePage.sidebar.groupMemberSimpleMode,
  };
}
