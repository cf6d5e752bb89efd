import { throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { action } from "~/store/event_bus";
import { msgReactionToggleLocal } from "~/store/messages/msg_reaction";
import { currentState, emit, registerReducer, updateState } from "~/store/store";
import { EmojiUseAction } from "./emoji";

/** Adds my reaction to a message or takes it back. It shows at once, and stays until the server has answered. */
export class MsgReactionAction extends action<{ msgId: string; emojiId: string }>() {}

/** Asks who reacted with one emoji. */
export class MsgReactionUserLoadAction extends action<
  { msgId: string; emojiId: string },
  dto.MsgReactionUserGetResp
>() {}

export function msgReactionReducersRegister() {
  /** By message and emoji. A second one at the same time could overtake the first. */
  const underway = new Set<string>();

  registerReducer(MsgReactionAction, async ({ msgId, emojiId }) => {
    const reaction = `${msgId} ${emojiId}`;
    if (underway.has(reaction)) return;
    underway.add(reaction);
    const reactionsNow = () =>
      getMsg(currentState(), msgId)?.msgPropReaction ?? dto.emptyOf(dto.MsgPropReactionSchema);
    const { msgPropReactionVersion, reactionList } = reactionsNow();
    const isRemove = reactionList.some((each) => each.emojiId === emojiId && each.isReaction);
    updateState((state) => msgReactionToggleLocal(state, msgId, emojiId, isRemove));
    if (!isRemove) emit(new EmojiUseAction({ emojiId }));

    try {
      await throwingApiClient.msgReaction({ msgId, emojiId, isRemove });
    } catch (error) {
      // What the server has told of them since is true, though its answer got lost.
      if (reactionsNow().msgPropReactionVersion === msgPropReactionVersion) {
        updateState((state) => msgReactionToggleLocal(state, msgId, emojiId, !isRemove));
      }
      throw error;
    } finally {
      underway.delete(reaction);
    }
  });

  registerReducer(MsgReactionUserLoadAction, async ({ msgId, emojiId }) => {
    const answer = await throwingApiClient.msgReactionUserGet({ msgId, emojiId });
    updateState((state) => msgUpsert(state, msgId, { msgPropReaction: answer.msgPropReaction }));
    return answer;
  });
}
