/*
 * Measures how soon a tapped picture appears in the gallery and how smoothly 100 large photos are
 * swiped through. An album is sent to the phone's chat through the server, each message with a
 * small picture and the 12-megapixel original. The opening times come from the newest picture; the
 * swipes begin at the oldest. The last figure repeats the swipes on a bare page, which replaces
 * the app and therefore has to come at the end.
 */
import { setTimeout as delay } from "node:timers/promises";
import type { Page } from "@playwright/test";
import * as dto from "~/dto";
import { signedInBefore } from "../e2e/signed_in_before";
import type { LocalServer } from "../server";
import { msgWith } from "../server/testing/messages";
import { type Bench, type Figure, median } from "./tools/bench";
import { fling, lateFrames } from "./tools/late_frames";
import { paintPhoto } from "./tools/photos";

/**
 * Also sets the number of swipes: 99 lead from the first of 100 photos to the last.
 */
const photoCount = 100;
/** Slowly enough for each to show as it was taken. */
const swipes = { times: photoCount - 1, distance: -250, sideways: true, restMs: 400 };

/** Looking at photos of 12 megapixels on a phone whose processor is four times slower than ours. */
export default async function* gallery(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const phone = await bench.phone({ server, slowdown: 4 });
  const { page } = phone;
  await signedInBefore(phone);
  const photo = await paintPhoto(page, 4000, 3000);
  await album(server, phone.phoneNumber, photo, await paintPhoto(page, 1024, 768));
  await page.goto("/");
  await page.getByRole("button", { name: "王五", exact: true }).tap();
  await page.locator("[data-page='/chat']:not([data-moving])").waitFor();
  // The newest picture is the one tapped first, so it has to be in the chat before the timing
  // starts.
  await page.locator("[data-page='/chat'] li img").last().waitFor();

  yield {
    name: "from the tap on a picture to the picture",
    value: await openingMs(page),
    unit: "ms",
  };

  await fling(page, { times: 60, distance: 440 }); // up to the first one
  await delay(2000);
  await pictures(page).first().tap();
  await page.locator("[data-page='/media/gallery']:not([data-moving])").waitFor();
  const late = await lateFrames(page, swipes);
  yield { name: `frames over 33 ms while swiping through ${photoCount}`, value: late, unit: "%" };

  await barePhotos(page, photo);
  const lateBare = await lateFrames(page, swipes);
  yield { name: "the same on a page of mere photos", value: lateBare, unit: "%" };
}

const pictures = (page: Page) => page.getByRole("button", { name: "[图片]" });

/** 王五 has sent the same photo again and again, untouched. To the app each is another one. */
async function album(server: LocalServer, phoneNumber: string, photo: Buffer, large: Buffer) {
  const sender = server.as("13800138003");
  const { userId } = server.as(phoneNumber);
  const { chatId } = (await sender.privateCreateOrGet({ userId })).chat;
  for (let i = 0; i < photoCount; i++) {
    // The sizes given here have to match the two photos painted above, 1024 by 768 and 4000 by
    // 3000. Both files are added anew for every message, under a name with its number.
    const image = dto.make(dto.FileImageSchema, {
      image: server.world.files.add(`${i}.jpeg`, "image/jpeg", large),
      imageWidth: 1024n,
      imageHeight: 768n,
      imageOrigin: server.world.files.add(`${i}.jpeg`, "image/jpeg", photo),
      imageOriginWidth: 4000n,
      imageOriginHeight: 3000n,
    });
    await sender.msgSend({ chatId, ...msgWith({ case: "image", value: { image } }) });
  }
}

/** Opens the newest picture again and again. */
async function openingMs(page: Page): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < 9; round++) {
    await delay(500);
    // Started but not awaited, so that the listener is waiting when the tap comes. The clock runs
    // from the event's own time stamp, which shares its origin with performance.now().
    const opened = page.evaluate(async () => {
      const tappedAt = await new Promise<number>((resolve) => {
        const options = { once: true, capture: true };
        addEventListener("pointerup", ({ timeStamp }) => resolve(timeStamp), options);
      });
      // An image that failed to load also counts as complete, but its natural width stays 0.
      const isShown = (picture: HTMLImageElement) => picture.complete && picture.naturalWidth > 0;
      for (;;) {
        await new Promise(requestAnimationFrame);
        const [picture] = document.querySelectorAll<HTMLImageElement>(
          "[data-page='/media/gallery'] img",
        );
        if (picture && isShown(picture)) return performance.now() - tappedAt;
      }
    });
    await pictures(page).last().tap();
    times.push(await opened);
    // The gallery must have come to rest before going back, and be gone before the next round, or
    // its old picture would end that round's wait at once.
    await page.locator("[data-page='/media/gallery']:not([data-moving])").waitFor();
    await page.goBack();
    await page.locator("[data-page='/media/gallery']").waitFor({ state: "detached" });
  }
  return median(times);
}

/** The same photos side by side, on a page that does nothing else. */
async function barePhotos(page: Page, photo: Buffer): Promise<void> {
  await page.goto("about:blank");
  // One photo fills the screen, and scroll-snap-stop keeps a swipe from passing more than one, so
  // the same 99 swipes fit this page too.
  await page.setContent(`<!doctype html><meta name="viewport" content="width=device-width"><style>
    body { display: flex; margin: 0; overflow: auto; scroll-snap-type: x mandatory }
    img { flex: none; width: 100vw; height: 100vh; object-fit: contain;
          scroll-snap-align: start; scroll-snap-stop: always }
  </style>`);
  await page.evaluate(
    async ({ base64, photoCount }) => {
      // A Buffer cannot be handed to the page as it is, so the photo travels as base64 and becomes
      // a blob again here.
      const photo = await (await fetch(`data:image/jpeg;base64,${base64}`)).blob();
      for (let i = 0; i < photoCount; i++) {
        const image = new Image();
        // Each image gets a URL of its own, though all of them share one blob, so that they count
        // as different pictures as in the album.
        image.src = URL.createObjectURL(photo);
        image.decoding = "async";
        document.body.append(image);
      }
    },
    { base64: photo.toString("base64"), photoCount },
  );
  await page.locator("img").first().waitFor();
  await delay(1000);
}
