/** Questions about a chat. Of an absent one nothing is true, unless said otherwise. */
import * as dto from "~/dto";
import type { UiChat, VamuxContext } from "~/store/records";
import { getChat, getMsg, getUser, privateChatPeer, privateChatPeerId } from "./lookup";

const { ChatType, GroupAllowType, GroupRole } = dto;

type Chat = UiChat | undefined;

export function isPrivateChat(chat: Chat): boolean {
  return chat?.chatBase?.chatType === ChatType.PRIVATE;
}

/** Departments and big groups are groups too. */
export function isGroupChat(chat: Chat): boolean {
  switch (chat?.chatBase?.chatType) {
    case ChatType.GROUP:
    case ChatType.BIG_GROUP:
    case ChatType.DEPARTMENT:
    case ChatType.BIG_DEPARTMENT:
      return true;
    default:
      return false;
  }
}

export function isChatWithMyself(state: VamuxContext, chat: Chat): boolean {
  return privateChatPeerId(state, chat) === state.profile.userId;
}

export function peerDisallowsCollaborationToMe(state: VamuxContext, chat: Chat): boolean {
  return privateChatPeer(state, chat)?.disallowCollaborationToMe ?? false;
}

/** The other one can't write to me, since I don't let them. */
export function peerIsDisallowedByMe(state: VamuxContext, chat: Chat): boolean {
  return privateChatPeer(state, chat)?.disallowCollaborationByMe ?? false;
}

export function isChatMutedOrMinimized(chat: Chat): boolean {
  const info = chat?.chatUserInfo;
  return info !== undefined && (info.isMinimize || info.isMuteNotification);
}

export function isChatBanned(chat: Chat): boolean {
  return (chat?.chatBase?.bannedAt ?? 0n) > 0n;
}

/** Also when I only know it from the way I left the group. */
export function isGroupDisbanded(chat: Chat): boolean {
  return (
    chat?.chatBase?.groupBase.groupIsDisbanded ||
    chat?.group?.isRemoved === dto.GroupQuitSource.BY_DISBAND
  );
}

export function isGroupShowAlias(chat: Chat): boolean {
  return chat?.chatUserInfo?.groupUserInfo.groupShowAlias ?? false;
}

function isOwnerOrAdminRole(role: dto.GroupRole | undefined): boolean {
  return role === GroupRole.OWNER || role === GroupRole.ADMIN;
}

/** My role in a group. */
function myRole(chat: Chat): dto.GroupRole | undefined {
  return isGroupChat(chat) ? chat?.chatUserBase?.groupUserBase.groupRole : undefined;
}

/** What someone is in a group, if that is known. */
export function groupRoleOf(
  state: VamuxContext,
  userId: string | undefined,
  chatId: string | undefined,
): dto.GroupRole | undefined {
  const membership = getUser(state, userId)?.byChat?.get(chatId ?? "")?.chatUserBase;
  // Outside of groups nobody has a role, which would read as an owner's.
  if (!membership || !dto.isSet(membership, "groupUserBase")) return undefined;
  return membership.groupUserBase.groupRole;
}

export function isGroupOwner(chat: Chat): boolean {
  return myRole(chat) === GroupRole.OWNER;
}

function isGroupAdmin(chat: Chat): boolean {
  return myRole(chat) === GroupRole.ADMIN;
}

export function isGroupOwnerOrAdmin(chat: Chat): boolean {
  return isOwnerOrAdminRole(myRole(chat));
}

/** Whether I may ban someone in a group, recall their messages and the like: an administrator only members. */
export function canManageMember(
  state: VamuxContext,
  userId: string | undefined,
  chatId: string | undefined,
): boolean {
  const chat = getChat(state, chatId);
  return (
    isGroupOwner(chat) ||
    (isGroupAdmin(chat) && !isOwnerOrAdminRole(groupRoleOf(state, userId, chatId)))
  );
}

/** Someone wants to join, and I haven't looked yet. */
export function hasNewJoinRequest(state: VamuxContext, chat: UiChat | undefined): boolean {
  const request = getMsg(state, chat?.group?.groupLatestJoinRequestId);
  return request !== undefined && !request.msgPropRead?.isRead;
}

export function canEditGroupAnnouncement(chat: Chat): boolean {
  return isAllowed(chat, chat?.chatInfo?.groupInfo.groupAllowAnnouncement);
}

export function canAddMemberAndShare(chat: Chat): boolean {
  return isAllowed(chat, chat?.chatInfo?.groupInfo.groupAllowAddMemberAndShare);
}

export function canUpdateGroupBaseInfo(chat: Chat): boolean {
  return isAllowed(chat, chat?.chatInfo?.groupInfo.groupAllowUpdateBaseInfo);
}

/** True as well while the group's settings aren't known: the server has the last word. */
export function canSendGroupMsg(chat: Chat): boolean {
  return !chat?.chatInfo || isAllowed(chat, chat.chatInfo.groupInfo.groupAllowSendMsg);
}

/** True as well while the group's settings aren't known: the server has the last word. */
export function canPinInGroup(chat: Chat): boolean {
  return !chat?.chatInfo || isAllowed(chat, chat.chatInfo.groupInfo.groupAllowPin);
}

/** Whether members may write to each other alone. True as well while the group's settings aren't known. */
export function canWriteInPrivate(chat: Chat): boolean {
  return !chat?.chatInfo || isAllowed(chat, chat.chatInfo.groupInfo.groupAllowPrivateChat);
}

export function canMentionAll(chat: Chat): boolean {
  return isGroupChat(chat) && isAllowed(chat, chat?.chatInfo?.groupInfo.groupAllowMentionAll);
}

/** In a private chat always. */
export function canTakeScreenshots(chat: Chat): boolean {
  return !isGroupChat(chat) || isAllowed(chat, chat?.chatInfo?.groupInfo.groupAllowScreenshot);
}

function isAllowed(chat: Chat, allowed: dto.GroupAllowType | undefined): boolean {
  return allowed === GroupAllowType.GROUP_ALLOW_ALL || isGroupOwnerOrAdmin(chat);
}
