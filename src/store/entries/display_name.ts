/** The names and pictures under which people, chats and whatever else others have named show. */
import { plainName } from "~/base/plain_name";
import { currentLanguageTag, translate } from "~/base/text";
import type * as dto from "~/dto";
import type {
  UiChat,
  UiChatGroup,
  UiDepartment,
  UiMsg,
  UiUser,
  VamuxContext,
} from "~/store/records";
import { isGroupChat, isPrivateChat } from "./chat_predicates";
import { getUser, privateChatPeer } from "./lookup";

type Translations = Readonly<Record<string, string>> | undefined;

function translated(names: Translations): string | undefined {
  return names?.[currentLanguageTag()];
}

/** My remark for someone, else their alias in the group, else their name. */
export function userDisplayName(user: UiUser | undefined, chat?: UiChat, useRemark = true): string {
  return plainName(
    (useRemark && user?.friendBase?.friendRemark) ||
      groupAlias(user, chat) ||
      userBaseLocalizedName(user?.userBase),
  );
}

/** What the others call me. */
export function myDisplayName(state: VamuxContext): string {
  return userDisplayName(getUser(state, state.profile.userId), undefined, false);
}

/** For views that know no other name for them: nobody is called nothing once there is no more to come. */
export function shownUserName(user: UiUser | undefined, chat?: UiChat): string {
  const unknown = user?.isMissing ? translate("common.unknown_user", "未知用户") : "";
  return userDisplayName(user, chat) || unknown;
}

function groupAlias(user: UiUser | undefined, chat: UiChat | undefined): string | undefined {
  if (!chat?.chatBase?.groupBase.groupAllowCustomAlias) return undefined;
  return user?.byChat?.get(chat.chatId)?.chatUserBase?.groupUserBase.groupAlias;
}

export function userBaseLocalizedName(base: dto.UserBase | dto.OrgBase | undefined): string {
  if (!base) return "";
  return plainName(
    base.$typeName === "dto.OrgBase"
      ? translated(base.orgNameI18n) || base.orgName
      : translated(base.userNameI18n) || base.userName,
  );
}

/** The peer's name for a private chat. Empty for a group without any name. */
export function chatDisplayName(
  state: VamuxContext,
  chat: UiChat | undefined,
  options: { ignoreRemark?: boolean } = {},
): string {
  if (isPrivateChat(chat)) return userDisplayName(privateChatPeer(state, chat), chat);
  if (!isGroupChat(chat)) return "";
  const chatUserInfo = options.ignoreRemark ? undefined : chat?.chatUserInfo;
  return groupChatDisplayName(chat?.chatBase, chatUserInfo, { group: chat?.group });
}

/** For views that know no other name for it, like `shownUserName`. */
export function shownChatName(state: VamuxContext, chat: UiChat | undefined): string {
  const unknown = chat?.isMissing ? translate("common.unknown_group", "未知群聊") : "";
  return chatDisplayName(state, chat) || unknown;
}

/** My remark for a group, else its own name, else the default one that its members make up. */
export function groupChatDisplayName(
  chatBase: dto.ChatBase | undefined,
  chatUserInfo: dto.ChatUserInfo | undefined,
  { group }: { group?: dto.Chat_Group | UiChatGroup } = {},
): string {
  return plainName(
    chatUserInfo?.groupUserInfo.groupRemark ||
      chatBase?.groupBase.groupName ||
      translated(group?.groupNameDefaultI18n) ||
      group?.groupNameDefault ||
      "",
  );
}

export function chatAvatar(
  state: VamuxContext,
  chat: UiChat | undefined,
): dto.FileImage | undefined {
  return isPrivateChat(chat)
    ? privateChatPeer(state, chat)?.userBase?.userAvatar
    : chat?.chatBase?.groupBase.groupAvatar;
}

/** `full`: with the departments above it. */
export function departmentDisplayName(
  base: dto.DepartmentBase | undefined,
  options: { full?: boolean } = {},
): string {
  if (!base) return "";
  return plainName(
    options.full
      ? translated(base.departmentFullNameI18n) || base.departmentFullName
      : translated(base.departmentNameI18n) || base.departmentName,
  );
}

/** For views that know no other name for it, like `shownUserName`. */
export function shownDepartmentName(department: UiDepartment | undefined): string {
  const unknown = department?.isMissing ? translate("common.unknown_department", "未知部门") : "";
  return departmentDisplayName(department?.departmentBase) || unknown;
}

/** `knownName`: how the message calls it, in whatever language it was written. */
export function emojiDisplayName(emoji: dto.Emoji | undefined, knownName?: string): string {
  return plainName(translated(emoji?.emojiNameI18n) || knownName || emoji?.emojiName || "");
}

/** Those that members make have none. */
export function stickerDisplayName({ stickerName, stickerNameI18n }: dto.Sticker): string {
  return plainName(translated(stickerNameI18n) || stickerName);
}

/** Of the file that a message brings, which may still lie on this device. */
export function fileDisplayName({ uploadList }: UiMsg, { filename }: dto.File): string {
  return plainName(uploadList?.[0]?.file?.name ?? filename);
}

export function cardTitle({ title, titleI18n }: dto.MsgCard_V1_Header): string {
  return plainName(translated(titleI18n) || title);
}

/** Numbers from the organisation's own country are written without its code. */
export function phoneWithoutCountryCode(phone: string | undefined): string {
  return phone?.replace(/^\+86/, "") ?? "";
}
