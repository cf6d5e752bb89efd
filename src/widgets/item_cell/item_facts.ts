import { ChatBatchFetchAction, DepartmentFetchAction, UserFetchAction } from "~/actions/records";
import { translate } from "~/base/text";
import type * as dto from "~/dto";
import { isPrivateChat } from "~/store/entries/chat_predicates";
import {
  chatAvatar,
  chatDisplayName,
  departmentDisplayName,
  shownUserName,
  userBaseLocalizedName,
  userDisplayName,
} from "~/store/entries/display_name";
import {
  getChat,
  getDepartment,
  getUser,
  getUserDepartment,
  privateChatPeerId,
} from "~/store/entries/lookup";
import type { UiChat, VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { type ChatSelectorItem, idsOfType } from "./item";

interface ItemFacts {
  readonly name: string;
  readonly avatar?: dto.FileImage;
  /** Of a user, with all above it. */
  readonly departmentName?: string;
  readonly memberCount?: bigint;
  /** A department that is no more. */
  readonly isDeleted?: boolean;
}

/**
 * What shows of someone or something to choose. People go by their own names, and only among the members of a
 * chat by what I call them there.
 */
export function itemFacts(
  state: VamuxContext,
  { type, id }: ChatSelectorItem,
  inChat?: string,
): ItemFacts {
  switch (type) {
    case "USER": {
      const user = getUser(state, id);
      const { departmentBase } = getUserDepartment(state, user) ?? {};
      return {
        name: inChat
          ? userDisplayName(user, getChat(state, inChat))
          : userBaseLocalizedName(user?.userBase) || shownUserName(user),
        avatar: user?.userBase?.userAvatar,
        departmentName: departmentDisplayName(departmentBase, { full: true }),
      };
    }
    case "GROUP": {
      const chat = getChat(state, id);
      return {
        name: chatDisplayName(state, chat) || translate("common.default_group_view_name", "群聊"),
        avatar: chatAvatar(state, chat),
        memberCount: chat?.group?.groupMemberCount ?? 0n,
      };
    }
    case "DEPARTMENT": {
      const { departmentBase, departmentMemberCount = 0n } = getDepartment(state, id) ?? {};
      const isDeleted = (departmentBase?.departmentDeletedAt ?? 0n) > 0n;
      return {
        name: departmentDisplayName(departmentBase),
        memberCount: isDeleted ? undefined : departmentMemberCount,
        isDeleted,
      };
    }
    case "MENTION_ALL_USER":
      return { name: translate("common.mention_all_members", "所有人") };
  }
}

/** A chat as it is chosen. */
export function chatItem(state: VamuxContext, chat: UiChat): ChatSelectorItem {
  const peerId = isPrivateChat(chat) && privateChatPeerId(state, chat);
  return peerId ? { type: "USER", id: peerId } : { type: "GROUP", id: chat.chatId };
}

/** Gets the records of entries that are known by their ids alone. */
export function itemsFetch(items: readonly ChatSelectorItem[]): void {
  emit(new UserFetchAction({ userIds: idsOfType(items, "USER") }));
  emit(new ChatBatchFetchAction({ chatIds: idsOfType(items, "GROUP") }));
  emit(new DepartmentFetchAction({ departmentIds: idsOfType(items, "DEPARTMENT") }));
}
