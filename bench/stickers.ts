/*
 * Measures the longest gap between frames after each of two taps: one opens the sticker panel, the
 * other a group of 500 stickers in it. The stickers are made through the server before the chat is
 * opened. Both figures come from the same frame loop in the page, and the second tap needs the
 * panel that the first has opened.
 */
import { openChat } from "../e2e/open_chat";
import type { LocalServer } from "../server";
import type { Bench, Figure } from "./tools/bench";

const stickerCount = 500;

/** Opening the panel and a large group of stickers in it, on a processor four times slower than ours. */
export default async function* stickers(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const phone = await bench.phone({ server, slowdown: 4 });
  await collect(server, phone.phoneNumber);
  await openChat(phone, "李四");
  const { page } = phone;
  await page.waitForTimeout(2000);

  /** The longest time after a tap in which nothing was painted. */
  const longestPause = async (tap: () => Promise<void>) => {
    // Left running without `await`, so that the loop watches frames while the tap happens.
    const measured = page.evaluate(async () => {
      let [last, longest] = [performance.now(), 0];
      const end = last + 1500;
      // The end is checked only after a frame, so a pause that runs past it counts in full: with
      // frames at 1400 and 2000 ms after the start, the gap is 600.
      while (last < end) {
        const now = await new Promise<number>(requestAnimationFrame);
        longest = Math.max(longest, now - last);
        last = now;
      }
      return longest;
    });
    await tap();
    return measured;
  };
  const panel = await longestPause(() => page.getByRole("button", { name: "表情" }).tap());
  yield { name: "longest pause while the panel opens", value: panel, unit: "ms" };
  const group = await longestPause(() => page.getByRole("tab", { name: "我的表情包" }).tap());
  yield { name: `longest pause while ${stickerCount} stickers open`, value: group, unit: "ms" };
}

/** Makes so many favourites. */
async function collect(server: LocalServer, phoneNumber: string): Promise<void> {
  const me = server.as(phoneNumber);
  // A list taken once, before the loop, so stickers made below do not join the images that are
  // reused.
  const known = [...server.world.stickers.values()];
  for (let i = 0; i < stickerCount; i++) {
    // The images repeat in turn: with 40 known ones, the sticker at `i` = 40 gets the first image
    // again.
    const stickerImage = known[i % known.length]?.stickerImage;
    const { sticker } = await me.stickerCreate({ stickerImage });
    await me.userStickerInfoAdd({ stickerGroupId: "favorite", stickerId: sticker.stickerId });
  }
}
