import type { Page } from "@playwright/test";
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { signedInBefore } from "./signed_in_before";

const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
const onPage = (page: Page, name: string) =>
  page.locator(`[data-page='${name}']:not([data-moving])`);

test("what was said anywhere is found from the home, to its last page, and opens in its chat", async ({
  server,
  ann,
  bob,
}) => {
  const annsServer = server.as(ann.phoneNumber);
  const bobsServer = server.as(bob.phoneNumber);
  const { chatId } = await bobsServer.groupCreate({ groupName: "项目", userIdList: [ann.userId] });
  const say = (text: string) => bobsServer.msgSend({ chatId, ...textMsg(text) });
  for (let week = 1; week <= 65; week++) await say(`第 ${week} 期周报`);
  for (let other = 1; other <= 40; other++) await say(`收到 ${other}`);

  await signedInBefore(ann);
  const { page } = ann;
  await page.goto("/");
  await tap(page, "搜索");
  const results = onPage(page, "/searchGlobal");
  await results.getByRole("searchbox").pressSequentially("周报", { delay: 100 });
  await expect(results.getByRole("heading")).toHaveText(["消息"]);
  const asked = (name: "userSearch" | "groupSearch" | "msgSearch") =>
    server.asked(name).map(({ search, limit }) => [search, limit]);
  for (const name of ["userSearch", "groupSearch", "msgSearch"] as const) {
    expect(asked(name)).toEqual([["周报", 3n]]);
  }

  await tap(page, "在 消息 中搜索更多相关内容");
  const rows = results.getByRole("listitem");
  const scrollUntil = (text: string) =>
    expect(async () => {
      await results.getByRole("list").hover();
      await page.mouse.wheel(0, 800);
      await expect(results).toContainText(text, { timeout: 100 });
    }).toPass();
  await scrollUntil("第 30 期");
  server.interfere("msgSearch", { fail: 500, times: 1 });
  await scrollUntil("加载失败");
  await expect(rows.last()).toHaveAttribute("aria-setsize", "60");
  await tap(page, "加载失败 重试");
  await scrollUntil("已经展示全部结果");
  await expect(rows.last()).toHaveAttribute("aria-setsize", "65");

  await rows.last().getByRole("button").click();
  await expect(onPage(page, "/chat").getByText("第 1 期周报")).toBeInViewport();
  await page.goBack();
  await expect(rows.last()).toContainText("第 1 期周报");
  const { userHistoryInfo } = await annsServer.userHistoryInfoGet({});
  expect(userHistoryInfo.searchList).toEqual(["周报"]);
});
