import type { DriveNodeSearch } from "~/actions/drive/drive_nodes";
import type { GroupSearchAction } from "~/actions/groups/group_search";
import type { MsgsWanted } from "~/actions/messages/msg_search";
import * as dto from "~/dto";
import type { TimeRange } from "~/widgets/search_filter/time_range";

/** Which messages the member wants, besides the words in them. */
export interface SearchFilter extends Omit<MsgsWanted, "search"> {
  readonly time?: TimeRange;
}

export type GroupSearchFilter = Pick<GroupSearchAction, "groupType" | "includeMemberIdList">;

/** Which folders and files the member wants, besides the words in their names. */
export interface DriveSearchFilter {
  readonly userIdList?: readonly string[];
  /** What these people can see at all, or only what is theirs. */
  readonly authority?: UserAuthority;
  /** Somewhere in one of these. */
  readonly folders?: readonly dto.DriveNode[];
  readonly nodeType?: dto.DriveNodeType;
  /** When they were changed last. */
  readonly time?: TimeRange;
}

export type UserAuthority = "ALL" | "OWNER";

/** Nothing is chosen, or nothing any more. */
export function isFilterEmpty(
  filter: SearchFilter | GroupSearchFilter | DriveSearchFilter,
): boolean {
  return Object.values(filter).every((value) =>
    Array.isArray(value) ? value.length === 0 : value === undefined,
  );
}

const { DRIVE_FILE, DRIVE_DIRECTORY } = dto.DriveNodeType;

export function driveNodeSearchOf(
  search: string,
  { userIdList = [], authority, folders = [], nodeType, time }: DriveSearchFilter,
): DriveNodeSearch {
  return {
    search,
    [authority === "OWNER" ? "ownerIdList" : "visibleUserIdList"]: [...userIdList],
    typeFilter: nodeType === undefined ? [DRIVE_FILE, DRIVE_DIRECTORY] : [nodeType],
    parentDriveNodeIdList: folders.map(({ driveNodeId }) => driveNodeId),
    nodeUpdatedAtBegin: time?.begin,
    nodeUpdatedAtEnd: time?.end,
  };
}
