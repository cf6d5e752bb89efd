import { type BrowserContext, chromium } from "@playwright/test";
import { findChromium } from "../scripts/chromium.mjs";
import { startServer } from "../server";
import { Phone, phoneDevice } from "./phone";
import servePages from "./serve_pages";

/** A picture of the app as it is: the chat list and, beside it, an open chat. */
export async function pictureTake(path: string): Promise<void> {
  const endPages = await servePages();
  const timezoneId = afternoon();
  process.env.TZ = timezoneId;
  const server = await startServer({ log: () => {} });
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const baseURL = process.env.PAGES_URL;
    const ann = await Phone.of(
      "ann",
      await browser.newContext({ ...phoneDevice, timezoneId, baseURL }),
      server,
    );
    await ann.signIn();
    const chat = ann.page.getByRole("button", { name: "新版本小分队" });
    await chat.waitFor();
    const chatList = await screen(ann);
    await chat.click();
    await ann.page.locator("[data-page='/chat'] [contenteditable]").waitFor();
    await sideBySide(await browser.newContext({ deviceScaleFactor: 2 }), path, [
      chatList,
      await screen(ann),
    ]);
  } finally {
    await browser.close();
    await server.stop();
    await endPages();
  }
}

/** A time zone in which it is about four o'clock, since nobody chats at night. */
function afternoon(): string {
  const ahead = Math.min(16 - new Date().getUTCHours(), 14);
  return `Etc/GMT${ahead > 0 ? "-" : "+"}${Math.abs(ahead)}`; // the signs are the other way round there
}

/** Once pictures have come and nothing moves any more. */
async function screen({ page }: Phone): Promise<string> {
  await page.waitForLoadState("networkidle");
  await page.waitForTimeout(500);
  const picture = await page.screenshot({ animations: "disabled" });
  return `data:image/png;base64,${picture.toString("base64")}`;
}

async function sideBySide(context: BrowserContext, path: string, screens: readonly string[]) {
  const page = await context.newPage();
  const images = screens.map((url) => `<img src="${url}">`).join("");
  await page.setContent(`<style>
    body { display: inline-flex; gap: 24px; margin: 0; padding: 12px }
    img { width: 300px; border-radius: 20px; box-shadow: 0 0 0 1px #8886 }
  </style>${images}`);
  await page.locator("body").screenshot({ path, omitBackground: true });
}
