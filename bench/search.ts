import { setTimeout as delay } from "node:timers/promises";
import type { Page } from "@playwright/test";
import { begin } from "../e2e/member";
import { signedInBefore } from "../e2e/signed_in_before";
import { type Bench, type Figure, median } from "./tools/bench";

/** For so long the app waits whether another letter comes. */
const TYPING_PAUSE_MS = 300;

/** From the last letter to the message that it finds among 10,000, beside the mere call that does. */
export default async function* search(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server({ size: { members: 1000, chats: 300, msgs: 10_000 } });
  const phone = await bench.phone({ server });
  const texts = Array.from({ length: 15 }, (_, round) => `第 ${5000 + round} 条`);
  await signedInBefore(phone);
  await phone.page.goto("/");
  await phone.page.getByRole("button", { name: "搜索", exact: true }).click();
  const times: number[] = [];
  for (const text of texts) times.push(await lastLetterToScreenMs(phone.page, text));

  await begin(phone);
  await delay(3000); // what a session begins with is over by then
  const calls = await phone.lab(async ({ api }, searches) => {
    const taken: number[] = [];
    for (const each of searches) {
      const start = performance.now();
      await api.throwingApiClient.msgSearch({ search: each, limit: 3n });
      taken.push(performance.now() - start);
    }
    return taken;
  }, texts);
  const value = median(times) - TYPING_PAUSE_MS;
  yield { name: "from the last letter to the message", value, floor: median(calls), unit: "ms" };
}

async function lastLetterToScreenMs(page: Page, text: string): Promise<number> {
  const field = page.getByRole("searchbox");
  await field.fill("");
  await field.pressSequentially(text.slice(0, -1), { delay: 60 });
  const watch = await page.evaluateHandle(resultWatch, text);
  await field.pressSequentially(text.slice(-1));
  return watch.evaluate(({ ms }) => ms);
}

/** Measures from the next letter to the frame that shows the whole text among the results. */
function resultWatch(text: string) {
  const results = document.querySelector("[data-page='/searchGlobal'] main") as Element;
  const ms = new Promise<number>((resolve) => {
    let start = 0;
    addEventListener("input", () => (start = performance.now()), { capture: true, once: true });
    const observer = new MutationObserver(() => {
      if (!start || !results.textContent?.includes(text)) return;
      observer.disconnect();
      requestAnimationFrame(() => resolve(performance.now() - start));
    });
    observer.observe(results, { subtree: true, childList: true, characterData: true });
  });
  return { ms };
}
