/*
 * The first start is told from the privacy dialog on: agreeing, reading the policy, refusing, and
 * agreeing only after a refusal. Each story opens the app anew, and two of them reload it to see
 * whether the consent was kept.
 */
import { expect, test } from "./fixtures";

test("a new user agrees to the privacy guide once", async ({ ann: { page } }) => {
  await page.goto("/");
  const guide = page.getByRole("dialog", { name: "用户隐私保护指引" });
  await expect(guide).toBeVisible();

  // Neither going back nor a click beside the dialog may count as an answer.
  await page.goBack();
  await page.mouse.click(10, 10);
  await expect(guide).toBeVisible();

  await guide.getByRole("button", { name: "同意", exact: true }).click();
  await expect(page.locator("[data-page='/login']")).toBeVisible();

  await page.reload();
  await expect(page.locator("[data-page='/login']")).toBeVisible();
  await expect(guide).toBeHidden();
});

test("the privacy policy can be read before agreeing to it", async ({ ann: { page } }) => {
  await page.goto("/");
  await page.getByRole("button", { name: "隐私政策" }).click();
  const policy = page.frameLocator("iframe").getByRole("heading", { name: "隐私政策" });
  await expect(policy).toBeVisible();
  await page.getByRole("button", { name: "关闭" }).click();
  await expect(page.getByRole("dialog", { name: "用户隐私保护指引" })).toBeVisible();
});

test("who disagrees twice leaves the app", async ({ ann: { page } }) => {
  await page.goto("/");
  await page.getByRole("button", { name: "不同意" }).click();
  await page.getByRole("button", { name: "不同意并退出" }).click();
  // Either ending will do: the page is closed, or it has left the app's http address.
  await expect.poll(() => page.isClosed() || page.url()).not.toContain("http");
});

test("who agrees only at second thought is asked again at the next start", async ({
  ann: { page },
}) => {
  await page.goto("/");
  await page.getByRole("button", { name: "不同意" }).click();
  await page.getByRole("button", { name: "同意并继续" }).click();
  await expect(page.locator("[data-page='/login']")).toBeVisible();

  // Consent given in the second dialog lets her in but is not kept, unlike that of the first
  // dialog.
  await page.reload();
  await expect(page.getByRole("dialog", { name: "用户隐私保护指引" })).toBeVisible();
});
