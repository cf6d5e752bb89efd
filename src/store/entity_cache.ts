import { defaultApiClient } from "~/api";
import { grouped } from "~/base/grouped";
import * as dto from "~/dto";
import { missingChatsMark } from "./entries/chat_upsert";
import { missingDepartmentsMark, orgUpsertMany } from "./entries/directory_upsert";
import {
  getChat,
  getDepartment,
  getMsg,
  getOrg,
  getRtcRoom,
  getSticker,
  getUser,
} from "./entries/lookup";
import { rtcRoomUpsertMany } from "./entries/rtc_room_upsert";
import { stickerUpsertMany } from "./entries/sticker_upsert";
import { missingUsersMark } from "./entries/user_upsert";
import { action } from "./event_bus";
import { mentionAllId } from "./messages/mention";
import { msgsApply } from "./messages/msg_arrival";
import { type FetchOptions, RecordLoader } from "./record_loader";
import { UiOrgPatch } from "./records/patch";
import { chatsApply, departmentsApply, usersApply, usersInside } from "./server_records";
import { currentState, emit, updateState } from "./store";

/** Messages have come. Its handler gets the records that they refer to. */
export class MsgReceiveAction extends action<{ msgs: readonly dto.Msg[] }>() {}
/** Rooms have come. Its handler gets the people in them. */
export class RtcRoomUsersLoadAction extends action<{ rtcRooms: readonly dto.RtcRoom[] }>() {}
/** Chats have come, so others may stand at the top of the chat list. */
export class ChatsChangedAction extends action() {}

interface UserFetchOptions extends FetchOptions {
  /** The chats for which a user's membership is wanted too. */
  readonly chatIdsByUser?: ReadonlyMap<string, readonly string[]>;
}

const create = { createIfMissing: true };

const chats = new RecordLoader(
  (chatId) => whole(getChat(currentState(), chatId), "chatBase"),
  async (chatIds, fullInfo) => {
    const itemList = chatIds.map((chatId) => ({ chatId }));
    const answer = await defaultApiClient.chatGet({ itemList, fullInfo });
    if (!answer) return;
    entityCache.putChats(answer.chatList);
    updateState((state) => missingChatsMark(state, chatIds));
  },
);

/** The key is a user's id, or for a user with a membership also the chat's: "u1|c1". */
const users = new RecordLoader(
  (key) => {
    const [userId, chatId] = key.split("|");
    const user = whole(getUser(currentState(), userId), "userBase");
    return chatId === undefined || user?.byChat?.get(chatId)?.chatUserBase ? user : undefined;
  },
  async (keys, fullInfo) => {
    const answer = await defaultApiClient.userGet({ itemList: userItems(keys), fullInfo });
    if (!answer) return;
    entityCache.putUsers(answer.userList);
    const userIds = keys.map((key) => key.split("|")[0] ?? "");
    updateState((state) => missingUsersMark(state, userIds));
  },
);

const departments = new RecordLoader(
  (departmentId) => whole(getDepartment(currentState(), departmentId), "departmentBase"),
  async (departmentIds, fullInfo) => {
    const itemList = departmentIds.map((departmentId) => ({ departmentId }));
    const answer = await defaultApiClient.departmentGet({ itemList, fullInfo });
    if (!answer) return;
    entityCache.putDepartments(answer.departmentList);
    updateState((state) => missingDepartmentsMark(state, departmentIds));
  },
);

const orgs = new RecordLoader(
  (orgId) => whole(getOrg(currentState(), orgId), "orgBase"),
  async (orgIds, fullInfo) => {
    const answer = await defaultApiClient.orgGet({
      itemList: orgIds.map((orgId) => ({ orgId })),
      fullInfo,
    });
    if (answer) entityCache.putOrgs(answer.orgList);
  },
);

const rtcRooms = new RecordLoader(
  (rtcRoomId) => getRtcRoom(currentState(), rtcRoomId),
  async (rtcRoomIds, fullInfo) => {
    const itemList = rtcRoomIds.map((rtcRoomId) => ({ rtcRoomId }));
    const answer = await defaultApiClient.rtcRoomGet({ itemList, fullInfo });
    if (answer) entityCache.putRtcRooms(answer.rtcRoomList);
  },
);

const msgs = new RecordLoader(
  (msgId) => whole(getMsg(currentState(), msgId), "msgBase"),
  async (msgIdList) => {
    const answer = await defaultApiClient.msgGet({ msgIdList: [...msgIdList] });
    if (answer) entityCache.putMsgs(answer.msgList);
  },
);

const stickers = new RecordLoader(
  (stickerId) => getSticker(currentState(), stickerId),
  async (stickerIdList) => {
    const answer = await defaultApiClient.stickerGet({ stickerIdList: [...stickerIdList] });
    if (answer) entityCache.putStickers(answer.stickerList);
  },
);

