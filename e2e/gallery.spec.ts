import { expect, type Page, test } from "@playwright/test";
import { hold } from "./hold";

async function choose(page: Page, ...names: string[]) {
  for (const name of names) await page.getByRole("button", { name, exact: true }).click();
}

const styleOf = (page: Page, selector: string, property: string) =>
  page
    .locator(selector)
    .first()
    .evaluate((element, name) => {
      return getComputedStyle(element).getPropertyValue(name);
    }, property);

test("every piece can be seen in every look", async ({ page }) => {
  const problems: string[] = [];
  page.on("pageerror", (error) => problems.push(String(error)));
  page.on("console", (message) => {
    if (["error", "warning"].includes(message.type())) problems.push(message.text());
  });
  await page.goto("/gallery.html");
  await expect(page.locator("[data-piece=LinkText]")).toContainText("[没有这个]");
  const title = page.getByRole("heading", { name: "Gallery" });
  await expect(title).toBeVisible();

  for (const theme of ["red", "blue", "green", "gray"]) {
    for (const brightness of ["light", "dark"]) await choose(page, theme, brightness);
  }
  for (const language of ["zh", "zh-Hant", "en"]) await choose(page, language);
  await expect(page.getByText("Group owner")).toBeVisible();
  expect(problems).toEqual([]);
});

test("theme, brightness and type size go by the figures and outlive a reload", async ({ page }) => {
  await page.goto("/gallery.html");
  await choose(page, "blue", "dark", "XXXXL", "en");
  for (const visit of ["first", "second"]) {
    await expect(page.getByText("Group owner"), visit).toBeVisible();
    expect(await styleOf(page, "h1", "font-size")).toBe("26.35px");
    const icon = await styleOf(page, "[data-piece=scale] [aria-hidden]", "width");
    expect(Number.parseFloat(icon)).toBeCloseTo(29.28, 1); // browsers count in 64ths of a pixel
    expect(await styleOf(page, "header", "background-color")).toBe("rgb(27, 27, 27)");
    expect(await styleOf(page, "[aria-pressed=true]", "background-color")).toBe(
      "rgb(46, 116, 185)",
    );
    await page.reload();
  }
});

test("of two languages chosen quickly the last one stays, also after a reload", async ({
  page,
}) => {
  const english = /\/en-[^/]*\.js$/;
  const chinese = page.locator("[aria-pressed=true]", { hasText: /^zh$/ });
  await page.goto("/gallery.html");
  await page.route(english, async (route) => {
    await chinese.waitFor();
    await route.continue();
  });
  const arrived = page.waitForResponse(english);
  await choose(page, "en", "zh");
  await arrived;
  await page.waitForTimeout(500);
  await page.reload();
  await expect(chinese).toBeVisible();
});

test.describe("on a device that speaks French", () => {
  test.use({ locale: "fr-FR" });
  test("the app speaks English", async ({ page }) => {
    await page.goto("/gallery.html");
    await expect(page.getByText("Group owner")).toBeVisible();
  });
});

test("a time of today becomes yesterday's at midnight, by itself", async ({ page }) => {
  await page.clock.install({ time: new Date("2025-03-14T23:59:20+08:00") });
  await page.goto("/gallery.html");
  const time = page.locator("[data-piece=LiveTimeText] span").first();
  await expect(time).toHaveText("23:59");
  await page.clock.runFor(60_000);
  await expect(time).toHaveText("昨天");
});

test("a long press copies a text", async ({ page, context }) => {
  await context.grantPermissions(["clipboard-read", "clipboard-write"]);
  await page.goto("/gallery.html");
  const text = page.locator("[data-piece=ListCell] span", { hasText: "Freifrau" }).first();
  await text.scrollIntoViewIfNeeded();
  await hold(page, text);
  await page.getByRole("menuitem", { name: "复制" }).click();
  await expect(page.getByRole("alert")).toHaveText("已复制");
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(await text.textContent());
});

test("the buttons of a field leave the keyboard up", async ({ page }) => {
  await page.goto("/gallery.html");
  const search = page.locator("[data-piece=SearchBar]").getByRole("searchbox");
  await search.fill("张三");
  await page.getByRole("button", { name: "清除" }).tap();
  await expect(search).toHaveValue("");
  await expect(search).toBeFocused();

  const password = page.getByRole("textbox", { name: "密码" });
  await password.focus();
  await page.getByRole("button", { name: "显示密码" }).tap();
  await expect(password).toHaveAttribute("type", "text");
  await expect(password).toBeFocused();
});

test("a list of 20,000 draws what is in sight", async ({ page }) => {
  await page.goto("/gallery.html");
  const rows = page.locator("[data-piece=VirtualList]").getByRole("listitem");
  await expect(rows.first()).toContainText("成员 1");
  await rows.first().evaluate((row) => row.closest("ul")?.parentElement?.scrollTo(0, 1e9));
  await expect(rows.last()).toContainText("成员 20000");
  expect(await rows.count()).toBeLessThan(40);
});

test("what a page needs is asked for again when it couldn't be had", async ({ page }) => {
  await page.goto("/gallery.html");
  const piece = page.locator("[data-piece=AwaitedView]");
  await expect(piece).toContainText("Freifrau");
  await piece.getByRole("button", { name: "重试" }).click();
  await expect(piece).toContainText("是他");
});

test("a list loads on before its end shows, and goes on after a failure", async ({ page }) => {
  await page.goto("/gallery.html");
  const list = page.locator("[data-piece=PagedList]");
  const rows = list.getByRole("listitem");
  const hasRows = (count: number) =>
    expect(rows.first()).toHaveAttribute("aria-setsize", String(count));
  const toEnd = () =>
    rows.last().evaluate((row) => row.closest("ul")?.parentElement?.scrollBy(0, 1e9));
  await hasRows(30);
  await toEnd();
  await hasRows(60);
  await toEnd();
  const retry = list.getByRole("button", { name: "重试" });
  await retry.waitFor();
  await hasRows(60);
  await retry.click();
  await hasRows(65);

  const search = list.getByRole("searchbox");
  await toEnd();
  await search.fill("4");
  await hasRows(16);
  await expect(rows.first(), "from the top again").toBeInViewport();
  await search.fill("nobody");
  await expect(list).toContainText("没有找到");
  await search.fill("?");
  await expect(list).toContainText("输入姓名");
});
