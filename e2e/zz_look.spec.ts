/*
 * Opens two chats as Ann and saves three screenshots, the second after scrolling up by 600 pixels.
 * Fixed waits let the pages settle, and nothing is asserted.
 */
import { test } from "./fixtures";
import { openChat } from "./open_chat";
const shot = "/tmp/bubbles";
test("look", async ({ ann }) => {
  await openChat(ann, "曹雪");
  await ann.page.waitForTimeout(1500);
  await ann.page.screenshot({ path: `${shot}/cao.png` });
  await ann.page.mouse.move(200, 400);
  await ann.page.mouse.wheel(0, -600);
  await ann.page.waitForTimeout(800);
  await ann.page.screenshot({ path: `${shot}/cao2.png` });
  await openChat(ann, "王五");
  await ann.page.waitForTimeout(1000);
  await ann.page.screenshot({ path: `${shot}/wang.png` });
});