const loaders = [chats, users, departments, orgs, rtcRooms, msgs, stickers];

/**
 * The way to records by their ids. A fetch asks the server for those that aren't fresh and gives
 * them in the order asked for, or nothing when one can't be had. A put takes what came by another
 * road. The records live in the state, where views select them.
 */
export const entityCache = {
  fetchChats: (chatIds: readonly string[], options?: FetchOptions) => chats.fetch(chatIds, options),

  fetchUsers(userIds: readonly string[], { chatIdsByUser, ...options }: UserFetchOptions = {}) {
    const keys = userIds.flatMap((userId) => userKeys(userId, chatIdsByUser?.get(userId)));
    return users.fetch(userIds, options, keys);
  },

  fetchDepartments: (departmentIds: readonly string[]) => departments.fetch(departmentIds),
  fetchOrgs: (orgIds: readonly string[]) => orgs.fetch(orgIds, { fullInfo: true }),
  fetchRtcRooms: (rtcRoomIds: readonly string[], options?: FetchOptions) =>
    rtcRooms.fetch(rtcRoomIds, options),
  fetchMsgs: (msgIds: readonly string[]) => msgs.fetch(msgIds),
  fetchStickers: (stickerIds: readonly string[]) => stickers.fetch(stickerIds),

  putChats(chatList: readonly dto.Chat[]): void {
    updateState((state) => chatsApply(state, chatList));
    chats.came(chatList.map(({ chatId }) => chatId));
    usersCame(usersInside(chatList));
    emit(new ChatsChangedAction());
    emit(new MsgReceiveAction({ msgs: chatList.flatMap(latestMsg) }));
  },

  putUsers(userList: readonly dto.User[]): void {
    updateState((state) => usersApply(state, userList));
    usersCame(userList);
  },

  putDepartments(departmentList: readonly dto.Department[]): void {
    updateState((state) => departmentsApply(state, departmentList));
    departments.came(departmentList.map(({ departmentId }) => departmentId));
  },

  putOrgs(orgList: readonly dto.Org[]): void {
    const patches = orgList.map((org) => [org.orgId, UiOrgPatch.fromOrg(org)] as const);
    updateState((state) => orgUpsertMany(state, patches, create));
    orgs.came(orgList.map(({ orgId }) => orgId));
  },

  putRtcRooms(rtcRoomList: readonly dto.RtcRoom[]): void {
    updateState((state) => rtcRoomUpsertMany(state, rtcRoomList, create));
    rtcRooms.came(rtcRoomList.map(({ rtcRoomId }) => rtcRoomId));
    emit(new RtcRoomUsersLoadAction({ rtcRooms: rtcRoomList }));
  },

  putStickers(stickerList: readonly dto.Sticker[]): void {
    updateState((state) => stickerUpsertMany(state, stickerList));
    stickers.came(stickerList.map(({ stickerId }) => stickerId));
  },

  putMsgs(msgList: readonly dto.Msg[]): void {
    updateState((state) => msgsApply(state, msgList));
    entityCache.msgsCame(msgList);
    emit(new MsgReceiveAction({ msgs: msgList }));
  },

  /** For messages that have been put into the state with all that belongs to them. */
  msgsCame: (msgList: readonly dto.Msg[]) => msgs.came(msgList.map(({ msgId }) => msgId)),

  /** What came for one member isn't fresh for the next. */
  reset(): void {
    for (const loader of loaders) loader.reset();
  },
};

function usersCame(userList: readonly dto.User[]): void {
  users.came(
    userList.flatMap(({ userId, chatUserList }) => [
      userId,
      ...chatUserList.map(({ chatId }) => `${userId}|${chatId}`),
    ]),
  );
}

/** A push may have told of a record before it came: then it lacks its base. */
function whole<R, B extends keyof R>(record: R | undefined, base: B): R | undefined {
  return record?.[base] === undefined ? undefined : record;
}

function latestMsg({ chatLatestMsg }: dto.Chat): dto.Msg | [] {
  return dto.isSet(chatLatestMsg, "msg") ? chatLatestMsg.msg : [];
}

/** A membership brings its user along. */
function userKeys(userId: string, chatIds: readonly string[] = []): string[] {
  if (userId === mentionAllId) return [];
  const memberships = chatIds.flatMap((chatId) => (chatId ? `${userId}|${chatId}` : []));
  return memberships.length > 0 ? memberships : [userId];
}

function userItems(keys: readonly string[]) {
  const memberships = keys.map((key) => {
    const [userId = "", ...chatIds] = key.split("|");
    return [userId, chatIds] as const;
  });
  return Array.from(grouped(memberships), ([userId, chatIds]) => ({
    userId,
    chatIdList: chatIds.flat(),
  }));
}
