/** What lies in the drive, as the server lists and finds it. */
import { throwingApiClient } from "~/api";
import type { RequestOf } from "~/api/procedures";
import { type ListPage, listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import type { DrivePlace } from "~/store/drive/drive_place";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { DriveSpaceType } from "~/store/records/enums";
import { registerReducer } from "~/store/store";

/** All that isn't given matches. */
export type DriveNodeSearch = RequestOf<"driveNodeSearch">;

/** Folders and files, page by page. They come with their owners. */
export class DriveNodeSearchAction extends action<
  {
    search: DriveNodeSearch;
    skip: bigint;
  },
  ListPage<dto.DriveNodeSearchResp_Result>
>() {}

/** A folder or file as it is now, its owner, and who may do what with it. */
export class DriveNodeAccessGetAction extends action<
  { driveNodeId: string },
  dto.DriveNodeAccessGetResp
>() {}

export function driveNodesReducersRegister() {
  registerReducer(DriveNodeSearchAction, async ({ search, skip }) => {
    const { resultList, hasMore } = await throwingApiClient.driveNodeSearch({
      limit: listPageSize,
      ...search,
      skip,
    });
    entityCache.putUsers(resultList.map(({ owner }) => owner));
    return { items: resultList, hasMore };
  });

  registerReducer(DriveNodeAccessGetAction, async ({ driveNodeId }) => {
    const answer = await throwingApiClient.driveNodeAccessGet({ driveNodeId });
    const { owner, resultList } = answer;
    entityCache.putUsers([owner, ...known(resultList, "user")]);
    entityCache.putDepartments(known(resultList, "department"));
    entityCache.putChats(known(resultList, "chat"));
    return answer;
  });
}

type AccessResult = dto.DriveNodeAccessGetResp_Result;

/** Each entry has the record of one kind alone. */
function known<Kind extends "user" | "department" | "chat">(
  results: readonly AccessResult[],
  kind: Kind,
): AccessResult[Kind][] {
  return results.filter((result) => dto.isSet(result, kind)).map((result) => result[kind]);
}

const { NORMAL, PERSONAL_ROOT, SHARE, TRASH } = dto.DriveListType;
const { DRIVE_DIRECTORY, DRIVE_FILE } = dto.DriveNodeType;

const listTypeOf = {
  [DriveSpaceType.PERSONAL_SPACE]: PERSONAL_ROOT,
  [DriveSpaceType.SHARE_SPACE]: SHARE,
  [DriveSpaceType.TRASH]: TRASH,
};

/** What a search looks for to list a place. */
export function contentOfPlace(
  { spaceType, folderId }: DrivePlace,
  sortType = dto.DriveSortType.DRIVE_SORT_BY_NAME_ASCENDING,
): DriveNodeSearch {
  return {
    sortType,
    parentDriveNodeIdList: [folderId],
    listType: folderId ? NORMAL : listTypeOf[spaceType],
    typeFilter: [DRIVE_DIRECTORY, DRIVE_FILE],
  };
}
