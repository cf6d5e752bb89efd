/** My collection of stickers. The server keeps all of its groups as one record with a version. */

import { untilLoaded } from "~/actions/connected";
import { itemChanged, versionedChange } from "~/actions/versioned_change";
import { defaultApiClient, throwingApiClient } from "~/api";
import { newClientId } from "~/base/id";
import { logInfo } from "~/base/log";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { favoriteGroupId, getStickerGroup, stickerInfoTake } from "~/store/messages/sticker";
import { currentState, registerReducer, updateState } from "~/store/store";

type Group = dto.UserStickerInfo_Group;

interface InGroup {
  readonly stickerGroupId: string;
}

interface GroupLook {
  readonly stickerGroupName: string;
  readonly stickerGroupAvatar: dto.FileImage;
}

/** Asks the server whether my collection has changed. */
export class StickerInfoLoadAction extends action() {}

/** Puts a sticker in front of a group. */
export class StickerInfoAddAction extends action<InGroup & { stickerId: string }>() {}
/**
 * Also takes in stickers that the group doesn't have yet.
 */
export class StickersMoveToFrontAction extends action<
  InGroup & { stickerIds: readonly string[] }
>() {}
export class StickersRemoveAction extends action<InGroup & { stickerIds: readonly string[] }>() {}

export class StickerGroupCreateAction extends action<GroupLook>() {}
export class StickerGroupUpdateAction extends action<InGroup & GroupLook>() {}
export class StickerGroupDeleteAction extends action<InGroup>() {}

/** So many of each group are there before someone looks at it. */
const FIRST_STICKERS = 20;

export function stickerReducersRegister() {
  registerReducer(
    StickerInfoLoadAction,
    untilLoaded(async () => {
      // Comes first, because favoritesMake looks for the group in the collection that this puts
      // into the store.
      const answer = await infoLoad();
      // Nobody waits for them, and a server that refuses them isn't asked again before the next load.
      favoritesMake().catch((error) => logInfo(`there are no favourite stickers: ${error}`));
      return answer;
    }),
  );

  // The server adds this one sticker itself. The other changes send the whole collection.
  registerReducer(StickerInfoAddAction, (added) =>
    change(() => throwingApiClient.userStickerInfoAdd(added)),
  );
  // A Set keeps the first place of each id: moving c and a to the front of a, b, c gives c, a, b,
  // with none twice.
  registerReducer(StickersMoveToFrontAction, ({ stickerGroupId, stickerIds }) =>
    groupEdit(stickerGroupId, ({ stickerIdList }) => ({
      stickerIdList: [...new Set([...stickerIds, ...stickerIdList])],
    })),
  );
  registerReducer(StickersRemoveAction, ({ stickerGroupId, stickerIds }) =>
    groupEdit(stickerGroupId, ({ stickerIdList }) => ({
      stickerIdList: stickerIdList.filter((id) => !stickerIds.includes(id)),
    })),
  );

  registerReducer(StickerGroupCreateAction, (look) => {
    // Made outside the edit, so the group has the same id however often the edit runs, and isn't
    // added again where it is already there.
    const created = newGroup({ stickerGroupId: newClientId(), ...look });
    return groupsEdit((groups) => (isAmong(groups, created) ? groups : [...groups, created]));
  });
  // Only name and picture are replaced, and the stickers stay.
  registerReducer(StickerGroupUpdateAction, ({ stickerGroupId, ...look }) =>
    groupEdit(stickerGroupId, () => look),
  );
  registerReducer(StickerGroupDeleteAction, ({ stickerGroupId }) =>
    groupsEdit((groups) => groups.filter((group) => group.stickerGroupId !== stickerGroupId)),
  );
}

const newGroup = (fields: InGroup & Partial<GroupLook>) =>
  dto.make(dto.UserStickerInfo_GroupSchema, fields);

/**
 * Compares ids alone, so a group with another name or picture still counts as the same.
 */
const isAmong = (groups: readonly Group[], { stickerGroupId }: Group) =>
  groups.some((group) => group.stickerGroupId === stickerGroupId);

async function favoritesMake(): Promise<void> {
  const { userStickerInfo } = currentState().profile;
  // Without a loaded collection nobody can tell whether the group is lacking, so nothing is made.
  if (!userStickerInfo || getStickerGroup(currentState(), favoriteGroupId)) return;
  const favorites = newGroup({ stickerGroupId: favoriteGroupId });
  // Another phone of mine may have been quicker.
  await groupsEdit((groups) => (isAmong(groups, favorites) ? groups : [favorites, ...groups]));
}

async function infoLoad(): Promise<dto.UserStickerInfoGetResp | undefined> {
  // Undefined before the first load. Later it tells the server which version is here.
  const { userStickerInfoVersion } = currentState().profile.userStickerInfo ?? {};
  const answer = await defaultApiClient.userStickerInfoGet({ userStickerInfoVersion });
  // An answer without a collection leaves the store as it is.
  if (answer && dto.isSet(answer, "userStickerInfo")) {
    const { userStickerInfo } = answer;
    updateState((state) => stickerInfoTake(state, userStickerInfo));
    // Groups of 50 and 5 stickers give 20 and 5 ids, so 25 are fetched.
    const firstIds = userStickerInfo.stickerGroupList.flatMap(({ stickerIdList }) =>
      stickerIdList.slice(0, FIRST_STICKERS),
    );
    void entityCache.fetchStickers(firstIds);
  }
  return answer;
}

/** Only with the collection here, to which the change belongs. */
function change(send: () => Promise<unknown>): Promise<void> {
  // The store isn't touched by the change itself. What the server holds afterwards is loaded, and
  // shows the result. If sending throws, this load is skipped.
  const sendAndLoad = async () => {
    if (!currentState().profile.userStickerInfo) throw new Refusal();
    await send();
    await infoLoad();
  };
  return versionedChange("stickers", sendAndLoad, infoLoad);
}

/**
 * The edit gets the groups as they are when the change is sent, not when it was asked for. It must
 * return a new list and leave the given one alone.
 */
function groupsEdit(edit: (groups: readonly Group[]) => readonly Group[]): Promise<void> {
  return change(async () => {
    // The empty record only satisfies the types, as change has checked just before that there is a
    // collection.
    const before = currentState().profile.userStickerInfo ?? dto.emptyOf(dto.UserStickerInfoSchema);
    const stickerGroupList = [...edit(before.stickerGroupList)];
    // The rest of the record, its version included, goes along from the one that was edited.
    const userStickerInfo = dto.change(before, { stickerGroupList });
    await throwingApiClient.userStickerInfoUpdate({ userStickerInfo });
  });
}

function groupEdit(
  stickerGroupId: string,
  edit: (group: Group) => Partial<GroupLook & Pick<Group, "stickerIdList">>,
): Promise<void> {
  // The edit names just the fields that change. The whole list is still sent, with the other
  // groups as they were.
  return groupsEdit((groups) =>
    itemChanged(
      groups,
      (group) => group.stickerGroupId === stickerGroupId,
      (group) => dto.change(group, edit(group)),
    ),
  );
}
