/** I deleted a message that was on its way or had failed, but the server had got it after all. */

import { defaultApiClient, throwingApiClient } from "~/api";
import { delayMs } from "~/base/delay";
import { refusalOf } from "~/base/refusal";
import type * as dto from "~/dto";
import { MsgReceiveAction } from "~/store/entity_cache";
import { isMsgDeleted } from "~/store/entries/msg_predicates";
import { msgsApply, pendingMsgsRemove } from "~/store/messages/msg_arrival";
import { pendingMsgOf } from "~/store/messages/msg_pending";
import type { VamuxContext } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";

const RETRY_MS = 3000;

export function unwantedMsgsReducersRegister() {
  /** The same message may come by several roads. */
  const beingDeleted = new Set<string>();
  registerReducer(MsgReceiveAction, async ({ msgs }) => {
    const state = currentState();
    const unwanted = msgs.filter(
      ({ msgId, msgBase }) =>
        isMsgDeleted(pendingMsgOf(state, msgBase)) && !beingDeleted.has(msgId),
    );
    if (unwanted.length === 0) return;
    for (const { msgId } of unwanted) beingDeleted.add(msgId);
    await msgsDelete(unwanted);
    // While I am out of a group the server passes over what I wrote there. It comes again once I am back.
    for (const { msgId } of unwanted) beingDeleted.delete(msgId);
  });
}

async function msgsDelete(msgs: readonly dto.Msg[]): Promise<void> {
  const msgIdList = msgs.map(({ msgId }) => msgId);
  const { userId } = currentState().profile;
  while (currentState().profile.userId === userId) {
    const outcome = await throwingApiClient.msgDelete({ msgIdList }).catch(refusalOf);
    if (typeof outcome === "object") return;
    // When it refuses, it keeps them: they have to show again.
    const kept = outcome === undefined ? undefined : await defaultApiClient.msgGet({ msgIdList });
    if (kept) return updateState((state) => msgsShow(state, msgs, kept.msgList));
    await delayMs(RETRY_MS);
  }
}

function msgsShow(
  state: VamuxContext,
  unwanted: readonly dto.Msg[],
  msgs: readonly dto.Msg[],
): VamuxContext {
  const pending = unwanted.flatMap(({ msgBase }) => pendingMsgOf(state, msgBase) ?? []);
  return msgsApply(pendingMsgsRemove(state, pending), msgs);
}
