/** What the server's notices change, by the kind of their content. A new one is a line here. */

import { chatUnreadOperationId } from "~/actions/chat_list/read_report";
import { OnlineDeviceListRefreshAction } from "~/actions/me/device";
import { UserProfileLoadAction } from "~/actions/me/user";
import { ChatBatchFetchAction } from "~/actions/records";
import { serverNowMs } from "~/base/clock";
import * as dto from "~/dto";
import {
  rtcHistoryRefresh,
  rtcInvitationAdd,
  rtcInvitationRemove,
} from "~/store/calls/rtc_invitation";
import {
  chatDraftTake,
  chatUpdateTake,
  chatUsersTake,
  groupMembersLeave,
  groupMembersRefresh,
} from "~/store/chat_list/chat_notices";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import { rtcRoomCardTake } from "~/store/entries/rtc_room_upsert";
import { onlineDevicesRefresh, ownRecordTake, typingTake } from "~/store/me/user_notices";
import { chatUnreadTake } from "~/store/messages/chat_unread";
import { msgMentionsReadBy } from "~/store/messages/mention";
import { msgsApplyDelete, msgsRecall } from "~/store/messages/msg_status";
import type { VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { loginConfirmOpen } from "./login_confirm";
import { logout } from "./logout";

type Body = Extract<dto.MsgContent["body"], { case: string }>;
type ContentOf<Kind> = Extract<Body, { case: Kind }>["value"];

type PushReducers = {
  readonly [Kind in Body["case"]]?: (
    state: VamuxContext,
    content: ContentOf<Kind>,
    notice: dto.Msg,
  ) => VamuxContext;
};
type PushEffects = {
  readonly [Kind in Body["case"]]?: (content: ContentOf<Kind>, notice: dto.Msg) => void;
};

/** They change the state and do nothing else: many of them may make one new state together. */
export const pushReducerTable: PushReducers = {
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
    notice.operationUniqueId === chatUnreadOperationId ? state : chatUnreadTake(state, notice),
  chatDraftUpdateNotify: chatDraftTake,

  groupMemberJoin: groupMembersRefresh,
  groupManagerUpdateNotify: groupMembersRefresh,
  groupTransferNotify: groupMembersRefresh,
  groupMemberQuit: (state, { userIdList, source }, { msgBase }) =>
    groupMembersLeave(state, msgBase.chatId, userIdList, source),
  groupMemberJoinRevokeNotify: (state, { userIdList }, { msgBase }) =>
    groupMembersLeave(state, msgBase.chatId, userIdList, dto.GroupQuitSource.BY_REMOVE),

  rtcRoomCard: rtcRoomCardTake,
  rtcRoomInvitation: (state, invitation, { msgId }) => rtcInvitationAdd(state, msgId, invitation),
  rtcRoomInvitationCancel: (state, { invitationMsgId, userIdList }) => {
    const isForMe = userIdList.includes(state.profile.userId);
    return rtcHistoryRefresh(isForMe ? rtcInvitationRemove(state, invitationMsgId) : state);
  },
  rtcRoomJoinConfirm: (state, { invitationMsgId }) =>
    rtcHistoryRefresh(rtcInvitationRemove(state, invitationMsgId)),
  rtcRoomCreateNotify: rtcHistoryRefresh,
};

/** What happens besides, once the state is set: actions, pages, timers. */
export const pushEffectTable: PushEffects = {
  // It may have been the latest of its chat, and the one before it never have come here.
  updateDelete: (_, { msgBase }) =>
    emit(new ChatBatchFetchAction({ chatIds: [msgBase.chatId], force: true })),
  userLoginNotify: () => emit(new OnlineDeviceListRefreshAction()),
  userLogoutNotify({ userLoginId }) {
    if (userLoginId === currentState().profile.userAuthInfo.userLoginId) void logout();
    else emit(new OnlineDeviceListRefreshAction());
  },
  userLoginAutoPhoneConfirmNotify({ autoPhoneSession, autoPhoneExpiresAt }) {
    // It may have lapsed while this phone was away.
    if (!autoPhoneSession || Number(autoPhoneExpiresAt) <= serverNowMs()) return;
    loginConfirmOpen(autoPhoneSession, "AUTO_PHONE_LOGIN_CONFIRM");
  },
  userPermissionUpdateNotify: () => emit(new UserProfileLoadAction()),
};

const kinds = new Map(
  dto.MsgContentSchema.fields.flatMap((field) =>
    field.oneof && field.fieldKind === "message"
      ? [[field.number as dto.MsgType, { name: field.localName, schema: field.message }]]
      : [],
  ),
);

type Reducer = (state: VamuxContext, content: unknown, notice: dto.Msg) => VamuxContext;
type Effect = (content: unknown, notice: dto.Msg) => void;

/** The change that a message makes besides being there; nothing for one that only says something. */
export function pushReducerOf(
  notice: dto.Msg,
): ((state: VamuxContext) => VamuxContext) | undefined {
  const reduce = entryFor(pushReducerTable, notice) as Reducer | undefined;
  return reduce && ((state) => reduce(state, contentOf(notice), notice));
}

export function pushEffectRun(notice: dto.Msg): void {
  (entryFor(pushEffectTable, notice) as Effect | undefined)?.(contentOf(notice), notice);
}

function entryFor(table: PushReducers | PushEffects, { msgBase }: dto.Msg): unknown {
  const kind = kinds.get(msgBase.msgType);
  return kind && table[kind.name as Body["case"]];
}

/** The type says what a notice is, also when it has nothing more to tell. */
function contentOf({ msgBase, msgContent }: dto.Msg): unknown {
  const kind = kinds.get(msgBase.msgType);
  if (msgContent.body.case === kind?.name) return msgContent.body.value;
  return kind && dto.emptyOf(kind.schema);
}
