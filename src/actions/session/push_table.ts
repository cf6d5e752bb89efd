/** What the server's notices change, by the kind of their content. A new one is a line here. */

import { ChatCustomGroupRefreshAction } from "~/actions/chat_list/chat_custom_group";
import { chatUnreadOperationId } from "~/actions/chat_list/read_report";
import { OnlineDeviceListRefreshAction } from "~/actions/me/device";
import { UserProfileLoadAction } from "~/actions/me/user";
import { StickerInfoLoadAction } from "~/actions/messages/sticker";
import { ChatBatchFetchAction } from "~/actions/records";
import { serverNowMs } from "~/base/clock";
import { oncePerTurn } from "~/base/debouncer";
import * as dto from "~/dto";
import {
  rtcHistoryRefresh,
  rtcInvitationAdd,
  rtcInvitationAnswered,
  rtcInvitationRemove,
} from "~/store/calls/rtc_invitation";
import {
  chatDraftTake,
  chatUpdateTake,
  chatUsersTake,
  groupMembersJoin,
  groupMembersLeave,
  groupMembersRefresh,
} from "~/store/chat_list/chat_notices";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import { rtcRoomCardTake } from "~/store/entries/rtc_room_upsert";
import { onlineDevicesRefresh, ownRecordTake, typingTake } from "~/store/me/user_notices";
import { chatUnreadTake } from "~/store/messages/chat_unread";
import { msgMentionsReadBy } from "~/store/messages/mention";
import { joinedUserIds } from "~/store/messages/msg_kinds";
import { msgsApplyDelete, msgsRecall } from "~/store/messages/msg_status";
import type { VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { loginConfirmOpen } from "./login_confirm";
import { logoutFollow } from "./logout";

type PushReducers = {
  readonly [Kind in dto.MsgKind]?: (
    state: VamuxContext,
    content: dto.MsgContents[Kind],
    notice: dto.Msg,
  ) => VamuxContext;
};
type PushEffects = {
  readonly [Kind in dto.MsgKind]?: (content: dto.MsgContents[Kind], notice: dto.Msg) => void;
};

/** They change the state and do nothing else: many of them may make one new state together. */
const pushReducerTable: PushReducers = {
  updateRecall: (state, { msgIdList }) => msgsRecall(state, msgIdList),
  updateDelete: (state, { msgIdList }, { msgBase }) =>
    msgsApplyDelete(state, msgBase.chatId, msgIdList),
  updatePropRead: (state, { itemList }) =>
    msgUpsertMany(
      state,
      itemList.map(({ msgId, msgPropRead }) => [msgId, { msgPropRead }]),
    ),
  updatePropPin: (state, { itemList }) =>
    msgUpsertMany(
      state,
      itemList.map(({ msgId, msgPropPin }) => [msgId, { msgPropPin }]),
    ),
  updatePropReaction: (state, { itemList }) =>
    msgUpsertMany(
      state,
      itemList.map(({ msgId, msgPropReaction }) => [msgId, { msgPropReaction }]),
    ),

  userUpdateNotify: ownRecordTake,
  userLoginNotify: onlineDevicesRefresh,
  userLogoutNotify: onlineDevicesRefresh,
  userTyping: (state, typing, { msgBase }) => typingTake(state, msgBase.chatId, typing),
  userMsgRead: (state, { msgIdList }, { msgBase }) =>
    msgMentionsReadBy(state, msgIdList, msgBase.senderId),

  chatUpdateNotify: chatUpdateTake,
  chatUserUpdateNotify: chatUsersTake,
  chatUnreadUpdateNotify: (state, notice) =>
    chatUnreadTake(state, notice, {
      isFromHere: notice.operationUniqueId === chatUnreadOperationId,
    }),
  chatDraftUpdateNotify: chatDraftTake,

  groupAnnouncement: (state, _, { msgId, msgBase }) =>
    chatUpsert(state, msgBase.chatId, { group: { groupLatestAnnouncementId: msgId } }),
  // Old requests come once more when someone has decided about them.
  groupMemberJoinRequest: (state, { isConfirmed }, { msgId, msgBase }) =>
    isConfirmed
      ? state
      : chatUpsert(state, msgBase.chatId, { group: { groupLatestJoinRequestId: msgId } }),
  groupMemberJoin: (state, joined, { msgBase }) =>
    groupMembersJoin(state, msgBase.chatId, joinedUserIds(joined)),
  groupManagerUpdateNotify: membersRefresh,
  groupTransferNotify: membersRefresh,
  groupMemberQuit: (state, { userIdList, source }, { msgBase }) =>
    groupMembersLeave(state, msgBase.chatId, userIdList, source),
  groupMemberJoinRevokeNotify: (state, { userIdList }, { msgBase }) =>
    groupMembersLeave(state, msgBase.chatId, userIdList, dto.GroupQuitSource.BY_REMOVE),

  rtcRoomCard: rtcRoomCardTake,
  rtcRoomInvitation: (state, invitation, { msgId }) =>
    rtcHistoryRefresh(rtcInvitationAdd(state, msgId, invitation)),
  rtcRoomInvitationCancel: (state, { invitationMsgId, userIdList }) => {
    const isForMe = userIdList.includes(state.profile.userId);
    return rtcHistoryRefresh(isForMe ? rtcInvitationRemove(state, invitationMsgId) : state);
  },
  rtcRoomJoinConfirm: (state, { invitationMsgId }) =>
    rtcHistoryRefresh(rtcInvitationAnswered(state, invitationMsgId)),
  rtcRoomCreateNotify: rtcHistoryRefresh,
};

function membersRefresh(state: VamuxContext, _: unknown, { msgBase }: dto.Msg): VamuxContext {
  return groupMembersRefresh(state, msgBase.chatId);
}

/** What happens besides, once the state is set: actions, pages, timers. */
const pushEffectTable: PushEffects = {
  updateRecall({ msgIdList }, { msgBase }) {
    const chat = getChat(currentState(), msgBase.chatId);
    // The announcement before it is the latest one again.
    if (!msgIdList.includes(chat?.group?.groupLatestAnnouncementId ?? "")) return;
    emit(new ChatBatchFetchAction({ chatIds: [msgBase.chatId], force: true }));
  },
  // It may have been the latest of its chat, and the one before it never have come here.
  updateDelete: (_, { msgBase }) =>
    emit(new ChatBatchFetchAction({ chatIds: [msgBase.chatId], force: true })),
  userLoginNotify: () => emit(new OnlineDeviceListRefreshAction()),
  userLogoutNotify({ userLoginId }) {
    if (userLoginId === currentState().profile.userAuthInfo.userLoginId) void logoutFollow();
    else emit(new OnlineDeviceListRefreshAction());
  },
  userLoginAutoPhoneConfirmNotify({ autoPhoneSession, autoPhoneExpiresAt }) {
    // It may have lapsed while this phone was away.
    if (!autoPhoneSession || Number(autoPhoneExpiresAt) <= serverNowMs()) return;
    loginConfirmOpen(autoPhoneSession, "AUTO_PHONE_LOGIN_CONFIRM");
  },
  userPermissionUpdateNotify: () => emit(new UserProfileLoadAction()),
  userStickerInfoUpdateNotify({ userStickerInfoVersion }) {
    const { userStickerInfo } = currentState().profile;
    if (userStickerInfoVersion !== userStickerInfo?.userStickerInfoVersion) stickerInfoLoad();
  },

  chatCustomGroupInfoUpdateNotify({ chatCustomGroupInfoVersion }) {
    const { chatCustomGroupInfo } = currentState().chat;
    const isNews = chatCustomGroupInfoVersion !== chatCustomGroupInfo.chatCustomGroupInfoVersion;
    if (isNews) chatCustomGroupsRefresh();
  },

  groupMemberJoin: (joined, { msgBase }) => membershipChange(msgBase.chatId, joinedUserIds(joined)),
  groupMemberQuit: ({ userIdList }, { msgBase }) => membershipChange(msgBase.chatId, userIdList),
  groupMemberJoinRevokeNotify: ({ userIdList }, { msgBase }) =>
    membershipChange(msgBase.chatId, userIdList),
};

// Many such notices may have been missed: one look at what has become of it is enough.
const stickerInfoLoad = oncePerTurn(() => emit(new StickerInfoLoadAction()));
const chatCustomGroupsRefresh = oncePerTurn(() => emit(new ChatCustomGroupRefreshAction()));

/**
 * For who joins a group, all of it may be different. The open one shows how many are in it, and one without a
 * name goes by who they are. One that is over for me stays as I knew it.
 */
function membershipChange(chatId: string, userIds: readonly string[]): void {
  const state = currentState();
  const chat = getChat(state, chatId);
  if (chat?.group?.isRemoved !== undefined) return;
  const isMine = userIds.includes(state.profile.userId);
  const isOpen = chatId === state.uiMessagePage.currentChatId;
  const isUnnamed = chat?.chatBase?.groupBase.groupName === "";
  if (isMine || isOpen || isUnnamed) {
    emit(new ChatBatchFetchAction({ chatIds: [chatId], force: true }));
  }
}

type Reducer = (state: VamuxContext, content: unknown, notice: dto.Msg) => VamuxContext;
type Effect = (content: unknown, notice: dto.Msg) => void;

/** The change that a message makes besides being there; nothing for one that only says something. */
export function pushReducerOf(
  notice: dto.Msg,
): ((state: VamuxContext) => VamuxContext) | undefined {
  const body = dto.msgBodyOf(notice);
  const reduce = body && (pushReducerTable[body.case] as Reducer | undefined);
  return reduce && ((state) => reduce(state, body.value, notice));
}

export function pushEffectRun(notice: dto.Msg): void {
  const body = dto.msgBodyOf(notice);
  if (body) (pushEffectTable[body.case] as Effect | undefined)?.(body.value, notice);
}
