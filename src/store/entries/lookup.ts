/** Records of the state by their id. A missing id finds nothing. */
import type * as dto from "~/dto";
import type { UiChat, UiUser, VamuxContext } from "~/store/records";

type Id = string | undefined;
type RtcRoomTold = Pick<dto.RtcRoom, "rtcRoomId" | "rtcRoomBase">;

export const getChat = (state: VamuxContext, chatId: Id) => state.chat.byId.get(chatId ?? "");
export const getUser = (state: VamuxContext, userId: Id) => state.user.byId.get(userId ?? "");
export const getMsg = (state: VamuxContext, msgId: Id) => state.msg.byId.get(msgId ?? "");
export const getOrg = (state: VamuxContext, orgId: Id) => state.org.byId.get(orgId ?? "");
export const getEmoji = (state: VamuxContext, emojiId: Id) => state.emoji.byId.get(emojiId ?? "");
export const getDepartment = (state: VamuxContext, departmentId: Id) =>
  state.department.byId.get(departmentId ?? "");
export const getSticker = (state: VamuxContext, stickerId: Id) =>
  state.sticker.byId.get(stickerId ?? "");
export const getRtcRoom = (state: VamuxContext, rtcRoomId: Id) =>
  state.rtc.roomById.get(rtcRoomId ?? "");
/** A room as it is now, or as a message has told of it. */
export const rtcRoomBaseOf = (state: VamuxContext, told: RtcRoomTold) =>
  getRtcRoom(state, told.rtcRoomId)?.rtcRoomBase ?? told.rtcRoomBase;
export const getDriveUpload = (state: VamuxContext, uploadId: Id) =>
  state.drive.uploadById.get(uploadId ?? "");

/** Downloads go by the key of what they belong to: `msgDownloadKey` or `driveDownloadKey`. */
export const getDownloadItem = (state: VamuxContext, key: Id) =>
  state.downloadManager.itemById.get(key ?? "");
export const msgDownloadKey = (msgId: string) => `msg:${msgId}`;
export const driveDownloadKey = (driveNodeId: string) => `drive:${driveNodeId}`;

/** The server has described itself to the member who is signed in. */
export const isSessionRunning = (state: VamuxContext) => state.appInfo.init.serverVersion !== "";

export function getCurrentChat(state: VamuxContext) {
  return getChat(state, state.uiMessagePage.currentChatId);
}

export function getUserDepartment(state: VamuxContext, user: UiUser | undefined) {
  return getDepartment(state, user?.userBase?.departmentId);
}

/** Whom I talk to in a private chat; in the one with myself, me. */
export function privateChatPeerId(state: VamuxContext, chat: UiChat | undefined) {
  const members = chat?.chatBase?.privateBase;
  return members?.minUserId === state.profile.userId ? members.maxUserId : members?.minUserId;
}

export function privateChatPeer(state: VamuxContext, chat: UiChat | undefined) {
  return getUser(state, privateChatPeerId(state, chat));
}

export function chatLatestMsg(state: VamuxContext, chat: UiChat | undefined) {
  return getMsg(state, chat?.msgList?.last()?.msgId);
}
