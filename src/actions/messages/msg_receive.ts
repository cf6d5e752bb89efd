/** Messages have come, by whatever road: what they refer to is loaded beside them. */

import {
  ChatBatchFetchAction,
  DepartmentFetchAction,
  MsgFetchAction,
  RtcRoomFetchAction,
  StickersFetchAction,
  UserFetchAction,
} from "~/actions/records";
import type * as dto from "~/dto";
import { entityCache, MsgReceiveAction } from "~/store/entity_cache";
import { getMsg } from "~/store/entries/lookup";
import { isMsgSentByMe } from "~/store/entries/msg_predicates";
import { msgTextOf } from "~/store/messages/mention";
import { UiMsg, type VamuxContext } from "~/store/records";
import { currentState, emit, registerReducer } from "~/store/store";
import { MsgMentionReadLoadAction } from "./msg_read_users";
import { MsgReferences } from "./msg_references";

export function msgReceiveReducersRegister() {
  registerReducer(MsgReceiveAction, ({ msgs }) => {
    if (msgs.length === 0) return;
    entityCache.msgsCame(msgs);
    // Taken after msgsCame, so that unknownReaders sees the store as that call has left it.
    const state = currentState();
    for (const msgId of unknownReaders(state, msgs)) emit(new MsgMentionReadLoadAction({ msgId }));
    msgReferencesFetch(msgs);
  });
}

/**
 * Starts the loading and returns without waiting for it. All six actions are emitted even when
 * their lists are empty, and the ids may include an empty one, as from a message that quotes
 * nothing.
 */
export function msgReferencesFetch(msgs: readonly dto.Msg[]): void {
  const found = new MsgReferences(msgs);
  // The sets become arrays for the action, and the keys of the same map serve as the list of
  // users. Bob seen in c and c2 gives one user id with both chats beside it.
  const chatIdsByUser = new Map(
    Array.from(found.chatIdsByUser, ([userId, chatIds]) => [userId, [...chatIds]]),
  );
  emit(new MsgFetchAction({ msgIds: [...found.quotedMsgIds] }));
  emit(new UserFetchAction({ userIds: [...chatIdsByUser.keys()], chatIdsByUser }));
  emit(new ChatBatchFetchAction({ chatIds: [...found.chatIds] }));
  emit(new DepartmentFetchAction({ departmentIds: [...found.departmentIds] }));
  emit(new StickersFetchAction({ stickerIds: [...found.stickerIds] }));
  emit(new RtcRoomFetchAction({ rtcRoomIds: [...found.rtcRoomIds] }));
}

/** My messages that mention people of whom I don't know yet whether they have read them. */
function unknownReaders(state: VamuxContext, msgs: readonly dto.Msg[]): string[] {
  return msgs.map(UiMsg.fromMsg).flatMap((msg) => {
    const isMentioning = Boolean(msgTextOf(msg)?.mentionUserList.length);
    // Looks at the stored entry, not at the message that has come. An empty list there counts as
    // known too; only undefined leads to a question.
    const isKnown = getMsg(state, msg.msgId)?.mentionUserList !== undefined;
    // An id passes when all three hold: the message mentions somebody, it is mine, and nothing is
    // stored yet. Otherwise the empty array makes flatMap drop it.
    return isMentioning && isMsgSentByMe(state, msg) && !isKnown ? msg.msgId : [];
  });
}
