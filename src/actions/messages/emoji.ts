import { defaultApiClient as api } from "~/api";
import * as dto from "~/dto";
import { emojiUpsert } from "~/store/entries/emoji_upsert";
import { action } from "~/store/event_bus";
import { currentState, registerReducer, updateState } from "~/store/store";

/** Loads the organisation's set of emoji. */
export class EmojiInitListLoadAction extends action() {}
/** Loads which ones I used last. */
export class EmojiInfoLoadAction extends action() {}
/** I have used one, so it leads the list of those. */
export class EmojiUseAction extends action<{ emojiId: string }>() {}

export function emojiReducersRegister() {
  registerReducer(EmojiInitListLoadAction, async () => {
    const answer = await api.emojiInitListGet({});
    if (!answer) return;
    const initIdList = answer.emojiList.map(({ emojiId }) => emojiId);
    updateState((state) => {
      const next = emojiUpsert(state, answer.emojiList);
      return next.with({ emoji: next.emoji.with({ initIdList }) });
    });
  });

  registerReducer(EmojiInfoLoadAction, async () => {
    const answer = await api.userEmojiInfoGet({});
    if (answer) userEmojiInfoSet(answer.userEmojiInfo);
  });

  registerReducer(EmojiUseAction, async ({ emojiId }) => {
    if (!(await api.userEmojiUse({ emojiId }))) return;
    const info = currentState().profile.userEmojiInfo ?? dto.emptyOf(dto.UserEmojiInfoSchema);
    const emojiRecentUsedIdList = [...new Set([emojiId, ...info.emojiRecentUsedIdList])];
    userEmojiInfoSet(dto.change(info, { emojiRecentUsedIdList }));
  });
}

function userEmojiInfoSet(userEmojiInfo: dto.UserEmojiInfo): void {
  updateState((state) => state.with({ profile: state.profile.with({ userEmojiInfo }) }));
}
