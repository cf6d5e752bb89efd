import { GroupMemberSearchAction } from "~/actions/groups/group_member_search";
import { showInfoToast } from "~/base/toast";
import { iconMinus, iconPlus } from "~/common/icons";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { MemberTile } from "~/pages/chat/chat_more/member_tiles/MemberTile";
import { TileButton } from "~/pages/chat/chat_more/member_tiles/TileButton";
import { TileRow, tilesInRow } from "~/pages/chat/chat_more/member_tiles/TileRow";
import { canAddMemberAndShare, isGroupOwnerOrAdmin } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { groupMembersAdd, groupMembersRemove } from "./group_members_change";
import { useMemberChanges } from "./useMemberChanges";

/** The first members of a group in one row, and behind them the buttons that add and remove some. */
export function MemberPreviewGrid({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // The selector may give nothing, and the count then falls back to 0, which leaves a row of
  // buttons without tiles.
  const {
    canAdd,
    isManager,
    memberCount = 0,
  } = useStoreSelector((state) => memberPreviewVm(state, chatId), [chatId]) ?? {};
  const { value: members } = useLoaded(
    {
      load: () =>
        new GroupMemberSearchAction({ chatId, search: "", skip: 0n, limit: BigInt(tilesInRow) }),
      refreshOn: useMemberChanges(),
    },
    [chatId],
  );
  // The buttons stand in their places before the members are there.
  const shown = Math.min(memberCount, isManager ? tilesInRow - 2 : tilesInRow - 1);
  const add = () => {
    // The add button stands there for everybody; who may not add learns why by tapping it.
    if (canAdd) groupMembersAdd(chatId);
    else showInfoToast(t("owner_admin_only", "仅群主和群管理员可以添加群成员"));
  };
  // With 12 members a manager gets 3 tiles and two buttons, anyone else 4 tiles and one button, so
  // both fill the 5 places of tilesInRow. A manager who is alone has 1 tile and no remove button.
  return (
    <TileRow isSetting>
      {Array.from({ length: shown }, (_, place) => {
        // The list may be missing, or shorter than the count in the store, so each place is looked
        // up on its own and stays blank when it has no member.
        const userId = members?.items[place]?.user.userId;
        if (userId) return <MemberTile key={userId} chatId={chatId} userId={userId} byOwnName />;
        // biome-ignore lint/suspicious/noArrayIndexKey: a free place is nothing but its number
        return <span key={place} />;
      })}
      <TileButton icon={iconPlus} label={t("add_member", "添加群成员")} onTap={add} />
      {isManager && memberCount !== 1 && (
        <TileButton
          icon={iconMinus}
          label={t("remove_member", "移除群成员")}
          onTap={() => groupMembersRemove(chatId)}
        />
      )}
    </TileRow>
  );
}

function memberPreviewVm(state: VamuxContext, chatId: string) {
  // The count is a bigint in the store and becomes a number here, because Math.min throws on a
  // bigint.
  const chat = getChat(state, chatId);
  return {
    canAdd: canAddMemberAndShare(chat),
    isManager: isGroupOwnerOrAdmin(chat),
    memberCount: Number(chat?.group?.groupMemberCount ?? 0n),
  };
}
