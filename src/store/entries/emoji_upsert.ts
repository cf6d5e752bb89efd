/*
 * Stores emoji by id, then enters the merged records under their names, so both indexes share one
 * object. Names are added but not taken away.
 */
import * as dto from "~/dto";
import type { VamuxContext } from "~/store/records";
import { entriesUpsert, setFieldsTaken } from "./upsert";

/** Emoji are found by their id and by each of their names, in every language. */
export function emojiUpsert(state: VamuxContext, emojis: readonly dto.Emoji[]): VamuxContext {
  const byId = entriesUpsert(
    state.emoji.byId,
    emojis.map((emoji) => [emoji.emojiId, emoji] as const),
    { createIfMissing: true },
    () => dto.emptyOf(dto.EmojiSchema),
    setFieldsTaken,
  );
  const byName = state.emoji.byName.withMutations((names) => {
    for (const { emojiId } of emojis) {
      // Read back from `byId` because the incoming emoji may lack fields that the stored one
      // keeps. An emoji with an empty id was skipped there and isn't found.
      const emoji = byId.get(emojiId);
      if (!emoji) continue;
      for (const name of [emoji.emojiName, ...Object.values(emoji.emojiNameI18n)]) {
        // Of two emoji with the same name, the later one takes it.
        names.set(name, emoji);
      }
    }
  });
  return state.with({ emoji: state.emoji.with({ byId, byName }) });
}
