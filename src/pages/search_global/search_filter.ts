import type { GroupSearchAction } from "~/actions/groups/group_search";
import type { MsgsWanted } from "~/actions/messages/msg_search";
import type { TimeRange } from "~/widgets/search_filter/time_range";

/** Which messages the member wants, besides the words in them. */
export interface SearchFilter extends Omit<MsgsWanted, "search"> {
  readonly time?: TimeRange;
}

export type GroupSearchFilter = Pick<GroupSearchAction, "groupType" | "includeMemberIdList">;

/** Nothing is chosen, or nothing any more. */
export function isFilterEmpty(filter: SearchFilter | GroupSearchFilter): boolean {
  return Object.values(filter).every((value) =>
    Array.isArray(value) ? value.length === 0 : value === undefined,
  );
}
