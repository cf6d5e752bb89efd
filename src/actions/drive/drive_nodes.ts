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

type DriveNodeSearch = RequestOf<"driveNodeSearch">;

/** Folders and files, page by page. They come with their owners. */
export class DriveNodeSearchAction extends action<
  {
    /** All that isn't given matches. */
    search: DriveNodeSearch;
    skip: bigint;
  },
  ListPage<dto.DriveNodeSearchResp_Result>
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
}

const { NORMAL, PERSONAL_ROOT, SHARE, TRASH } = dto.DriveListType;

const listTypeOf = {
  [DriveSpaceType.PERSONAL_SPACE]: PERSONAL_ROOT,
  [DriveSpaceType.SHARE_SPACE]: SHARE,
  [DriveSpaceType.TRASH]: TRASH,
};

/** What a search looks for to list a place. */
export function contentOfPlace({ spaceType, folderId }: DrivePlace): DriveNodeSearch {
  return {
    parentDriveNodeIdList: [folderId],
    listType: folderId ? NORMAL : listTypeOf[spaceType],
  };
}
