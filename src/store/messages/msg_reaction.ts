/*
 * Works out a message's reaction list with my own reaction added or removed, and stores it in a
 * new state.
 */
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import type { VamuxContext } from "~/store/records";

/** Shows or takes back my reaction at once; undo it with the opposite when the server refuses. */
export function msgReactionToggleLocal(
  state: VamuxContext,
  msgId: string,
  emojiId: string,
  remove: boolean,
): VamuxContext {
  const me = state.profile.userId;
  const msg = getMsg(state, msgId);
  const before = msg?.msgPropReaction ?? dto.emptyOf(dto.MsgPropReactionSchema);
  const mine = before.reactionList.find((reaction) => reaction.emojiId === emojiId);
  // Adding needs a reaction that isn't mine yet, removing one that is. A repeated call therefore
  // can't count me twice.
  if (!msg || !me || (mine?.isReaction ?? false) !== remove) return state;

  const others = (mine?.userIdList ?? []).filter((userId) => userId !== me);
  const reaction = dto.make(dto.MsgPropReaction_ReactionSchema, {
    emojiId,
    userIdList: remove ? others : [...others, me],
    userTotalCount: (mine?.userTotalCount ?? 0n) + (remove ? -1n : 1n),
    isReaction: !remove,
  });
  // A changed reaction keeps its position, and a new emoji goes to the end.
  const reactionList = mine
    ? before.reactionList.map((each) => (each === mine ? reaction : each))
    : [...before.reactionList, reaction];
  // Taking back the only reaction brings its count from 1 to 0, and the emoji leaves the list.
  const msgPropReaction = dto.change(before, {
    reactionList: reactionList.filter((each) => each !== reaction || each.userTotalCount > 0n),
  });
  return msgUpsert(state, msgId, { msgPropReaction }, { overwrite: true });
}
