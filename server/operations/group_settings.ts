/*
 * Changes the settings and the avatar of a group. They are split over two records, base and info,
 * with a version each. A general update first works out which settings really differ; that
 * difference then decides which rights are needed, what is stored and which notices are posted.
 * Both operations answer with the versions that hold afterwards.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { changedFields, pickFields } from "../pick_fields";
import { type Chat, groupFromOutside, type Membership } from "../world/chat";
import { postMsg } from "../world/posting";
import { checkAllowed, checkManager, groupMembership } from "../world/rights";
import { checkVersion } from "../world/version";
import type { World } from "../world/world";

const types = dto.ChatUpdateType;

/** The settings that a member changes in a group, each with the notice that tells of it. */
const baseSettings = {
  groupName: types.GROUP_NAME,
  groupIsPublic: types.GROUP_IS_PUBLIC,
  groupJoinConfirm: types.GROUP_JOIN_CONFIRM,
  groupAllowCustomAlias: types.GROUP_ALLOW_CUSTOM_ALIAS,
};
/**
 * These are stored in the info record, so changing one renews only its version. The names must
 * differ from those above, as chatUpdate merges both tables.
 */
const infoSettings = {
  groupNewMemberViewHistory: types.GROUP_NEW_MEMBER_VIEW_HISTORY,
  groupMemberJoinNotify: types.GROUP_MEMBER_JOIN_NOTIFY,
  groupMemberQuitNotify: types.GROUP_MEMBER_QUIT_NOTIFY,
  groupAllowExternalMember: types.GROUP_ALLOW_EXTERNAL_MEMBER,
  groupAllowUpdateBaseInfo: types.GROUP_ALLOW_UPDATE_BASE_INFO,
  groupAllowPin: types.GROUP_ALLOW_PIN,
  groupAllowAnnouncement: types.GROUP_ALLOW_ANNOUNCEMENT,
  groupAllowAddMemberAndShare: types.GROUP_ALLOW_ADD_MEMBER_ADD_SHARE,
  groupAllowMentionAll: types.GROUP_ALLOW_MENTION_ALL,
  groupAllowSendMsg: types.GROUP_ALLOW_SEND_MSG,
  groupAllowPrivateChat: types.GROUP_ALLOW_PRIVATE_CHAT,
  groupAllowScreenshot: types.GROUP_ALLOW_SCREENSHOT,
};

export const groupSettingsOperations = {
  chatUpdate({ world, me }, request) {
    const mine = groupMembership(world, me, request.chatId);
    const { chat } = mine;
    const { base, info } = chat;
    const hasBase = dto.isSet(request, "chatBase");
    const hasInfo = dto.isSet(request, "chatInfo");
    // Only the parts that were sent have their version checked, and both checks come before any
    // change, so a stale part can't leave the other one half applied.
    if (hasBase) checkVersion(request.chatBase.chatBaseVersion, base.chatBaseVersion);
    if (hasInfo) checkVersion(request.chatInfo.chatInfoVersion, info.chatInfoVersion);
    // A part that wasn't sent is replaced by the current one, which compares as equal and so
    // yields no changes.
    const { groupBase } = hasBase ? request.chatBase : base;
    const { groupInfo } = hasInfo ? request.chatInfo : info;
    const baseChanges = changed(baseSettings, base.groupBase, groupBase);
    const infoChanges = changed(infoSettings, info.groupInfo, groupInfo);
    const changes = { ...baseChanges, ...infoChanges };
    // The name has a rule of its own, which the group's setting can loosen; every other setting
    // takes a manager. A request that changes name and visibility has to pass both checks.
    if ("groupName" in changes) checkAllowed(mine, "groupAllowUpdateBaseInfo");
    if (Object.keys(changes).some((name) => name !== "groupName")) checkManager(mine);

    changeBase(world, chat, baseChanges);
    changeInfo(world, chat, infoChanges);
    const noticeTypes: Record<string, dto.ChatUpdateType> = { ...baseSettings, ...infoSettings };
    // Each changed setting gets its own notice, so three changes post three messages. They follow
    // the storing because report shows the group as it is by then.
    for (const name of Object.keys(changes)) report(world, mine, noticeTypes[name]);
    return versionsOf(chat);
  },

  groupAvatarUpdate({ world, me }, request) {
    const mine = groupMembership(world, me, request.chatId);
    checkAllowed(mine, "groupAllowUpdateBaseInfo");
    // The picture itself belongs to the base record, while its type, members and text belong to
    // the info record, hence two changes but a single notice.
    changeBase(world, mine.chat, pickFields(request, "groupAvatar"));
    const drawn = pickFields(request, "groupAvatarType", "groupAvatarMember", "groupAvatarText");
    changeInfo(world, mine.chat, drawn);
    report(world, mine, types.GROUP_AVATAR);
    return versionsOf(mine.chat);
  },
} satisfies Operations;

/** The settings that differ from the current ones. */
function changed<T extends object>(settings: object, current: T, asked: T): Partial<T> {
  // The table's keys decide what is compared, so a field without an entry there is ignored in the
  // request. A new setting needs its entry to take effect.
  return changedFields(current, asked, ...(Object.keys(settings) as (keyof T)[]));
}

function changeBase(world: World, chat: Chat, changes: Partial<dto.ChatBase_GroupBase>): void {
  // Without changes the version stays, so what clients hold remains current.
  if (Object.keys(changes).length === 0) return;
  chat.base = dto.change(chat.base, {
    chatBaseVersion: world.newVersion(),
    groupBase: dto.change(chat.base.groupBase, changes),
  });
}

function changeInfo(world: World, chat: Chat, changes: Partial<dto.ChatInfo_GroupInfo>): void {
  if (Object.keys(changes).length === 0) return;
  chat.info = dto.change(chat.info, {
    chatInfoVersion: world.newVersion(),
    groupInfo: dto.change(chat.info.groupInfo, changes),
  });
}

function report(world: World, { chat, member }: Membership, updateType?: dto.ChatUpdateType): void {
  const value = { chat: groupFromOutside(chat), operatorId: member.id, updateType };
  postMsg(world, chat, member, { body: { case: "chatUpdateNotify", value } });
}

/**
 * Has to be called after the changes, since these replace the chat's records instead of altering
 * them; a base or info read earlier still has the old version.
 */
function versionsOf({ base, info }: Chat) {
  return { chatBaseVersion: base.chatBaseVersion, chatInfoVersion: info.chatInfoVersion };
}
