/** Who has read a message. */
import { defaultApiClient, throwingApiClient } from "~/api";
import { RequestBatcher } from "~/base/request_batcher";
import type * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { action } from "~/store/event_bus";
import { mentionsToAsk, msgMentionReadSet } from "~/store/messages/mention";
import { currentState, onStoreReset, registerReducer, updateState } from "~/store/store";

export class MsgReadUserLoadAction extends action<{ msgId: string }, dto.MsgReadUserGetResp>() {}

/** Asks it for the people whom one of my messages mentions. */
export class MsgMentionReadLoadAction extends action<{ msgId: string }>() {}

export function msgReadUsersReducersRegister() {
  registerReducer(MsgReadUserLoadAction, async ({ msgId }) => {
    // Without a userIdList this asks about all readers. The answer's msgPropRead goes into the
    // store and the whole answer to the caller; if the call throws, neither happens.
    const answer = await throwingApiClient.msgReadUserGet({ msgId });
    updateState((state) => msgUpsert(state, msgId, { msgPropRead: answer.msgPropRead }));
    return answer;
  });

  // A message that comes by several roads at once is asked about once.
  const batcher = new RequestBatcher<string>(async (msgIds) => {
    // Each distinct id still makes its own request: m1, m1, m2 become two, which run side by side.
    await Promise.all([...new Set(msgIds)].map(mentionReadLoad));
  });
  onStoreReset(() => batcher.reset());
  registerReducer(MsgMentionReadLoadAction, ({ msgId }) => batcher.add(msgId));
}

async function mentionReadLoad(msgId: string): Promise<void> {
  // Worked out when the batch runs, not when the id was added, so it goes by what the store holds
  // by then.
  const userIdList = mentionsToAsk(getMsg(currentState(), msgId));
  // An empty list must not go out, for the server would take it for everybody.
  if (userIdList.length === 0) return;
  const answer = await defaultApiClient.msgReadUserGet({ msgId, userIdList });
  // Without an answer nothing is stored.
  if (answer) updateState((state) => msgMentionReadSet(state, msgId, userIdList, answer));
}
