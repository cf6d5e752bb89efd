/*
 * Fetches the emoji list from the server, merges its entries into the store and keeps their ids in
 * the order received.
 */
import { defaultApiClient as api } from "../api";
import { emojiUpsert } from "../store/emoji_upsert";
import { action } from "../store/event_bus";
import { registerReducer, updateState } from "../store/store";

/** Loads the organisation's set of emoji. */
export class EmojiInitListLoadAction extends action() {}

export function emojiReducersRegister() {
  registerReducer(EmojiInitListLoadAction, async () => {
    const answer = await api.emojiInitListGet({});
    // Without an answer the store stays as it was.
    if (!answer) return;
    const initIdList = answer.emojiList.map(({ emojiId }) => emojiId);
    updateState((state) => {
      const next = emojiUpsert(state, answer.emojiList);
      // Built on `next`, since building on `state` would lose the emoji just merged.
      return next.with({ emoji: next.emoji.with({ initIdList }) });
    });
  });
}
