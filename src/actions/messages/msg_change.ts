/** What I do to messages that stand in a chat. They change when the server tells so. */
import { throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import { getChat } from "~/store/entries/lookup";
import { isMsgLocalOnly } from "~/store/entries/msg_predicates";
import { action } from "~/store/event_bus";
import { msgTurnedTo } from "~/store/messages/msg_pending";
import { msgsApplyDelete } from "~/store/messages/msg_status";
import { currentState, registerReducer, updateState } from "~/store/store";

/**
 * Goes to the server as it is and leaves the store untouched, so a failed call has nothing here to
 * roll back.
 */
export class MsgPinAction extends action<{ msgId: string; isUnpin: boolean }>() {}
export class MsgRecallAction extends action<{ msgIds: readonly string[] }>() {}

/** Deletes messages for me alone. Those that never reached the server go at once. */
export class MsgDeleteAction extends action<{
  chatId: string;
  msgIds: readonly string[];
}>() {}

export function msgChangeReducersRegister() {
  registerReducer(MsgPinAction, async ({ msgId, isUnpin }) => {
    await throwingApiClient.msgPin({ msgId, isUnpin });
  });

  registerReducer(MsgRecallAction, async ({ msgIds }) => {
    await throwingApiClient.msgRecall({ msgIdList: [...msgIds] });
  });

  registerReducer(MsgDeleteAction, async ({ chatId, msgIds }) => {
    const state = currentState();
    // An id for which msgTurnedTo gives nothing drops out here. One such id among several doesn't
    // stop the rest, and the refusal comes only when none is left or the chat isn't known.
    const msgs = msgIds.flatMap((msgId) => msgTurnedTo(state, msgId) ?? []);
    if (!getChat(state, chatId) || msgs.length === 0) throw new Refusal();

    const unsent = msgs.filter(isMsgLocalOnly);
    // The controllers are taken from the messages found above, so uploads are cancelled before
    // their messages go from the store.
    for (const { uploadController } of unsent.flatMap((msg) => msg.uploadList ?? [])) {
      uploadController?.cancel();
    }
    const unsentIds = unsent.map(({ msgId }) => msgId);
    if (unsentIds.length > 0) updateState((now) => msgsApplyDelete(now, chatId, unsentIds));

    // Built from the messages found, not from the ids asked for. Of three with one unsent, that
    // one goes locally and two ids go out in a single call. If it fails, the action fails, but the
    // unsent one is already gone.
    const msgIdList = msgs.flatMap((msg) => (isMsgLocalOnly(msg) ? [] : msg.msgId));
    if (msgIdList.length > 0) await throwingApiClient.msgDelete({ msgIdList });
  });
}
