/*
 * Drives the panel behind "更多" in a chat and checks both what the screen says and what reached the
 * server. `server.asked` yields the requests of one kind received so far, so a claim like "名片发送成功"
 * is held against what was really sent. One test sends the cards of a person and a group, the
 * other sends files after one has been taken out.
 */
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { button } from "./on_screen";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

const day = 24 * 60 * 60 * 1000;

test("cards of people and groups go into the chat, and a group's lets others join it for a week", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const entry = (name: string) =>
    page.locator("[data-page='/common/chat_selector']").getByRole("button", { name }).first();
  // Reduces each msgSend to what its card carries, a user id or a group's join session. Other
  // messages vanish through the empty array, so the entries are the cards in the order they were
  // sent.
  const cards = () =>
    server.asked("msgSend").flatMap(({ msgContent: { body } }) => {
      if (body.case === "userCard") return body.value.userId;
      return body.case === "groupCard" ? body.value.groupJoinSession : [];
    });
  await openChat(ann, bob.name);
  await button(page, "更多").tap();
  await button(page, "名片").tap();
  await button(page, "组织部门").tap();
  await entry("客户服务中心").tap();
  await expect(entry("客服热线"), "departments have no card").toBeVisible();
  await page.getByPlaceholder("搜索用户、聊天").fill("王五");
  await entry("王五").tap();
  await page.getByPlaceholder("留言").fill("他会帮你");
  await button(page, "发送").tap();
  await reads(page, "名片发送成功");
  await expect(page.getByRole("listitem").getByText("他会帮你")).toBeVisible();
  expect(cards()).toEqual([server.as("13800138003").userId]);

  // One request fails, so the first try sends no card. The group is then picked again without
  // reopening the chooser, which therefore has to outlast the failure.
  server.interfere("groupShareLinkGet", { fail: 500, times: 1 });
  await button(page, "名片").tap();
  await button(page, "最近聊天").tap();
  await entry("产品研发群").tap();
  await button(page, "发送").tap();
  await reads(page, "名片发送失败");
  await entry("产品研发群").tap();
  await button(page, "发送").tap();
  await reads(page, "名片发送成功");
  const [, session] = cards();
  expect(session).toBeTruthy();
  // Two links were asked for, and the last belongs to the try that succeeded. Rounding to whole
  // days absorbs the moments since the request, so 6.999 still counts as 7.
  const [link] = server.asked("groupShareLinkGet").slice(-1);
  expect(Math.round((Number(link?.expiresAt) - Date.now()) / day)).toBe(7);
});

test("of the chosen files those go that are left once one confirms", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  await openChat(ann, bob.name);
  await button(page, "更多").tap();
  const file = (name: string) => ({ name, mimeType: "text/plain", buffer: Buffer.from(name) });
  await chooseFiles(button(page, "文件"), ["a.txt", "b.txt", "c.txt"].map(file));
  const chosen = page.getByRole("listitem").filter({ hasText: "b.txt" });
  await chosen.getByRole("button").tap();
  await button(page, "发送").tap();
  // A message that is no file shows up as its kind instead of being dropped, so a stray one would
  // fail the comparison. Sorting makes the order of arrival irrelevant.
  const sentNames = () =>
    server.asked("msgSend").map(({ msgContent: { body } }) => {
      return body.case === "file" ? body.value.file.filename : body.case;
    });
  await expect.poll(() => sentNames().sort()).toEqual(["a.txt", "c.txt"]);
});
