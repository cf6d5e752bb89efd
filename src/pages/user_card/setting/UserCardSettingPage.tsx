/*
 * Lists what can be done from someone's card: banning them in the chat that led here, noting
 * things about them, sharing the card and starring them. Two permissions read from the store
 * decide which rows appear, while the row for notes shows in any case. The cells for the ban and
 * the star read their own part of the store and start their own changes.
 */
import { useState } from "react";
import { FriendUpdateAction } from "~/actions/directory/friend";
import { nav } from "~/base/nav";
import { performAndTell } from "~/common/perform_and_tell";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { canReach } from "~/pages/user_card/can_reach";
import type { UserCardProps } from "~/pages/user_card/UserCardPage";
import { canManageMember } from "~/store/entries/chat_predicates";
import { getUser } from "~/store/entries/lookup";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { banMembers, unbanMembers } from "~/widgets/member_ban/ban_members";
import { useMemberBan } from "~/widgets/member_ban/useMemberBan";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { shareUserCard } from "~/widgets/share_user_card";

/** What I can do about someone else, from their card. */
export function UserCardSettingPage({ userId, chatId }: UserCardProps) {
  const { t } = useTranslation("pages.user_card.setting.user_card_setting");
  // For my own userId the second answer is true whatever the chat, since canReach compares the ids
  // first.
  const may = useStoreSelector(
    (state) => ({
      ban: canManageMember(state, userId, chatId),
      reach: canReach(state, userId, chatId),
    }),
    [userId, chatId],
  );
  // BanCell needs a chatId, so it is tested here besides the permission.
  return (
    <PageNavBar title={t("title", "资料设置")} safeArea>
      {chatId && may?.ban && (
        <CellGroup>
          <BanCell userId={userId} chatId={chatId} />
        </CellGroup>
      )}
      <CellGroup>
        <ListCell
          title={t("remark_and_desc", "备注和描述")}
          onTap={() => nav.push("/home/userCard/descriptionSetting", { userId })}
        />
        {may?.reach && (
          <>
            <ListCell
              title={t("share_personal_card", "分享名片")}
              onTap={() => shareUserCard(userId)}
            />
            <StarCell userId={userId} />
          </>
        )}
      </CellGroup>
    </PageNavBar>
  );
}

/**
 * A tap on someone who isn't banned goes straight to banMembers. For a banned person it opens a
 * sheet, whose second choice runs that same function again to change the duration.
 */
function BanCell({ userId, chatId }: Required<UserCardProps>) {
  const { t } = useTranslation("pages.user_card.setting.user_card_setting");
  // The chain ends in undefined when the user or their entry for this chat isn't in the store.
  const membership = useStoreSelector(
    (state) => getUser(state, userId)?.byChat?.get(chatId)?.chatUserBase?.groupUserBase,
    [userId, chatId],
  );
  const isBanned = useMemberBan(membership) !== undefined;
  const ban = () => banMembers(chatId, [userId]);
  const change = async () => {
    // The sheet gives back a function instead of running it: each onTap returns what is to be
    // done, and it is called below, after the sheet has answered.
    const choice = await showActionSheet<() => unknown>([
      {
        label: t("unban_user.button", "解除禁言"),
        onTap: () => () => unbanMembers(chatId, [userId]),
      },
      { label: t("modify_ban.button", "修改禁言时长"), onTap: () => ban },
    ]);
    // Without a choice there is nothing to call.
    choice?.();
  };
  return (
    <ListCell
      title={t("ban_user.button", "设置禁言")}
      value={isBanned && t("being_banned", "禁言中")}
      onTap={isBanned ? change : ban}
    />
  );
}

function StarCell({ userId }: { userId: string }) {
  const { t } = useTranslation("pages.user_card.setting.user_card_setting");
  const isStarFriend = useStoreSelector(
    (state) => getUser(state, userId)?.friendBase?.isStarFriend,
    [userId],
  );
  /** Shows at once, until the server has answered. */
  const [wanted, setWanted] = useState<boolean>();
  const change = async (isOn: boolean) => {
    // A second tap during a request is dropped, so that the end of the first can't clear what the
    // second wants.
    if (wanted !== undefined) return;
    setWanted(isOn);
    const star = { userId, base: { isStarFriend: isOn } };
    await performAndTell(new FriendUpdateAction(star), { done: t("save_success", "保存成功！") });
    // Done whether the update went through or was refused, so a refused one falls back to the
    // stored value.
    setWanted(undefined);
  };
  return (
    <SwitchCell
      title={t("add_to_starred_contact", "设为星标朋友")}
      isOn={wanted ?? isStarFriend ?? false}
      onChanged={change}
    />
  );
}
