/*
 * Keeps two emoji lists in the store: the organisation's set under `emoji`, and the recently used
 * ones in the member's `profile`. Both loads run through `untilLoaded` and change the store only
 * when there is an answer. A use is reported to the server first, and moves to the front here only
 * once that has succeeded.
 */
import { untilLoaded } from "~/actions/connected";
import { defaultApiClient } from "~/api";
import * as dto from "~/dto";
import { emojiUpsert } from "~/store/entries/emoji_upsert";
import { action } from "~/store/event_bus";
import type { VamuxContext } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";

/** Loads the organisation's set of emoji. */
export class EmojiInitListLoadAction extends action() {}
/** Loads which ones I used last. */
export class EmojiInfoLoadAction extends action() {}
/** I have used one, so it leads the list of those. */
export class EmojiUseAction extends action<{ emojiId: string }>() {}

export function emojiReducersRegister() {
  registerReducer(
    EmojiInitListLoadAction,
    untilLoaded(async () => {
      const answer = await defaultApiClient.emojiInitListGet({});
      if (answer) updateState((state) => initListSet(state, answer.emojiList));
      return answer;
    }),
  );

  registerReducer(
    EmojiInfoLoadAction,
    untilLoaded(async () => {
      const answer = await defaultApiClient.userEmojiInfoGet({});
      if (answer) userEmojiInfoSet(answer.userEmojiInfo);
      return answer;
    }),
  );

  registerReducer(EmojiUseAction, async ({ emojiId }) => {
    if (!(await defaultApiClient.userEmojiUse({ emojiId }))) return;
    // Read after the await, so a list that was loaded meanwhile is built upon. A profile without
    // any info starts from an empty one.
    const info = currentState().profile.userEmojiInfo ?? dto.emptyOf(dto.UserEmojiInfoSchema);
    // A Set keeps the first place of a duplicate: using b with [a, b, c] gives [b, a, c].
    const emojiRecentUsedIdList = [...new Set([emojiId, ...info.emojiRecentUsedIdList])];
    userEmojiInfoSet(dto.change(info, { emojiRecentUsedIdList }));
  });
}

function initListSet(state: VamuxContext, emojiList: readonly dto.Emoji[]): VamuxContext {
  const initIdList = emojiList.map(({ emojiId }) => emojiId);
  const next = emojiUpsert(state, emojiList);
  // Built on `next`, since `state` lacks what was just upserted.
  return next.with({ emoji: next.emoji.with({ initIdList }) });
}

function userEmojiInfoSet(userEmojiInfo: dto.UserEmojiInfo): void {
  updateState((state) => state.with({ profile: state.profile.with({ userEmojiInfo }) }));
}
