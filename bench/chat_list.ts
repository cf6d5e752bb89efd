import { setTimeout as delay } from "node:timers/promises";
import { signedInBefore } from "../e2e/signed_in_before";
import { type Bench, type Figure, median, slowDown } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";

const languages = { "zh-CN": "", en: ", in English" };

/** Opening the app and going through its chats on a phone whose processor is four times slower than ours. */
export default async function* chatList(bench: Bench): AsyncIterable<Figure> {
  for (const [locale, note] of Object.entries(languages)) {
    const small = await phoneWithChats(bench, 300, locale);
    const starts = [];
    for (let round = 0; round < 9; round++) {
      const page = await small.context.newPage(); // the one before still has the code at hand
      await slowDown(page, 4);
      await page.goto("/", { waitUntil: "commit" });
      starts.push(await page.evaluate(startMs));
      await delay(3000); // as much is kept for the next start as after a longer use
      await page.close();
    }
    const usual = starts.slice(1);
    yield {
      name: `cold start, to the first of 300 chats${note}`,
      value: median(usual.map(({ seen }) => seen)),
      unit: "ms",
    };
    yield {
      name: `cold start, to their latest messages${note}`,
      value: median(usual.map(({ current }) => current)),
      unit: "ms",
    };
    await small.context.close();

    const large = await phoneWithChats(bench, 5000, locale);
    await large.page.goto("/");
    await large.page.locator("li[aria-setsize='5000']").first().waitFor();
    const late = await lateFrames(large.page, { times: 40, distance: -500 });
    yield { name: `frames over 33 ms while scrolling 5,000 chats${note}`, value: late, unit: "%" };
    await large.context.close();
  }
}

async function phoneWithChats(bench: Bench, chats: number, locale: string) {
  const server = await bench.server({ size: { members: 1000, chats, msgs: 3 * chats } });
  const phone = await bench.phone({ server, slowdown: 4, locale });
  await signedInBefore(phone);
  return phone;
}

/** When the first chat was on the screen, and when it showed what was said there last. */
async function startMs(): Promise<{ seen: number; current: number }> {
  const shown = async (selector: string) => {
    while (!document.querySelector(selector)?.checkVisibility({ opacityProperty: true })) {
      await new Promise(requestAnimationFrame);
    }
    return new Promise<number>(requestAnimationFrame);
  };
  return { seen: await shown("li"), current: await shown("li[aria-posinset]") };
}
