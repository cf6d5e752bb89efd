/*
 * Drives the address book in a browser as Ann, with the server told to fail or go silent where a
 * failure is wanted. The first test goes down the department tree, back up by the back key and the
 * path, and then to a group that Ann made. The second takes the server away before the tree is
 * opened. Most pages are found by their data-page attribute and match only while they don't carry
 * data-moving, so those steps wait until a page has come to rest.
 */
import { expect, test } from "./fixtures";
import { openApp } from "./open_app";
import { scrollTo } from "./scroll_to";

test("everybody is found by department, and every group by what I am in it", async ({
  server,
  ann,
  bob,
}) => {
  await server.as(ann.phoneNumber).groupCreate({ groupName: "Lunch" });
  const { page } = ann;
  await openApp(ann);
  const home = page.locator("[data-page='/home']:not([data-moving])");
  const inView = (name: string) =>
    page.locator(`[data-page='/home/contact/${name}']:not([data-moving])`);
  const departments = inView("department");
  const path = departments.getByRole("navigation");
  await home.getByRole("button", { name: "通讯录" }).click();

  // Only the first search fails, so the retry below gets a real answer.
  server.interfere("departmentNodeSearch", { fail: 500, times: 1 });
  await home.getByRole("button", { name: "组织部门" }).click();
  await expect(departments).toContainText("加载失败");
  await departments.getByRole("button", { name: "重试" }).click();
  const first = departments.getByRole("listitem").first();
  await expect(first).toContainText("产品研发中心");
  // Both taps are sent from inside the page, since the second has to come as soon as another row
  // lies under the same point. A round trip from the test for each tap would be too slow for that.
  await first.evaluate(async (row) => {
    const { x, y } = row.getBoundingClientRect();
    const [clientX, clientY] = [x + 20, y + 20];
    const tap = () => {
      const tap = new MouseEvent("click", { bubbles: true, clientX, clientY });
      Object.defineProperty(tap, "timeStamp", { value: 0 }); // as quick as can be
      document.elementFromPoint(clientX, clientY)?.dispatchEvent(tap);
    };
    tap();
    const hasNext = () => document.elementFromPoint(clientX, clientY)?.closest("li");
    // Waits, frame by frame, until the tapped row has left the document and some list item lies at
    // the point again, so the second tap hits a row of the new list.
    while (row.isConnected || !hasNext()) await new Promise(requestAnimationFrame);
    tap();
  });
  // One step more than the root: the second tap opened nothing.
  await expect(path).toHaveText("星河科技>产品研发中心");
  await departments.getByRole("button", { name: "产品部" }).click();
  await expect(path).toHaveText("星河科技>产品研发中心>产品部");
  await page.waitForTimeout(300); // nobody reads faster
  await departments.getByRole("button", { name: bob.name }).click();
  const card = page.locator("[data-page='/userCard/info']:not([data-moving])");
  await expect(card).toContainText("产品经理");
  await page.goBack();
  await expect(card).toBeHidden();
  await page.goBack();
  await expect(path).toHaveText("星河科技>产品研发中心");
  await path.getByRole("button", { name: "星河科技" }).click();

  await departments.getByRole("button", { name: "客户服务中心" }).click();
  await departments.getByRole("button", { name: "客服热线" }).click();
  const skipped = () => server.asked("departmentNodeSearch").map(({ skip }) => Number(skip));
  await expect(departments.getByRole("listitem").first()).toBeVisible();
  expect(skipped().every((skip) => skip === 0)).toBe(true);
  // Row 91 is the first of the fourth thirty, so reaching it takes searches that skip 30, 60 and
  // 90. Comparing the whole list also catches a page asked for twice or out of order.
  await scrollTo(departments.locator("[aria-posinset='91']"), "down");
  expect(skipped().filter((skip) => skip > 0)).toEqual([30, 60, 90]);
  await departments.getByRole("button", { name: "返回" }).click();

  await home.getByRole("button", { name: "创建的群聊" }).click();
  await inView("group_list/create").getByRole("button", { name: "Lunch" }).click();
  await expect(page.locator("[data-page='/chat']").getByRole("heading")).toHaveText("Lunch");
});

test("what fails without a connection comes once there is one", async ({ server, ann }) => {
  const { page } = ann;
  await openApp(ann);
  await page.getByRole("button", { name: "通讯录" }).click();
  await server.suspend();
  await page.getByRole("button", { name: "组织部门" }).click();
  await expect(page.getByText("加载失败")).toBeVisible();
  await server.resume();
  // Nothing is tapped after the server is back: the tree has to come by itself.
  await expect(page.getByRole("button", { name: "产品研发中心" })).toBeVisible();
});
