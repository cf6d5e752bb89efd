/** What members may do in a group. */
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import { type Chat, isPrivate, type Membership, peerOf } from "./chat";
import { isWelcome } from "./collaboration";
import type { Member } from "./member";
import type { World } from "./world";

const { OWNER, MEMBER } = dto.GroupRole;

type Permission = keyof dto.ChatInfo_GroupInfo & `groupAllow${string}`;

export function roleOf({ base }: Membership): dto.GroupRole {
  return base.groupUserBase.groupRole;
}

/** The member's side of a group. Private chats have nobody who runs them. */
export function groupMembership(world: World, me: Member, chatId: string): Membership {
  const membership = world.membership(me, chatId);
  if (isPrivate(membership.chat)) throw new Refusal("仅群聊支持此操作");
  return membership;
}

/** The owner and the administrators. */
export function isManager(membership: Membership | undefined): boolean {
  return membership !== undefined && roleOf(membership) !== MEMBER;
}

/** Fails unless the group gives the right to all or the member manages it. */
export function checkAllowed(membership: Membership, permission: Permission): void {
  const allowed = membership.chat.info.groupInfo[permission];
  if (allowed === dto.GroupAllowType.GROUP_ALLOW_ADMIN) checkManager(membership);
}

export function checkManager(membership: Membership): void {
  if (!isManager(membership)) throw new Refusal("仅群主和管理员可以操作");
}

export function checkOwner(membership: Membership): void {
  if (roleOf(membership) !== OWNER) throw new Refusal("仅群主可以操作");
}

/** Fails unless the member manages the group and is above all of these: an administrator above plain members. */
export function checkAbove(mine: Membership, userIds: readonly string[]): void {
  checkManager(mine);
  const others = userIds.flatMap((id) => mine.chat.members.get(id) ?? []);
  if (others.some((other) => roleOf(other) <= roleOf(mine))) throw new Refusal("无权操作该成员");
}

/** Fails when one of them forbids it. Who comes with a department or another group isn't asked. */
export function checkMayInvite(world: World, me: Member, userIds: readonly string[]): void {
  if (userIds.some((id) => !isWelcome(me, world.member(id)))) {
    throw new Refusal("对方设置了权限，您不能邀请对方入群");
  }
}

/** Fails when one of them is of another organisation than the owner, and the group takes none of those. */
export function checkOrganisation(world: World, { info }: Chat, userIds: readonly string[]): void {
  const { groupAllowExternalMember, groupOwnerId } = info.groupInfo;
  const orgOf = (id: string) => world.member(id).base.orgId;
  if (!groupAllowExternalMember && userIds.some((id) => orgOf(id) !== orgOf(groupOwnerId))) {
    throw new Refusal("本群不允许加入外部组织用户");
  }
}

export function isBanned({ base }: Membership, now: bigint): boolean {
  const { isPermanentlyBanned, temporaryBanExpiresAt } = base.groupUserBase;
  return isPermanentlyBanned || temporaryBanExpiresAt > now;
}

export function checkMaySend(membership: Membership, type: dto.MsgType, now: bigint): void {
  if (membership.chat.base.groupBase.groupIsDisbanded) {
    throw new Refusal("群聊已解散", "groupDisbanded");
  }
  if (isPrivate(membership.chat) && !isWelcome(membership.member, peerOf(membership))) {
    throw new Refusal("对方开启了聊天限制");
  }
  if (isBanned(membership, now)) throw new Refusal("你已被禁言");
  checkAllowed(membership, "groupAllowSendMsg");
  if (type === dto.MsgType.GROUP_ANNOUNCEMENT) checkAllowed(membership, "groupAllowAnnouncement");
}

/** Own messages, and as a manager those of plain members; the owner may recall everything. */
export function mayRecall(membership: Membership, senderId: string): boolean {
  const sender = membership.chat.members.get(senderId);
  return (
    senderId === membership.member.id ||
    (!isPrivate(membership.chat) &&
      (roleOf(membership) === OWNER || (isManager(membership) && !isManager(sender))))
  );
}
