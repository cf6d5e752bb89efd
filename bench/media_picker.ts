/*
 * Measures how soon a picker fills its first screen from 200 photos, and then how smoothly the
 * list scrolls. The photos lie in a temporary folder that is removed even when a step fails. The
 * page's own clock starts at the `change` event of the file input and stops once the visible tiles
 * have pictures. Scrolling is measured afterwards, on the list that this leaves open.
 */
import { linkSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Page } from "@playwright/test";
import { openChat } from "../e2e/open_chat";
import type { Bench, Figure } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";
import { paintPhoto } from "./tools/photos";

/** 200 photos of 12 megapixels to choose from, on a phone whose processor is four times slower than ours. */
export default async function* mediaPicker(bench: Bench): AsyncIterable<Figure> {
  const phone = await bench.phone({ slowdown: 4 });
  const { page } = phone;
  await openChat(phone, "李四");
  const folder = mkdtempSync(join(tmpdir(), "photos-"));
  try {
    const photos = await takePhotos(page, folder);
    await page.getByRole("button", { name: "更多" }).tap();
    // The wait begins before the tap, since a chooser that opened earlier would be missed.
    const asked = page.waitForEvent("filechooser");
    await page.getByRole("button", { name: "相册" }).tap();
    // Not awaited yet: its listener has to be in the page before `setFiles` sets off the `change`
    // event, and awaiting it here would block forever.
    const shown = page.evaluate(firstScreenMs);
    await (await asked).setFiles(photos);
    yield { name: "from 200 photos to a screen full of them", value: await shown, unit: "ms" };
    // A negative distance moves the finger up, from 650 to 250, which scrolls the list towards its
    // end.
    const late = await lateFrames(page, { times: 20, distance: -400 });
    yield { name: "frames over 33 ms while scrolling them", value: late, unit: "%" };
  } finally {
    rmSync(folder, { recursive: true });
  }
}

/** The same photo under many names. */
async function takePhotos(page: Page, folder: string): Promise<string[]> {
  const original = join(folder, "photo.jpg");
  writeFileSync(original, await paintPhoto(page, 4000, 3000));
  return Array.from({ length: 200 }, (_, index) => {
    const copy = join(folder, `${index}.jpg`);
    // Hard links give one file 200 names, so its bytes are on the disk only once.
    linkSync(original, copy);
    return copy;
  });
}

/** From the choice to the frame in which every tile on the screen has its picture. */
async function firstScreenMs(): Promise<number> {
  // Capturing on the window hears the event before handlers further down the tree, so their work
  // counts in the time.
  await new Promise((resolve) =>
    addEventListener("change", resolve, { once: true, capture: true }),
  );
  const start = performance.now();
  const isFull = () => {
    const tiles = [...document.querySelectorAll("[data-page='/media/picker'] li [role=checkbox]")];
    // Tiles that start in the lowest 110 pixels are left out: in a window 800 high, only those
    // whose top is above 690 count.
    const seen = tiles.filter((tile) => tile.getBoundingClientRect().top < innerHeight - 110);
    // `every` is true of an empty list, so without the check of the length the wait would end
    // before any tile exists.
    return (
      seen.length > 0 &&
      seen.every((tile) => tile.parentElement?.parentElement?.querySelector("img"))
    );
  };
  while (!isFull()) await new Promise(requestAnimationFrame);
  return performance.now() - start;
}
