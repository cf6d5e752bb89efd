import { expect, test } from "./fixtures";

test("Ann signs in and finds herself at home after a reload", async ({ ann }) => {
  await ann.signIn();
  await ann.page.reload();
  await expect(ann.page.locator("[data-page='/home']")).toBeVisible();
});
