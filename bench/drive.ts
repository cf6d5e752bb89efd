/*
 * Measures a folder of 5,000 nodes in two ways: the time from the tap to its rows, and the share
 * of late frames while scrolling it on a slowed phone. The first has the bare search call as its
 * floor, the second a static page with as many rows. openSpace brings a phone to the list that
 * holds the folder, and tapToRowsMs starts from there and goes back unless told to stay. callMs
 * must follow the taps, because it repeats the last search the server was asked for.
 */
import { setTimeout as delay } from "node:timers/promises";
import type { Page } from "@playwright/test";
import { begin } from "../e2e/member";
import type { Phone } from "../e2e/phone";
import { signedInBefore } from "../e2e/signed_in_before";
import type { LocalServer } from "../server";
import { type Bench, type Figure, median } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";

const NODES = 5000;
const largeFolder = "大文件夹";

/** Opening a folder of 5,000 nodes and going through them. */
export default async function* drive(bench: Bench): AsyncIterable<Figure> {
  const size = { members: 20, chats: 20, msgs: 20, driveNodes: NODES };
  const server = await bench.server({ size });
  const phone = await bench.phone({ server });
  await openSpace(phone);
  const taps: number[] = [];
  for (let round = 0; round < 20; round++) taps.push(await tapToRowsMs(phone.page));
  const floor = await callMs(phone, server);
  yield { name: "from the tap on a folder to its rows", value: median(taps), floor, unit: "ms" };

  const slow = await bench.phone({ server, slowdown: 4 });
  await openSpace(slow);
  // Stays in the folder, whose rows are scrolled next.
  await tapToRowsMs(slow.page, false);
  const strokes = { times: 40, distance: -500 };
  const value = await lateFrames(slow.page, strokes);
  await slow.page.goto("about:blank");
  await slow.page.setContent(barePage());
  const bare = await lateFrames(slow.page, strokes);
  yield {
    name: "frames over 33 ms while scrolling 5,000 nodes",
    value,
    floor: bare,
    unit: "%",
  };
}

async function openSpace(phone: Phone): Promise<void> {
  await signedInBefore(phone);
  await phone.page.goto("/");
  await phone.page.getByRole("button", { name: "云盘" }).tap();
  await phone.page.getByRole("button", { name: "个人空间" }).tap();
  await phone.page.getByText(largeFolder).waitFor();
  await delay(3000); // what a session begins with is over by then
}

async function tapToRowsMs(page: Page, goesBack = true): Promise<number> {
  // The watch has to be in place before the tap, or the click that starts its clock would be
  // missed.
  const watch = await page.evaluateHandle(rowsWatch);
  await page.getByRole("button", { name: largeFolder }).first().tap();
  const ms = await watch.evaluate(({ ms }) => ms);
  if (goesBack) await page.goBack();
  await delay(500);
  return ms;
}

/** Measures from the next tap to the frame that shows the rows of another list. */
function rowsWatch() {
  const lists = document.querySelector("[data-page='/home/drive/normal']") as Element;
  // The count is also the index of the next list: with two lists now, the folder's rows are
  // awaited in lists[2].
  const before = lists.querySelectorAll("ul").length;
  const ms = new Promise<number>((resolve) => {
    let start = 0;
    // Capturing on the window starts the clock before handlers further down the page do their
    // work.
    addEventListener("click", () => (start = performance.now()), { capture: true, once: true });
    const observer = new MutationObserver(() => {
      const list = lists.querySelectorAll("ul")[before];
      if (!list?.querySelector("li")) return;
      observer.disconnect();
      // The observer runs before the new rows are painted, so the clock stops in the next
      // animation frame.
      requestAnimationFrame(() => resolve(performance.now() - start));
    });
    observer.observe(lists, { subtree: true, childList: true });
  });
  // Wrapped in an object because evaluateHandle would wait for a bare promise, and the tap that
  // settles it comes later.
  return { ms };
}

/** The mere call that gets the rows. */
async function callMs(phone: Phone, server: LocalServer): Promise<number> {
  // Read before the phone begins anew, so that no later search can take its place.
  const request = server.asked("driveNodeSearch").at(-1);
  await begin(phone);
  await delay(3000);
  const calls = await phone.lab(
    async ({ api }, parentDriveNodeIdList) => {
      const taken: number[] = [];
      for (let round = 0; round < 20; round++) {
        const start = performance.now();
        await api.throwingApiClient.driveNodeSearch({ parentDriveNodeIdList, limit: 30n });
        taken.push(performance.now() - start);
      }
      return taken;
    },
    [...(request?.parentDriveNodeIdList ?? [])],
  );
  return median(calls);
}

/** As many rows of the same height, and no code. */
function barePage(): string {
  const row = (_: unknown, index: number) => `<li style="height:68px">记录 ${index}.txt</li>`;
  // 5,000 rows of 68 px make a list 340,000 px high.
  const rows = Array.from({ length: NODES }, row).join("");
  return `<meta name="viewport" content="width=device-width"><ul>${rows}</ul>`;
}
