import { setClock } from "./clock";
import { expect, test } from "./fixtures";
import { signedInBefore } from "./signed_in_before";

test("with the server away the home opens at once, and fills once it is back", async ({
  server,
  ann,
}) => {
  const { page } = ann;
  await setClock(ann, { speed: 10 });
  await signedInBefore(ann);
  await server.suspend();

  await page.goto("/");
  await expect(page.getByRole("heading", { name: "Lumora" })).toBeVisible();
  await page.waitForTimeout(3000); // half a minute for the phone: several tries
  await expect(page.getByRole("alert")).toBeHidden();

  const profileRequests = () => server.asked("userProfileGet").length;
  const before = profileRequests();
  await server.resume();
  await expect.poll(profileRequests).toBeGreaterThan(before);
});

for (const refused of ["clientInit", "userProfileGet"] as const) {
  test(`an expired session says so before it asks to sign in; ${refused} tells`, async ({
    server,
    ann,
  }) => {
    await signedInBefore(ann);
    server.interfere(refused, { fail: 40000004 });

    await ann.page.goto("/");
    await expect(ann.page.getByRole("alert")).toHaveText("登录已过期，请重新登录");
    await expect(ann.page.locator("[data-page='/login']")).toBeVisible();

    await ann.page.reload();
    await expect(ann.page.locator("[data-page='/login']")).toBeVisible();
  });
}

test("who agreed to older legal texts is asked for the new ones, once", async ({ ann }) => {
  const { page } = ann;
  await signedInBefore(ann, { legalTermsVersion: "20240601", legalPrivacyVersion: "20250210" });
  await page.goto("/");
  const question = page.getByRole("dialog", { name: "温馨提示" });
  await expect(question).toContainText("服务协议有更新");
  await page.goBack();
  await question.getByRole("button", { name: "同意并继续" }).click();
  await expect(question).toBeHidden();

  await page.reload();
  await expect(page.getByRole("heading", { name: "Lumora" })).toBeVisible();
  await page.waitForTimeout(500);
  await expect(question).toBeHidden();
});

test("signing out ends all questions about legal texts", async ({ server, ann }) => {
  const { page } = ann;
  await signedInBefore(ann, { legalTermsVersion: "20240601", legalPrivacyVersion: "20240601" });
  server.interfere("userProfileGet", { fail: 40000004, delayMs: 1000 });
  await page.goto("/");
  const question = page.getByRole("dialog", { name: "温馨提示" });
  await expect(question).toContainText("服务协议有更新");
  await expect(page.locator("[data-page='/login']")).toBeVisible();
  await page.waitForTimeout(500);
  await expect(question).toBeHidden();
});

test("a clock that is a day off gets a warning, one at a time", async ({ ann }) => {
  // Also an hour of the phone passes while the test looks.
  await setClock(ann, { aheadMs: 25 * 3_600_000, speed: 2000 });
  await signedInBefore(ann);
  await ann.page.goto("/");
  const warning = ann.page.getByRole("dialog", { name: "温馨提醒" });
  await expect(warning).toContainText("本设备时间");
  await ann.page.waitForTimeout(3000);
  await expect(warning).toHaveCount(1);
});
