import * as dto from "~/dto";
import type { Membership } from "./chat";
import { isWelcome } from "./collaboration";
import type { Department } from "./department";
import { type Drive, newDrive } from "./drive";
import type { Device, Login } from "./login";
import type { World } from "./world";

export interface Member {
  readonly id: string;
  base: dto.UserBase;
  info: dto.UserInfo;
  readonly department?: Department;
  readonly account: Account;
  readonly disallowDrive?: boolean;
  /** The organisation keeps calls and meetings from the member. */
  disallowRtc?: boolean;
  readonly drive: Drive;
  setting: dto.UserSetting;
  stickers: dto.UserStickerInfo;
  emojis: dto.UserEmojiInfo;
  history: dto.UserHistoryInfo;
  chatGroups: dto.ChatCustomGroupInfo;
  /** The chats that the member's client last had at the top of its lists. */
  chatSnapshot: { version: bigint; chatIds?: readonly string[] };
  /** By chat id. */
  readonly chats: Map<string, Membership>;
  readonly favorites: Map<string, dto.UserFavorite>;
  /** What the member noted about others, by user id. */
  readonly notes: Map<string, { base: dto.FriendBase; info: dto.FriendInfo }>;
  /** All that was ever pushed to the member, in order: entry n has the sequence id n + 1. */
  readonly inbox: dto.Msg[];
  /** The ids of the messages sent, by the ids that the member's clients gave them. */
  readonly sent: Map<string, string>;
  readonly devices: Map<string, Device>;
  readonly logins: Set<Login>;
}

/** What a member signs in with. Phone numbers are kept as "+" and digits. */
export interface Account {
  phone: string;
  username: string;
  email: string;
  /** Of the hash that the client sends in place of the password. */
  passwordDigest: Buffer;
  twoFactor: dto.UserTwoFactorAuth;
  /** Shared with the member's authenticator. */
  otpSecret?: Buffer;
  version: bigint;
}

export interface NewMember {
  readonly id: string;
  readonly base: dto.UserBase;
  readonly info?: dto.UserInfo;
  readonly department?: Department;
  /** The organisation keeps the cloud drive from the member. */
  readonly disallowDrive?: boolean;
  readonly account: Pick<Account, "phone" | "username" | "email" | "passwordDigest">;
}

export function newMember({ info, account, ...rest }: NewMember): Member {
  const member: Member = {
    ...rest,
    account: { ...account, twoFactor: dto.emptyOf(dto.UserTwoFactorAuthSchema), version: 1n },
    info: info ?? dto.emptyOf(dto.UserInfoSchema),
    setting: dto.make(dto.UserSettingSchema, {
      collaborationRange: { userRangeType: dto.UserRangeType.USER_RANGE_ALL },
    }),
    stickers: dto.emptyOf(dto.UserStickerInfoSchema),
    emojis: dto.emptyOf(dto.UserEmojiInfoSchema),
    history: dto.emptyOf(dto.UserHistoryInfoSchema),
    chatGroups: dto.emptyOf(dto.ChatCustomGroupInfoSchema),
    chatSnapshot: { version: 0n },
    drive: newDrive(rest.id),
    chats: new Map(),
    favorites: new Map(),
    notes: new Map(),
    inbox: [],
    sent: new Map(),
    devices: new Map(),
    logins: new Set(),
  };
  member.department?.members.push(member);
  return member;
}

/** By login name, e-mail address or phone number, which may lack the "+86". */
export function memberWithHandle(world: World, handle: string): Member | undefined {
  if (!handle) return undefined;
  return [...world.members.values()].find(({ account }) =>
    [account.phone, account.phone.replace("+86", ""), account.username, account.email].includes(
      handle,
    ),
  );
}

/** A user as another one sees him, with his memberships in those of the chats that both share. */
export function userSeenBy(user: Member, viewer: Member, chatIds: readonly string[] = []) {
  const notes = viewer.notes.get(user.id);
  return dto.make(dto.UserSchema, {
    userId: user.id,
    userBase: user.base,
    userInfo: user.info,
    friendBase: notes?.base,
    friendInfo: notes?.info,
    departmentBase: user.department?.base,
    disallowCollaborationToMe: !isWelcome(viewer, user),
    disallowCollaborationByMe: !isWelcome(user, viewer),
    disallowDrive: user.disallowDrive,
    chatUserList: chatIds.flatMap((chatId) => {
      const chatUserBase = viewer.chats.has(chatId) && user.chats.get(chatId)?.base;
      return chatUserBase ? [{ chatId, chatUserBase }] : [];
    }),
  });
}
