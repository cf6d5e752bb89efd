import { setTimeout as delay } from "node:timers/promises";
import type { Page } from "@playwright/test";
import { signedInBefore } from "../e2e/signed_in_before";
import type { LocalServer } from "../server";
import { grow } from "../server/demo/growth";
import { photo } from "../server/demo/media";
import { msgWith, textMsg } from "../server/testing/messages";
import { type Bench, type Figure, median } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";

const msgCount = 2000;

/** Reading a long chat on a phone whose processor is four times slower than ours. */
export default async function* chatPage(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const phone = await bench.phone({ server, slowdown: 4 });
  await talk(server, phone.phoneNumber);
  await signedInBefore(phone);
  const { page } = phone;
  await page.goto("/");

  const long = await openingMs(page, "李四", `第 ${msgCount} 条`);
  yield { name: "opened, from tap to newest message", value: long, unit: "ms" };

  const menu = await menuMs(page);
  yield { name: "menu of a message, from the long press", value: menu, unit: "ms" };

  const late = await lateFrames(page, { times: 50, distance: 500 });
  yield { name: "frames over 33 ms while scrolling up", value: late, unit: "%" };

  await back(page);
  await page.getByRole("button", { name: "王五", exact: true }).tap();
  await page.locator("[data-page='/chat']:not([data-moving])").waitFor();
  const latePictures = await lateFrames(page, { times: 50, distance: 500 });
  yield { name: "the same where there are only pictures", value: latePictures, unit: "%" };

  const me = server.world.member(phone.userId);
  grow(server.world, me, { members: 10_000, chats: 0, msgs: 0 });
  await back(page);
  const crowded = await openingMs(page, "全体成员", "加入群聊");
  yield { name: "the same with a notice that names 10,000 people", value: crowded, unit: "ms" };

  await bareTalk(page);
  const lateBare = await lateFrames(page, { times: 50, distance: 500 });
  yield { name: "frames over 33 ms on a page of mere text", value: lateBare, unit: "%" };
}

const textOf = (i: number) => `第 ${i} 条，${"说来话长".repeat(i % 9)}`;

/** 李四 has written much to this member, and 王五 has sent an album. All of it has been read. */
async function talk(server: LocalServer, phoneNumber: string): Promise<void> {
  const reader = server.as(phoneNumber);
  const tell = async (phoneOfWriter: string, msgs: readonly ReturnType<typeof msgWith>[]) => {
    const writer = server.as(phoneOfWriter);
    const { chatId } = (await writer.privateCreateOrGet({ userId: reader.userId })).chat;
    const msgIdList: string[] = [];
    for (const msg of msgs) msgIdList.push((await writer.msgSend({ chatId, ...msg })).msgId);
    await reader.msgRead({ msgIdList });
  };
  await tell(
    "13800138002",
    Array.from({ length: msgCount }, (_, index) => textMsg(textOf(index + 1))),
  );
  await tell(
    "13800138003",
    Array.from({ length: 300 }, (_, index) => {
      const image = photo(server.world, ["morning", "evening", "night"][index % 3] ?? "");
      return msgWith({ case: "image", value: { image } });
    }),
  );
}

/** What 李四 has written, as high as in the chat, on a page that does nothing else. It shows the end. */
async function bareTalk(page: Page): Promise<void> {
  const texts = Array.from({ length: msgCount }, (_, index) => textOf(index + 1));
  const lines = texts.map((text) => `<p style="margin: 32px 62px">${text}</p>`).join("");
  await page.goto("about:blank");
  await page.setContent(
    `<!doctype html><meta name="viewport" content="width=device-width">${lines}`,
  );
  await page.evaluate(() => scrollTo(0, document.documentElement.scrollHeight));
}

/** By the phone's own key: a tap would only stop the messages while they still fly on. */
async function back(page: Page): Promise<void> {
  await page.goBack();
  await page.locator("[data-page='/chat']").waitFor({ state: "detached" });
}

/** Opens a chat again and again. Tells how long it takes from the tap until this text is laid out. */
async function openingMs(page: Page, chatName: string, text: string): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < 9; round++) {
    if (round > 0) await back(page);
    await delay(500);
    const opened = page.evaluate(async (text) => {
      const tappedAt = await new Promise<number>((resolve) => {
        const options = { once: true, capture: true };
        addEventListener("pointerup", ({ timeStamp }) => resolve(timeStamp), options);
      });
      for (;;) {
        await new Promise(requestAnimationFrame);
        const rows = [...document.querySelectorAll("[data-page='/chat'] li")];
        const newest = rows.find(({ textContent }) => textContent.includes(text));
        if (newest && newest.getBoundingClientRect().left < innerWidth) {
          return performance.now() - tappedAt;
        }
      }
    }, text);
    await page.getByRole("button", { name: chatName, exact: true }).tap();
    times.push(await opened);
    await page.locator("[data-page='/chat']:not([data-moving])").waitFor();
  }
  return median(times);
}

/** Opens the menu of a message again and again. Tells how long it takes once the long press is recognised. */
async function menuMs(page: Page): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < 9; round++) {
    const opened = page.evaluate(async () => {
      const recognisedAt = await new Promise<number>((resolve) => {
        const options = { once: true, capture: true };
        addEventListener("contextmenu", ({ timeStamp }) => resolve(timeStamp), options);
      });
      while (!document.querySelector("[role=menu]")?.clientHeight) {
        await new Promise(requestAnimationFrame);
      }
      return performance.now() - recognisedAt;
    });
    await page
      .getByText(`第 ${msgCount - round} 条`)
      .last()
      .click({ button: "right" });
    times.push(await opened);
    await page.goBack();
    await page.getByRole("menu").waitFor({ state: "detached" });
  }
  return median(times);
}
