/*
 * Opens messages on the page that shows one text alone, first by a double click and then through
 * the menu entry "选择文本". The long text serves to check scrolling, selecting and closing, the short
 * one to check that the open page follows a recall.
 */
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { numbers, talk } from "./talk";

test("a text stands alone and whole, to read it and to copy a part", async ({
  server,
  ann,
  bob,
}) => {
  const { say } = await talk(server, bob, ann);
  const [, secretId = ""] = await say(numbers(1, 1500).join(" "), "secret");
  await openChat(ann, bob.name);
  const { page } = ann;
  const chat = page.locator("[data-page='/chat']");
  // Matches only while `data-moving` is absent, so steps that use it wait until the page has come
  // to rest.
  const detail = page.locator("[data-page='/chat/message/detail']:not([data-moving])");
  const selected = () => page.evaluate(() => getSelection()?.toString());

  await expect(chat.getByRole("button", { name: "查看更多" })).toBeVisible();
  await chat
    .getByText("1 2 3")
    .last()
    .dblclick({ position: { x: 20, y: 20 } });
  const text = detail.getByText("1 2 3").last();
  await expect(text).toContainText("1499 1500");
  // Bottom edge of the text as seen in the viewport. It shrinks as the page scrolls down, so below
  // 844 the end has come up, and above 2000 the beginning is back.
  const end = async () => {
    const { y = 0, height = 0 } = (await text.boundingBox()) ?? {};
    return y + height;
  };
  await page.mouse.wheel(0, 100_000);
  await expect.poll(end).toBeLessThan(844);
  await page.mouse.wheel(0, -100_000);
  await expect.poll(end).toBeGreaterThan(2000);

  const { x, y } = (await text.boundingBox()) ?? { x: 0, y: 0 };
  await page.mouse.move(x, y + 10);
  await page.mouse.down();
  await page.mouse.move(x + 150, y + 10);
  await page.mouse.up();
  await expect.poll(selected).toMatch(/^1 2 3/);
  await text.click({ position: { x: 200, y: 100 } });
  await expect.poll(selected, "the first tap only ends the selection").toBe("");
  // The same tap as before, but with nothing selected any more, so this one closes the page.
  await text.click({ position: { x: 200, y: 100 } });
  await expect(detail).toBeHidden();

  await chat.getByText("secret").click({ button: "right" });
  await page.getByRole("menuitem", { name: "选择文本" }).click();
  await expect(detail).toContainText("secret");
  // The recall comes from the sender while the page is open, so the page has to replace the text
  // without being opened again.
  await server.as(bob.phoneNumber).msgRecall({ msgIdList: [secretId] });
  await expect(detail).toContainText("撤回了一条消息");
  await expect(detail).not.toContainText("secret");
});
