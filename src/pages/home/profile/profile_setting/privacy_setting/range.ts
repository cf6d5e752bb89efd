/** Whom a range holds, as the selector and the store know them. */
import type { RangeName } from "~/actions/me/collaboration_range";
import { UserRangeType, type UserSelectRange } from "~/dto";
import {
  chatDisplayName,
  departmentDisplayName,
  userDisplayName,
} from "~/store/entries/display_name";
import { getChat, getDepartment, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";

/**
 * Caps the names in the summary; the count beside them isn't cut.
 */
const MOST_NAMES = 5;

export function rangeVm({ profile }: VamuxContext, name: RangeName) {
  // If everyone is barred, the range of those who may contact me can't be set; if nobody may
  // contact me, the range of those barred can't be. Each page therefore looks at the other page's
  // range, never at its own, or a member who chose such a value could not take it back.
  const { userSetting, disallowSetCollaborationRange } = profile;
  // One of the two can say all by itself, and then the other has no say.
  const isDecided =
    name === "collaborationRange"
      ? userSetting?.disallowCollaborationRange.userRangeType === UserRangeType.USER_RANGE_ALL
      : userSetting?.collaborationRange.userRangeType === UserRangeType.USER_RANGE_NONE;
  return {
    range: userSetting?.[name],
    /** The organisation lets its members choose. */
    isShown: !disallowSetCollaborationRange,
    canSet: !disallowSetCollaborationRange && !isDecided,
  };
}

export function itemsOf(range: UserSelectRange | undefined): ChatSelectorItem[] {
  if (!range) return [];
  // Users, then departments, then groups, the same order in which namesIn lists their names.
  return [
    ...range.customUserIdList.map((id) => ({ type: "USER", id }) as const),
    ...range.customDepartmentIdList.map((id) => ({ type: "DEPARTMENT", id }) as const),
    ...range.customChatIdList.map((id) => ({ type: "GROUP", id }) as const),
  ];
}

/**
 * Names all three lists even when one is empty, so that a kind the member has cleared is emptied
 * too. One user and two groups give one user id, no department ids and two group ids.
 */
export function customRange(chosen: readonly ChatSelectorItem[]): Partial<UserSelectRange> {
  const ids = (type: ChatSelectorItem["type"]) =>
    chosen.filter((item) => item.type === type).map(({ id }) => id);
  return {
    userRangeType: UserRangeType.USER_RANGE_ONLY_CUSTOM,
    customUserIdList: ids("USER"),
    customDepartmentIdList: ids("DEPARTMENT"),
    customChatIdList: ids("GROUP"),
  };
}

/** The first of those whose names are known. */
export function namesIn(state: VamuxContext, range: UserSelectRange): string[] {
  // Unknown names are dropped before the cut. With seven users of whom the first two are unknown,
  // five names still come out; cutting first would leave three.
  return [
    ...range.customUserIdList.map((id) => userDisplayName(getUser(state, id))),
    ...range.customDepartmentIdList.map((id) =>
      departmentDisplayName(getDepartment(state, id)?.departmentBase),
    ),
    ...range.customChatIdList.map((id) => chatDisplayName(state, getChat(state, id))),
  ]
    .filter(Boolean)
    .slice(0, MOST_NAMES);
}
