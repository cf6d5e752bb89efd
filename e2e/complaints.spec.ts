/*
 * Takes one complaint about a person from the chat's settings to the server, with two failures on
 * the way: the list of reasons and the sending each fail once and have to work on the second try.
 * What is chosen on the sub-pages comes back to the form, and must outlast the failed sending.
 */
import { expect, test } from "./fixtures";
import { tap } from "./on_screen";
import { openChat } from "./open_chat";
import { talk } from "./talk";
import { reads } from "./toasts";

test("a complaint takes its reason, messages and words along, and is still there when sending fails", async ({
  server,
  ann,
  bob,
}) => {
  const [msgId] = await (await talk(server, bob, ann)).say("Win a car!");
  const { page } = ann;
  await openChat(ann, bob.name);
  await tap(page, "聊天设置");
  server.interfere("chatComplainOptionListGet", { fail: 500, times: 1 });
  await tap(page, "投诉");
  await tap(page, "重试");
  await tap(page, "骚扰信息");
  await tap(page, "广告");

  const complaint = page.locator("[data-page='/chat/complain']:not([data-moving])");
  // The accessible name of a cell holds its label and its current value, so one locator both opens
  // the cell and shows what was chosen.
  const cell = (name: string) => complaint.getByRole("button", { name });
  await expect(cell("具体原因")).toHaveAccessibleName(/广告/);
  await complaint.getByRole("textbox").fill("Every day");
  await tap(page, "确定");
  await reads(page, "请选择聊天记录的消息");

  await cell("聊天记录").click();
  const selector = page.locator("[data-page='/chat/complain/messages']:not([data-moving])");
  await selector.getByRole("checkbox", { name: "Win a car!" }).check();
  await selector.getByRole("button", { name: "确定" }).click();
  await expect(cell("聊天记录")).toHaveAccessibleName(/已选择 1 条消息/);
  await cell("投诉理由").click();
  await tap(page, "其他");
  await expect(cell("投诉理由")).toHaveAccessibleName(/其他/);
  // 广告 was chosen under 骚扰信息, so the change to 其他 has to drop it; the request below therefore
  // carries an empty complainSpecificReason.
  await expect(cell("具体原因")).toBeHidden();

  server.interfere("chatComplain", { fail: 500, times: 1 });
  await tap(page, "确定");
  await reads(page, "操作失败");
  await tap(page, "确定");
  await reads(page, "投诉成功");
  await expect(page.locator("[data-page='/chat/privateSetting']:not([data-moving])")).toBeVisible();
  expect(server.asked("chatComplain").at(-1)?.complain.chatComplainBase).toMatchObject({
    complainReason: "其他",
    complainSpecificReason: "",
    complainDescription: "Every day",
    msgIdList: [msgId],
  });
});
