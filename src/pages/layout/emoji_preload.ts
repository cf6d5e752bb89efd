import { delayMs } from "~/base/delay";
import { whenIdle } from "~/common/when_idle";
import { getEmoji } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { downloadToTempFile } from "~/transfer";

/** So long the start has the network and the processor to itself. */
const START_MS = 5000;
/** Browsers open few connections to a server, and what someone looks at needs some. */
const AT_ONCE = 2;

/** Fetches the organisation's emoji while nothing else happens, so that their panel opens with sharp ones. */
export function emojiPreload(): void {
  storeEffect(
    (state) => state.emoji.initIdList,
    (emojiIds) => {
      let isWanted = true;
      if (emojiIds?.length) void fetchAll(emojiIds, () => isWanted);
      return () => {
        isWanted = false;
      };
    },
  );
}

async function fetchAll(emojiIds: readonly string[], isWanted: () => boolean): Promise<void> {
  await delayMs(START_MS);
  for (let begin = 0; begin < emojiIds.length; begin += AT_ONCE) {
    await whenIdle();
    if (!isWanted()) return;
    const images = emojiIds
      .slice(begin, begin + AT_ONCE)
      .map((emojiId) => getEmoji(currentState(), emojiId)?.emojiImage);
    await Promise.all(images.map((image) => image && downloadToTempFile(image.image)));
  }
}
