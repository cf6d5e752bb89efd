/*
 * Shows and changes who has access to a node of the drive. Each access entry holds just a type and
 * an id, which subjectOf resolves to a user, department, chat or organisation so that the client
 * can display it.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { chatSeenBy, groupFromOutside } from "../world/chat";
import { departmentRecord } from "../world/department";
import { spaceOf } from "../world/drive";
import { driveNodeFor, driveNodeSeenBy } from "../world/drive_access";
import { accessListOf, changeAccess } from "../world/drive_sharing";
import { type Member, userSeenBy } from "../world/member";
import { ownOrgId, type World } from "../world/world";

const { USER, DEPARTMENT, CHAT } = dto.DriveAccessSubjectType;

export const driveAccessOperations = {
  driveNodeAccessGet({ world, me }, { driveNodeId }) {
    const node = driveNodeFor(world, me, driveNodeId);
    // The owner is that of the space in which the node lies; the node itself names none.
    return {
      driveNode: driveNodeSeenBy(node, me),
      resultList: accessListOf(node).map((access) => ({ access, ...subjectOf(world, me, access) })),
      owner: userSeenBy(world.member(spaceOf(node).ownerId), me),
    };
  },

  driveNodeAccessUpdate({ world, me }, { driveNodeId, accessList }) {
    // Seeing the list takes no particular level of access, but changing it takes manage.
    const node = driveNodeFor(world, me, driveNodeId, dto.DriveAccess.DRIVE_ACCESS_MANAGE);
    changeAccess(world, me, node, accessList);
    return {};
  },
} satisfies Operations;

/** The record of whoever an access entry is for. */
function subjectOf(world: World, me: Member, { type, id }: dto.DriveNodeAccess) {
  if (type === USER) return { user: userSeenBy(world.member(id), me) };
  if (type === DEPARTMENT) {
    const department = world.departments.get(id);
    // A department that no longer exists leaves the field undefined, so the entry still shows up
    // in the list.
    return { department: department && departmentRecord(department) };
  }
  if (type === CHAT) {
    // The caller's own membership comes first, since it gives the fuller view; a chat he isn't in
    // is shown as from the outside.
    const mine = me.chats.get(id);
    const chat = world.chats.get(id);
    return { chat: mine ? chatSeenBy(mine) : chat && groupFromOutside(chat) };
  }
  // Any type that is none of the three above is taken for an organisation. The own one isn't among
  // otherOrgs, hence the separate case.
  return { org: id === ownOrgId ? world.org : world.otherOrgs.get(id) };
}
