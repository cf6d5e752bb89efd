/*
 * Checks one member against the two ranges in another's setting: the allowing range must match and
 * the forbidding one must not, so the forbidding one wins where both do.
 */
import * as dto from "~/dto";
import type { Member } from "./member";

/** Whether a member lets another one write to them and work with them. */
export function isWelcome(other: Member, to: Member): boolean {
  if (other === to) return true;
  const { collaborationRange, disallowCollaborationRange } = to.setting;
  return (
    isWithin(collaborationRange, other, to) && !isWithin(disallowCollaborationRange, other, to)
  );
}

function isWithin(range: dto.UserSelectRange, other: Member, owner: Member): boolean {
  switch (range.userRangeType) {
    case dto.UserRangeType.USER_RANGE_ALL:
      return true;
    case dto.UserRangeType.USER_RANGE_ONLY_ORG:
      return other.base.orgId === owner.base.orgId;
    case dto.UserRangeType.USER_RANGE_ONLY_CUSTOM:
      // One match in any list is enough; with all three empty, nobody but the owner gets past an
      // allowing range.
      return (
        range.customUserIdList.includes(other.id) ||
        range.customChatIdList.some((chatId) => other.chats.has(chatId)) ||
        range.customDepartmentIdList.some((id) => worksIn(other, id))
      );
    default:
      return false;
  }
}

/** In the department, or in one below it. */
export function worksIn({ department }: Member, departmentId: string): boolean {
  if (!department) return false;
  const { id, base } = department;
  // The list holds every ancestor's id, so this needs no climb through the parents.
  return id === departmentId || base.departmentParentIdList.includes(departmentId);
}
