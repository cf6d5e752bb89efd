/*
 * Follows a session in the browser from its start to its end: with the server away, refused by the
 * server, signed out from another device or tab, and with questions about legal texts or the clock
 * laid over it. The clock, the earlier session and the server's refusals are set up before the
 * page opens, since the app meets them as it starts. Pages are told apart by their data-page
 * attribute, which also shows what is left below the visible one. Where something must not appear,
 * the tests wait first, as a check for hidden passes at once.
 */
import { setClock } from "./clock";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { openApp } from "./open_app";
import { openChat } from "./open_chat";
import { Phone } from "./phone";
import { signedInBefore } from "./signed_in_before";
import { reads } from "./toasts";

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
  // Counted while the server is still away, so that any growth comes from requests that reach it
  // after its return.
  const before = profileRequests();
  await server.resume();
  await expect.poll(profileRequests).toBeGreaterThan(before);
});

// Either request may be the one that brings the refusal, so the same course is run once for each.
for (const refused of ["clientInit", "userProfileGet"] as const) {
  test(`an expired session says so before it asks to sign in; ${refused} tells`, async ({
    server,
    ann,
  }) => {
    await signedInBefore(ann);
    server.interfere(refused, { fail: 40000004 });

    await ann.page.goto("/");
    await reads(ann.page, "登录已过期，请重新登录");
    await expect(ann.page.locator("[data-page='/login']")).toBeVisible();

    // The refusal is still in force. A fresh start must end at the login page as well, so the end
    // of the session has to outlast the page.
    await ann.page.reload();
    await expect(ann.page.locator("[data-page='/login']")).toBeVisible();
  });
}

const openChatWithBob = ({ page }: Phone) =>
  page.getByRole("button", { name: "李四", exact: true }).click();

/** Nothing but the login page is left, not even below it. */
async function expectSignedOut({ page }: Phone) {
  await expect(page.locator("[data-page='/login']")).toBeVisible();
  await expect(page.locator("[data-page]")).toHaveCount(1);
}

test("a phone that I sign out while it is offline shows no chats once it is back", async ({
  server,
  ann,
  bob: lent,
}) => {
  await lent.openFirstTime();
  await lent.login({ account: ann.phoneNumber });
  await openChatWithBob(lent);
  // The phone has to be connected before it goes offline, as the test is about one that loses its
  // connection. Cutting the sockets as well makes sure that an open one doesn't carry on.
  await expect.poll(() => server.asked("clientConnectionEstablish")).toHaveLength(1);
  await lent.context.setOffline(true);
  server.cutSockets();

  // The news of the other device may wait until she comes back to the list.
  await openChat(ann, "李四");
  await expect.poll(() => server.asked("userDeviceSearch")).not.toEqual([]);
  await ann.page.goBack();
  await ann.page.getByRole("button", { name: "2 个设备已登录Lumora" }).click();
  await ann.page.getByRole("button", { name: "退出登录" }).click();
  await ann.page.getByRole("button", { name: "确定" }).click();
  // Waits until the sign-out is through. If the lent phone came back earlier, it could still find
  // its session valid.
  await expect(ann.page.getByRole("button", { name: "退出登录" })).toBeHidden();
  await lent.context.setOffline(false);
  await expectSignedOut(lent);
});

test("signing out in one tab leads the other to the login page too", async ({ server, ann }) => {
  await signedInBefore(ann);
  // A second page in the same browser context shares its storage, and so the session, like another
  // tab.
  const otherTab = await Phone.of("ann", ann.context, server);
  await otherTab.page.goto("/");
  await openChatWithBob(otherTab);
  await ann.page.goto("/");
  await ann.page.getByRole("button", { name: "我", exact: true }).click();
  await ann.page.getByRole("button", { name: "设置" }).click();
  await ann.page.getByRole("button", { name: "退出登录" }).click();
  await ann.page.getByRole("button", { name: "确定" }).click();
  await reads(otherTab.page, "登录已过期，请重新登录"); // says why
  await expectSignedOut(ann);
  await expectSignedOut(otherTab);
});

test("who agreed to older legal texts is asked for the new ones, once", async ({ ann }) => {
  const { page } = ann;
  await openApp(ann, { legalTermsVersion: "20240601", legalPrivacyVersion: "20250210" });
  const question = page.getByRole("dialog", { name: "温馨提示" });
  await expect(question).toContainText("服务协议有更新");
  // Going back must not get rid of the question, since its button is clicked right after.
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
  // The refusal is held back until the question is on the screen. Otherwise the login page could
  // come first, and there would be no question to end.
  const { until, goOn } = heldUp();
  server.interfere("userProfileGet", { fail: 40000004, until });
  await page.goto("/");
  const question = page.getByRole("dialog", { name: "温馨提示" });
  await expect(question).toContainText("服务协议有更新");
  goOn();
  await expect(page.locator("[data-page='/login']")).toBeVisible();
  await page.waitForTimeout(500);
  await expect(question).toBeHidden();
});

test("a clock that is a day off gets a warning, one at a time", async ({ ann }) => {
  // Also an hour of the phone passes while the test looks.
  await setClock(ann, { aheadMs: 25 * 3_600_000, speed: 2000 });
  await openApp(ann);
  const warning = ann.page.getByRole("dialog", { name: "温馨提醒" });
  await expect(warning).toContainText("本设备时间");
  // Three seconds at speed 2000 are 6000 seconds, or 100 minutes, for the phone. That leaves time
  // for a repeated warning, which a count of one rules out.
  await ann.page.waitForTimeout(3000);
  await expect(warning).toHaveCount(1);
});
