/*
 * Takes one chat through selecting messages, with 110 numbered ones from Bob and one of Ann's own,
 * more than the 100 that may be selected. The selection carries over from step to step, so each
 * expectation depends on the ticks made before it. Changes come from the page as well as from the
 * server, which deletes a message while it is selected.
 */
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { scrollTo } from "./scroll_to";
import { numbers, talk } from "./talk";
import { reads } from "./toasts";

test("messages are selected one by one, or a hundred from one downwards", async ({
  server,
  ann,
  bob,
}) => {
  const { say } = await talk(server, ann, bob);
  const msgIds = await say(...numbers(1, 110));
  await openChat(ann, bob.name);
  const { page } = ann;
  const list = page.locator("[data-page='/chat'] li");
  const text = (said: string) => page.getByText(said, { exact: true }).last();
  // Exact text matters here, as "1" is also part of "10" and "110".
  const row = (said: string) => list.filter({ has: page.getByText(said, { exact: true }) });
  const checked = page.getByRole("checkbox", { checked: true });
  const remove = page.getByRole("button", { name: "删除" });

  // The two seconds leave time to select the message while it is still being sent. Its tick must
  // then survive the server's answer.
  server.interfere("msgSend", { delayMs: 2000, times: 1 });
  await page.getByRole("textbox").fill("last");
  await page.getByRole("button", { name: "发送" }).click();
  await text("last").click({ button: "right" });
  await page.getByRole("menuitem", { name: "多选" }).click();
  await expect(row("last")).toContainText("未读");
  const tick = (said: string) => row(said).getByRole("checkbox");
  await expect(tick("last"), "also once the server has it").toBeChecked();
  await tick("110").click();
  // This unticks "last" and leaves 110 as the only one selected, so deleting 110 elsewhere empties
  // the selection.
  await tick("last").click();
  await expect(tick("110")).toBeChecked();
  await server.as(ann.phoneNumber).msgDelete({ msgIdList: msgIds.slice(-1) });
  await expect(remove, "as the only selected one is gone").toBeDisabled();

  await scrollTo(text("1"), "up");
  // 1 to 109 and "last" make 110 messages, so the selection ends at 100 and "last" stays out.
  await page.getByRole("button", { name: "选择以下消息" }).click();
  await reads(page, "最多选择 100 条消息");
  await scrollTo(text("last"), "down");
  await tick("last").click();
  await reads(page, "最多选择 100 条消息");
  await expect(tick("last")).not.toBeChecked();

  // Unticking the lowest selected one brings the count to 99, which makes room for "last".
  await checked.last().click();
  await scrollTo(text("last"), "down");
  await tick("last").click();
  await expect(tick("last")).toBeChecked();
  await remove.click();
  await page.getByRole("dialog").getByRole("button", { name: "删除" }).click();
  await expect(text("last")).toBeHidden();
  await expect(page.getByRole("textbox")).toBeVisible();
});
