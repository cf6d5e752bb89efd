/*
 * Checks how messages look and respond on the page `/gallery.html`, which stands in for a chat:
 * there are no phones or server from the fixtures, just Playwright's own `test`. Each test starts
 * by loading that page afresh, so type size, folding and selection don't carry over. Samples are
 * found by their words, and most checks then measure boxes in pixels or read the result back from
 * the browser.
 */
import { expect, type Locator, type Page, test } from "@playwright/test";

test.beforeEach(({ page }) => page.goto("/gallery.html"));

const message = (page: Page, text: string) =>
  page
    .locator("[data-piece=ChatContentMessageItemBody]")
    .getByRole("listitem")
    .filter({ hasText: text })
    .first();

test("a long text shows its beginning, then the rest; one that grows gets folded too", async ({
  page,
}) => {
  const essay = message(page, "会议室里的灯");
  const more = essay.getByRole("button", { name: "查看更多" });
  await expect(more).toBeVisible();
  const folded = await essay.boundingBox();
  await more.click();
  await expect(more).toBeHidden();
  // More than twice the folded height, so that merely losing the button wouldn't pass for
  // unfolding.
  expect((await essay.boundingBox())?.height).toBeGreaterThan((folded?.height ?? 0) * 2);

  const growing = message(page, "这段还放得下").getByRole("button", { name: "查看更多" });
  await expect(growing).toBeHidden();
  // This text fits at first and outgrows its room only at the larger type, so folding has to be
  // worked out again on a change of size, in both directions.
  await page.getByRole("button", { name: "XXXXL", exact: true }).click();
  await expect(growing).toBeVisible();
  await page.getByRole("button", { name: "M", exact: true }).click();
  await expect(growing).toBeHidden();
});

test("at the largest type badges keep their line, and a text takes all the width there is", async ({
  page,
}) => {
  await page.getByRole("button", { name: "XXXXL", exact: true }).click();
  const row = message(page, "今天下午三点");
  const boxOf = async (part: Locator) => (await part.boundingBox()) as DOMRect;
  const middleOf = ({ y, height }: DOMRect) => y + height / 2;
  const [name, badge] = [
    await boxOf(row.getByText("张三")),
    await boxOf(row.getByText("请假", { exact: true })),
  ];
  // Compares the vertical middles, since name and badge differ in height. A badge wrapped onto the
  // next line would be off by far more than 5 pixels.
  expect(Math.abs(middleOf(name) - middleOf(badge))).toBeLessThan(5);
  const [around, text] = [await boxOf(row), await boxOf(row.getByText("今天下午三点"))];
  // The gap between the right edge of the text and that of its row. A text that wraps too early
  // leaves a wider gap.
  expect(around.x + around.width - text.x - text.width).toBe(62);
});

test("a picture takes no more room than others, whatever size it is said to have", async ({
  page,
}) => {
  const tall = await message(page, "细长的图").getByRole("img").last().boundingBox();
  expect(tall).toMatchObject({ width: 26, height: 300 });
});

test("pictures and videos have the size that is said of them, within bounds", async ({ page }) => {
  await page.setViewportSize({ width: 430, height: 932 });
  const views = page.locator("[data-piece=ChatContentMessageItemBody]");
  const sizesOf = (shown: Locator) =>
    shown.evaluateAll((all) =>
      all.map((each) => {
        const { width, height } = each.getBoundingClientRect();
        return `${width}x${height}`;
      }),
    );
  // `evaluateAll` doesn't wait for anything and would return an empty list on a page not yet
  // drawn, so this waits for the messages first.
  await expect(views.getByRole("button", { name: "[视频] 01:15" })).toBeVisible();
  const pictures = views.getByRole("img", { name: "[图片]", exact: true });
  // Each of the three sizes has to occur, in any order, and other pictures in the gallery don't
  // matter.
  expect(await sizesOf(pictures)).toEqual(expect.arrayContaining(["300x225", "40x300", "40x40"]));
});

test("what is selected is copied as it was written", async ({ page, context }) => {
  await context.grantPermissions(["clipboard-read", "clipboard-write"]);
  const text = page.locator("[data-piece=MarkupText] p");
  // The emoji is drawn as an image, which has no text of its own to select, yet the copy must
  // contain "[微笑]".
  await expect(text.getByRole("img")).toBeVisible();
  await text.selectText();
  await page.keyboard.press("ControlOrMeta+c");
  expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(
    /^你好\[微笑\]，张三说：看 a\.cn，@欧阳震华 /,
  );
});

test("two quick taps on a text open it alone, and beside it they show when it was sent", async ({
  page,
}) => {
  const row = message(page, "还在路上");
  const time = row.getByText(/\d\d:\d\d/);
  // The position lies near the row's corner, beside the text. The first double click there shows
  // the time and the second hides it again.
  for (const isShown of [true, false]) {
    await row.dblclick({ position: { x: 10, y: 5 } });
    await expect(time).toBeVisible({ visible: isShown });
  }
  await row.getByText("还在路上").dblclick();
  await expect(page.locator("[data-page='/chat/message/detail']")).toContainText("还在路上");
});

test("a link reads from left to right, also in a text that runs the other way", async ({
  page,
}) => {
  const link = page.getByRole("link", { name: "cn.example.com" });
  // Measures the first three letters one by one. Were they laid out from right to left, x would
  // fall from letter to letter and the sorted copy would differ.
  const places = await link.evaluate(({ firstChild: text }) =>
    [0, 1, 2].map((letter) => {
      const range = new Range();
      range.setStart(text as Text, letter);
      range.setEnd(text as Text, letter + 1);
      return range.getBoundingClientRect().x;
    }),
  );
  expect(places).toEqual(places.toSorted((a, b) => a - b));
});

test("a link opens outside of the app", async ({ page, context }) => {
  // Set on the context rather than the page, so that it also answers for the page about to open.
  await context.route("http://lumora.example.com/**", (route) => route.fulfill({ body: "" }));
  // Listening starts before the click, or the new page could open unnoticed.
  const opened = context.waitForEvent("page");
  await message(page, "The agenda").getByRole("link", { name: "lumora.example.com" }).click();
  await (await opened).waitForURL("http://lumora.example.com/agenda");
});
