/** Gets records from the server by their ids. They reach the state, from where views select them. */
import { grouped } from "~/base/grouped";
import { entityCache, RtcRoomUsersLoadAction } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { onStoreReset, registerReducer } from "~/store/store";

export class ChatBatchFetchAction extends action<{
  chatIds: readonly string[];
  fullInfo?: boolean;
  force?: boolean;
}>() {}

export class UserFetchAction extends action<{
  userIds: readonly string[];
  /** The chats in which a user's membership is wanted too. */
  chatIdsByUser?: ReadonlyMap<string, readonly string[]>;
  fullInfo?: boolean;
}>() {}

export class DepartmentFetchAction extends action<{ departmentIds: readonly string[] }>() {}
export class OrgFetchAction extends action<{ orgIds: readonly string[] }>() {}
export class MsgFetchAction extends action<{ msgIds: readonly string[] }>() {}
export class StickersFetchAction extends action<{ stickerIds: readonly string[] }>() {}
export class RtcRoomFetchAction extends action<{
  rtcRoomIds: readonly string[];
  force?: boolean;
}>() {}

export function recordReducersRegister() {
  // Handed over without its object, so `reset` must work without relying on `this`.
  onStoreReset(entityCache.reset);

  // The remaining fields go to the cache as they are, so a field added to the action reaches
  // fetchChats with no change here. The same holds for users and rooms below.
  registerReducer(ChatBatchFetchAction, async ({ chatIds, ...options }) => {
    await entityCache.fetchChats(chatIds, options);
  });
  registerReducer(UserFetchAction, async ({ userIds, ...options }) => {
    await entityCache.fetchUsers(userIds, options);
  });
  registerReducer(RtcRoomFetchAction, async ({ rtcRoomIds, ...options }) => {
    await entityCache.fetchRtcRooms(rtcRoomIds, options);
  });
  // This action is declared beside the entity cache, and its handler calls back into that cache:
  // rooms name their members only by id, and the user records have to be fetched separately.
  registerReducer(RtcRoomUsersLoadAction, async ({ rtcRooms }) => {
    // Turns the rooms into a map from user to chats, so that each user is asked for once. If user
    // 7 is in the rooms of chats 1 and 2, the pairs [7, 1] and [7, 2] become 7 → [1, 2].
    const chatIdsByUser = grouped(
      rtcRooms.flatMap(({ rtcRoomMemberList, rtcRoomBase }) =>
        rtcRoomMemberList.map(
          ({ rtcRoomMemberBase }) => [rtcRoomMemberBase.userId, rtcRoomBase.chatId] as const,
        ),
      ),
    );
    // Members with an empty user id are left out of the request, though the map may still hold an
    // entry for them.
    const userIds = [...chatIdsByUser.keys()].filter(Boolean);
    await entityCache.fetchUsers(userIds, { chatIdsByUser });
  });
  registerReducer(DepartmentFetchAction, async ({ departmentIds }) => {
    await entityCache.fetchDepartments(departmentIds);
  });
  registerReducer(OrgFetchAction, async ({ orgIds }) => {
    await entityCache.fetchOrgs(orgIds);
  });
  registerReducer(MsgFetchAction, async ({ msgIds }) => {
    await entityCache.fetchMsgs(msgIds);
  });
  registerReducer(StickersFetchAction, async ({ stickerIds }) => {
    await entityCache.fetchStickers(stickerIds);
  });
}
