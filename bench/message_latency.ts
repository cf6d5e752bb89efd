import { setTimeout as delay } from "node:timers/promises";
import type { Page } from "@playwright/test";
import { openChat } from "../e2e/open_chat";
import { type Bench, type Figure, median } from "./tools/bench";
import { startRelay } from "./tools/relay";

/** From Enter on one phone to the text on the other's screen, beside two pages that do nothing else. */
export default async function* messageLatency(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const ann = await bench.phone({ server, hasTouch: false }); // else Enter begins a new line
  const bob = await bench.phone({ owner: "bob", server });
  await openChat(ann, bob.name);
  await openChat(bob, ann.name);
  await ann.page.getByRole("textbox", { name: "输入消息" }).focus();
  const value = await enterToScreenMs(ann.page, bob.page);

  const relay = await startRelay();
  for (const phone of [ann, bob]) await phone.lab(barePage, relay.url);
  const floor = await enterToScreenMs(ann.page, bob.page);
  relay.end();
  yield { name: "from Enter to the other's screen", value, floor, unit: "ms" };
}

async function enterToScreenMs(writer: Page, reader: Page): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < 20; round++) {
    const text = `午饭？${round}`;
    await delay(1000); // what the message before has set off is over by then
    await writer.keyboard.type(text, { delay: 60 });
    const entered = await writer.evaluateHandle(enterWatch);
    const seen = await reader.evaluateHandle(textWatch, text);
    await writer.keyboard.press("Enter");
    times.push((await seen.evaluate(({ at }) => at)) - (await entered.evaluate(({ at }) => at)));
  }
  return median(times);
}

/** Notes when the next Enter is pressed, by a clock that all pages share. */
function enterWatch() {
  const at = new Promise<number>((resolve) => {
    const listener = ({ timeStamp }: Event) => resolve(performance.timeOrigin + timeStamp);
    addEventListener("keydown", listener, { capture: true, once: true });
  });
  return { at };
}

/** Notes when a frame shows this text in the open chat. */
function textWatch(text: string) {
  const chat = document.querySelector("[data-page='/chat']") as Element;
  const at = new Promise<number>((resolve) => {
    const observer = new MutationObserver(() => {
      if (!chat.textContent?.includes(text)) return;
      observer.disconnect();
      requestAnimationFrame(() => resolve(performance.timeOrigin + performance.now()));
    });
    observer.observe(chat, { subtree: true, childList: true, characterData: true });
  });
  return { at };
}

/** A line to write in, and a list of what others have written. */
async function barePage(_: unknown, url: string): Promise<void> {
  document.body.innerHTML = `<main data-page="/chat"></main><input>`;
  const input = document.querySelector("input") as HTMLInputElement;
  input.focus();
  const socket = new WebSocket(url);
  socket.onmessage = ({ data }) => {
    const line = document.createElement("p");
    line.textContent = data;
    document.querySelector("main")?.append(line);
  };
  input.onkeydown = ({ key }) => {
    if (key !== "Enter") return;
    socket.send(input.value);
    input.value = "";
  };
  await new Promise((resolve) => {
    socket.onopen = resolve;
  });
}
