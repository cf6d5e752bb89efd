/*
 * Serves the caller's view of his chats: opening them, hiding them, drafts, and his settings and
 * alias in each. A request is first resolved to the caller's membership, which holds three
 * separately versioned records: info for his own settings, base for what the other members see,
 * and the draft. Changes to info go through changeOwnInfo and are told to the caller alone, while
 * changes to base go through changeMembership and are told to the whole chat.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { pickFields } from "../pick_fields";
import { Refusal } from "../refusal";
import { chatSeenBy, groupFromOutside, type Membership, membersOf } from "../world/chat";
import { privateChat } from "../world/groups";
import { isShared } from "../world/shares";
import { checkVersion } from "../world/version";
import type { World } from "../world/world";

export const chatOperations = {
  /** Own chats, and from the outside the groups that are open to the caller. */
  chatGet: ({ world, me }, { itemList }) => ({
    chatList: itemList.flatMap(({ chatId }) => {
      const membership = me.chats.get(chatId);
      if (membership) return [chatSeenBy(membership)];
      // Chats that don't exist and chats that aren't open are left out without an error, so the
      // answer can be shorter than the request.
      const chat = world.chats.get(chatId);
      const isOpen = chat && (chat.base.groupBase.groupIsPublic || isShared(world, chat));
      return isOpen ? [groupFromOutside(chat)] : [];
    }),
  }),

  privateCreateOrGet: ({ world, me }, { userId }) => ({
    chat: chatSeenBy(privateChat(world, me, world.member(userId))),
  }),

  chatEnter({ world, me }, { chatId, moveToTop }) {
    const membership = world.membership(me, chatId);
    // The time set here counts as activity when the chat list is sorted, so the chat rises without
    // a new message.
    if (moveToTop) changeOwnInfo(world, membership, { moveToTopAt: world.nowMs() });
    return {};
  },

  // Entering keeps no state that would have to be undone here.
  chatLeave: () => ({}),

  chatHide({ world, me }, { chatId }) {
    changeOwnInfo(world, world.membership(me, chatId), { hideAt: world.nowMs() });
    return {};
  },

  /** The caller's own settings of a chat, and his name in a group. */
  chatUserUpdate({ world, me }, request) {
    const membership = world.membership(me, request.chatId);
    const { base, info, chat } = membership;
    if (dto.isSet(request, "chatUserInfo")) {
      const asked = request.chatUserInfo;
      // The client must have seen the latest settings, since all four switches are overwritten at
      // once.
      checkVersion(asked.chatUserInfoVersion, info.chatUserInfoVersion);
      const now = world.nowMs();
      const { isMuteNotification, isStickOnTop, isDealLater, isMinimize } = asked;
      // A switch that stays on keeps its first time, so saving again doesn't reorder anything:
      // with stickOnTopAt at 1000n it remains 1000n, from 0n it becomes now, and switching off
      // puts it back to 0n.
      changeOwnInfo(world, membership, {
        isMuteNotification,
        isStickOnTop,
        isDealLater,
        isMinimize,
        stickOnTopAt: isStickOnTop ? info.stickOnTopAt || now : 0n,
        dealLaterAt: isDealLater ? info.dealLaterAt || now : 0n,
        minimizeAt: isMinimize ? info.minimizeAt || now : 0n,
        ...pickFields(asked, "groupUserInfo"),
      });
    }
    if (dto.isSet(request, "chatUserBase")) {
      checkVersion(request.chatUserBase.chatUserBaseVersion, base.chatUserBaseVersion);
      // The group decides whether its members may carry an alias of their own.
      if (!chat.base.groupBase.groupAllowCustomAlias) throw new Refusal("该群不允许修改群昵称");
      const { groupAlias } = request.chatUserBase.groupUserBase;
      changeMembership(world, membership, { groupAlias });
    }
    // Both helpers put a new record on the membership, so the versions are read from there; base
    // and info from above still hold the old ones.
    return {
      chatUserBaseVersion: membership.base.chatUserBaseVersion,
      chatUserInfoVersion: membership.info.chatUserInfoVersion,
    };
  },

  // No version is compared, so the draft that arrives last wins.
  chatDraftUpdate({ world, me }, { chatId, chatDraft }) {
    const membership = world.membership(me, chatId);
    const chatDraftVersion = world.newVersion();
    membership.draft = dto.change(chatDraft, { chatDraftVersion });
    const value = { chatId, chatDraft: membership.draft };
    world.notify([me], { case: "chatDraftUpdateNotify", value }, { chatId });
    return { chatDraftVersion };
  },
} satisfies Operations;

function changeOwnInfo(
  world: World,
  membership: Membership,
  changes: Partial<dto.ChatUserInfo>,
): void {
  const { member, chat, info } = membership;
  const chatUserInfoVersion = world.newVersion();
  membership.info = dto.change(info, { ...changes, chatUserInfoVersion });
  const item = { chatId: chat.id, userId: member.id, chatUserInfo: membership.info };
  world.notify([member], { case: "chatUserUpdateNotify", value: { itemList: [item] } });
}

/** Changes what all members see of one of them. */
export function changeMembership(
  world: World,
  membership: Membership,
  changes: Partial<dto.ChatUserBase_GroupUserBase>,
): void {
  const { member, chat, base } = membership;
  // The alias sits one level deeper, so the inner record is changed first and its other fields are
  // carried over.
  membership.base = dto.change(base, {
    chatUserBaseVersion: world.newVersion(),
    groupUserBase: dto.change(base.groupUserBase, changes),
  });
  const item = { chatId: chat.id, userId: member.id, chatUserBase: membership.base };
  const value = { itemList: [item] };
  world.notify(membersOf(chat), { case: "chatUserUpdateNotify", value }, { chatId: chat.id });
}
