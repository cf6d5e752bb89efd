import { setTimeout as delay } from "node:timers/promises";
import type { Page } from "@playwright/test";
import type { Phone } from "../../e2e/phone";
import { median } from "./bench";
import { startRelay } from "./relay";

interface Talk {
  readonly writer: Phone;
  readonly reader: Phone;
  /** The name of the page on which texts show. */
  readonly page: string;
  /** What sends the text, and how that is done. */
  readonly event: "keydown" | "click";
  readonly send: (page: Page) => Promise<void>;
}

/**
 * The usual time until a text shows on the other's screen. The writer's caret stands where one writes. `floor`
 * is that of two pages that do nothing else; they take the place of the app's.
 */
export async function textLatency(talk: Talk): Promise<{ value: number; floor: number }> {
  const value = await sentToScreenMs(talk);
  const relay = await startRelay();
  for (const phone of [talk.writer, talk.reader]) {
    await phone.lab(barePage, { url: relay.url, page: talk.page, event: talk.event });
  }
  const floor = await sentToScreenMs(talk);
  relay.end();
  return { value, floor };
}

async function sentToScreenMs({ writer, reader, page, event, send }: Talk): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < 20; round++) {
    const text = `午饭？${round}`;
    await delay(1000); // what the message before has set off is over by then
    await writer.page.keyboard.type(text, { delay: 60 });
    const sent = await writer.page.evaluateHandle(eventWatch, event);
    const seen = await reader.page.evaluateHandle(textWatch, { text, page });
    await send(writer.page);
    times.push((await seen.evaluate(({ at }) => at)) - (await sent.evaluate(({ at }) => at)));
  }
  return median(times);
}

/** Notes when this happens next, by a clock that all pages share. */
function eventWatch(event: string) {
  const at = new Promise<number>((resolve) => {
    const listener = ({ timeStamp }: Event) => resolve(performance.timeOrigin + timeStamp);
    addEventListener(event, listener, { capture: true, once: true });
  });
  return { at };
}

/** Notes when a frame shows this text on the page. */
function textWatch({ text, page }: { text: string; page: string }) {
  const chat = document.querySelector(`[data-page='${page}']`) as Element;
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

/** A line to write in, a button, and a list of what others have written. */
async function barePage(
  _: unknown,
  { url, page, event }: { url: string; page: string; event: string },
): Promise<void> {
  document.body.innerHTML = `<main data-page="${page}"></main><input><button>发送</button>`;
  const input = document.querySelector("input") as HTMLInputElement;
  input.focus();
  const socket = new WebSocket(url);
  socket.onmessage = ({ data }) => {
    const line = document.createElement("p");
    line.textContent = data;
    document.querySelector("main")?.append(line);
  };
  document.body.addEventListener(event, (happened) => {
    if (happened instanceof KeyboardEvent && happened.key !== "Enter") return;
    socket.send(input.value);
    input.value = "";
    input.focus();
  });
  await new Promise((resolve) => {
    socket.onopen = resolve;
  });
}
