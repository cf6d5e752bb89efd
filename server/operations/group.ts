/*
 * Creates groups and changes who holds which role in them, up to handing them over, leaving and
 * disbanding. An operation on an existing group starts from the caller's own membership, checks
 * his rights before it changes anything, and lets the group know with a notice. Leaving builds on
 * the other two endings: it hands the group over if the owner goes and disbands it if nobody would
 * remain.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { pickFields } from "../pick_fields";
import { type Membership, membersOf } from "../world/chat";
import { createGroup, inviteesOf, removeMembers } from "../world/groups";
import { postMsg } from "../world/posting";
import {
  checkAbove,
  checkMayInvite,
  checkOwner,
  groupMembership,
  isManager,
  roleOf,
} from "../world/rights";
import type { World } from "../world/world";
import { changeMembership } from "./chat";

const { OWNER, ADMIN, MEMBER } = dto.GroupRole;

export const groupOperations = {
  groupCreate({ world, me }, request) {
    checkMayInvite(world, me, request.userIdList);
    const { id } = createGroup(world, {
      owner: me,
      invitees: inviteesOf(world, me, {
        userIds: request.userIdList,
        departmentIds: request.departmentIdList,
        chatIds: request.chatIdList,
      }),
      ...pickFields(request, "groupName", "groupAvatar"),
      info: pickFields(request, "groupAvatarType", "groupAvatarText"),
    });
    return { chatId: id };
  },

  groupManagerUpdate({ world, me }, { chatId, isRemove, userIdList }) {
    const mine = groupMembership(world, me, chatId);
    checkOwner(mine);
    for (const id of userIdList) {
      const membership = mine.chat.members.get(id);
      // Ids from outside the group are skipped, and so is the owner, whose role changes only
      // through transfer.
      if (!membership || roleOf(membership) === OWNER) continue;
      changeMembership(world, membership, { groupRole: isRemove ? MEMBER : ADMIN });
    }
    const value = { userIdList, isRemove, operatorId: me.id };
    postMsg(world, mine.chat, me, { body: { case: "groupManagerUpdateNotify", value } });
    return {};
  },

  groupMemberBan({ world, me }, { chatId, userIdList, banInfo }) {
    const mine = groupMembership(world, me, chatId);
    // The whole list is checked before the loop, so a refusal leaves nobody banned halfway
    // through.
    checkAbove(mine, userIdList);
    // A duration counts from now, any other value is already the moment itself: at 1,000,000 a
    // duration of 60,000 gives 1,060,000. A moment of 0 means a ban without end.
    const until = banInfo.isDuration ? world.nowMs() + banInfo.value : banInfo.value;
    for (const id of userIdList) {
      const membership = mine.chat.members.get(id);
      if (!membership) continue;
      // Both fields are written each time, so a new ban replaces one of the other kind, and
      // lifting a ban clears both.
      changeMembership(world, membership, {
        isPermanentlyBanned: banInfo.isBan && until === 0n,
        temporaryBanExpiresAt: banInfo.isBan ? until : 0n,
      });
    }
    const value = { userIdList, operatorId: me.id, banInfo };
    postMsg(world, mine.chat, me, { body: { case: "groupMemberBanNotify", value } });
    return {};
  },

  groupTransfer({ world, me }, { chatId, newOwnerId }) {
    const mine = groupMembership(world, me, chatId);
    // The check that the caller is the owner is inside transfer.
    transfer(world, mine, newOwnerId);
    const value = { newOwnerId, operatorId: me.id };
    postMsg(world, mine.chat, me, { body: { case: "groupTransferNotify", value } });
    return {};
  },

  /** A group never stays without an owner, nor without members. */
  groupLeave({ world, me }, request) {
    const mine = groupMembership(world, me, request.chatId);
    if (mine.chat.members.size === 1) return disband(world, mine);
    const isTransfer = roleOf(mine) === OWNER;
    // A successor named in the request goes before the one that heirOf finds. There is always
    // somebody to find, as a group with one member has already been disbanded above.
    const newOwnerId = isTransfer ? request.newOwnerId || heirOf(mine) : "";
    // The handover has to precede the removal, because transfer works on the leaving owner's
    // membership and requires him to be the owner still.
    if (isTransfer) transfer(world, mine, newOwnerId);
    const source = dto.GroupQuitSource.BY_SELF;
    removeMembers(world, mine.chat, me, [me.id], (userIdList) => ({
      case: "groupMemberQuit",
      value: { userIdList, operatorId: me.id, source, isTransfer, newOwnerId },
    }));
    return {};
  },

  groupDisband({ world, me }, { chatId }) {
    const mine = groupMembership(world, me, chatId);
    checkOwner(mine);
    return disband(world, mine);
  },
} satisfies Operations;

/** An administrator, else whoever has been there for longest. */
function heirOf({ chat, member }: Membership): string {
  // The members' Map keeps the order of insertion, so both picks take the earliest. If A leaves
  // and B, then C remain, C inherits when only he is a manager, otherwise B.
  const others = [...chat.members.values()].filter((other) => other.member !== member);
  const heir = others.find(isManager) ?? others[0];
  return heir?.member.id ?? "";
}

function disband(world: World, { chat, member }: Membership) {
  // The group isn't deleted but marked, and groupJoin refuses newcomers by this mark.
  chat.base = dto.change(chat.base, {
    chatBaseVersion: world.newVersion(),
    groupBase: dto.change(chat.base.groupBase, { groupIsDisbanded: true }),
  });
  // The ids are collected before anybody is removed, and the one who disbands is among them.
  const everyone = membersOf(chat).map(({ id }) => id);
  const source = dto.GroupQuitSource.BY_DISBAND;
  removeMembers(world, chat, member, everyone, (userIdList) => ({
    case: "groupMemberQuit",
    value: { userIdList, operatorId: member.id, source },
  }));
  return {};
}

function transfer(world: World, mine: Membership, newOwnerId: string): void {
  checkOwner(mine);
  const { chat } = mine;
  // The new owner is looked up before the first role changes, so if that fails the old owner keeps
  // his role.
  const heir = world.membership(world.member(newOwnerId), chat.id);
  changeMembership(world, mine, { groupRole: MEMBER });
  changeMembership(world, heir, { groupRole: OWNER });
  // Ownership is recorded twice, as a role in the membership and as an id in the group's info.
  // Both must change together, since other code, such as the revoking of new members, goes by the
  // id.
  chat.info = dto.change(chat.info, {
    chatInfoVersion: world.newVersion(),
    groupInfo: dto.change(chat.info.groupInfo, { groupOwnerId: newOwnerId }),
  });
}
