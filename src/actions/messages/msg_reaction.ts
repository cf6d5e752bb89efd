import { defaultApiClient as api } from "~/api";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { action } from "~/store/event_bus";
import { msgReactionToggleLocal } from "~/store/messages/msg_reaction";
import { currentState, emit, registerReducer, updateState } from "~/store/store";
import { EmojiUseAction } from "./emoji";

/** Adds my reaction to a message or takes it back. It shows at once. */
export class MsgReactionAction extends action<{
  msgId: string;
  emojiId: string;
  onSuccess: () => void;
  onError: () => void;
}>() {}

/** Asks who reacted with one emoji. */
export class MsgReactionUserLoadAction extends action<{
  msgId: string;
  emojiId: string;
  onLoaded: (answer: dto.MsgReactionUserGetResp) => void;
}>() {}

export function msgReactionReducersRegister() {
  registerReducer(MsgReactionAction, async ({ msgId, emojiId, onSuccess, onError }) => {
    const reactions = getMsg(currentState(), msgId)?.msgPropReaction?.reactionList ?? [];
    const isRemove = reactions.some((each) => each.emojiId === emojiId && each.isReaction);
    updateState((state) => msgReactionToggleLocal(state, msgId, emojiId, isRemove));
    if (!isRemove) emit(new EmojiUseAction({ emojiId }));

    if (await api.msgReaction({ msgId, emojiId, isRemove })) return onSuccess();
    updateState((state) => msgReactionToggleLocal(state, msgId, emojiId, !isRemove));
    onError();
  });

  registerReducer(MsgReactionUserLoadAction, async ({ msgId, emojiId, onLoaded }) => {
    const answer = await api.msgReactionUserGet({ msgId, emojiId });
    if (!answer) return;
    const { msgPropReaction, reactionUserIdList } = answer;
    updateState((state) => msgUpsert(state, msgId, { msgPropReaction }));
    onLoaded(answer);
    await entityCache.fetchUsers(reactionUserIdList);
  });
}
