import { getEmoji } from "~/store/entries/lookup";
import { useStoreSelector } from "./useStoreSelector";

/** An emoji by its id, or by its name when the id is unknown. */
export function useEmoji(emojiId?: string, emojiName = "") {
  return useStoreSelector(
    (state) => getEmoji(state, emojiId) ?? state.emoji.byName.get(emojiName),
    [emojiId, emojiName],
  );
}
