import * as dto from "~/dto";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";

const { USER, DEPARTMENT, CHAT } = dto.DriveAccessSubjectType;

/** Whom an entry gives access. The whole organisation shows nowhere. */
export function accessSubject({ type, id }: dto.DriveNodeAccess): ChatSelectorItem | undefined {
  if (type === USER) return { type: "USER", id };
  if (type === DEPARTMENT) return { type: "DEPARTMENT", id };
  if (type === CHAT) return { type: "GROUP", id };
  return undefined;
}

/** What gives access to someone chosen. */
export function accessEntry(
  { type, id }: ChatSelectorItem,
  access: dto.DriveAccess,
): dto.DriveNodeAccess {
  const subjectType = { USER, DEPARTMENT, GROUP: CHAT, MENTION_ALL_USER: undefined }[type];
  return dto.make(dto.DriveNodeAccessSchema, { type: subjectType, id, access });
}
