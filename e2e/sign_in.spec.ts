/*
 * Takes a phone through the ways into the app: password, code, activation, forgotten password,
 * second factor, and a login of another client that is confirmed on the phone. A test usually
 * opens the app for the first time or signs in, acts through the labels on the screen, and then
 * counts in server.asked what has really been sent. Typing goes through the keyboard in many
 * places, so these steps also depend on the app moving the focus to the right field. Codes are
 * read from the server's world, which keeps those it has sent.
 */
import * as dto from "~/dto";
import { type LocalServer, newcomer } from "../server";
import { TestClient } from "../server/testing/client";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { Phone } from "./phone";
import { signedInBefore } from "./signed_in_before";
import { reads } from "./toasts";

const pageOf = ({ page }: Phone, name: string) => page.locator(`[data-page='${name}']`);
const toast = ({ page }: Phone) => page.getByRole("alert");
const account = ({ page }: Phone) => page.getByPlaceholder("用户名/邮箱/手机号");
/**
 * The exact match concerns plain strings; a regular expression is matched as it is written, which
 * is why the countdowns below are given as one.
 */
const button = ({ page }: Phone, name: string | RegExp) =>
  page.getByRole("button", { name, exact: true });

test.describe("a server with a salt of its own", () => {
  // These settings hold for this group alone; the other tests run with the server's usual ones.
  test.use({ serverSettings: { passwordHashAlgorithm: "sha256-salt", passwordHashSalt: "s4lt" } });

  test("the password leaves the phone as a digest", async ({ ann, server }) => {
    await ann.openFirstTime();
    await ann.login({ account: "13800138000", password: "Passw0rd!" });
    await expect(pageOf(ann, "/home")).toBeVisible();
    // The number was typed without a country code and goes out with +86 in front. The digest
    // belongs to this password and this salt, so changing either means working it out anew.
    // Comparing the whole list also makes sure that there was just one attempt.
    expect(server.asked("userLoginPasswordConfirm")).toEqual([
      expect.objectContaining({
        handle: "+8613800138000",
        passwordHash: "aab4d3f0c019b8204a9102771879a2ae8b6391898a847677744f95e7c7216244",
        isAutoLogin: true,
      }),
    ]);
  });
});

test("without consent nothing reaches the server", async ({ ann, server }) => {
  const { keyboard } = ann.page;
  await ann.openFirstTime();
  // Each error leads to what is missing, so that she can go on at once.
  await button(ann, "登录").click();
  await reads(ann.page, "用户名/邮箱/手机号不能为空");
  // Nothing is clicked before typing, so the text lands in the field only if the error has put the
  // focus there. The same goes for the password and for the space that ticks the consent.
  await keyboard.type("zhangsan");
  await button(ann, "登录").click();
  await reads(ann.page, "密码不能为空");
  await keyboard.type(ann.password);
  await button(ann, "登录").click();
  await reads(ann.page, "请阅读并同意《服务协议》和《隐私政策》");
  // No request of any kind may have gone out by now, not even one that merely asks about the
  // server.
  expect(server.requests).toEqual([]);
  await keyboard.press("Space");
  await button(ann, "登录").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("a wrong password can be put right", async ({ ann }) => {
  await ann.openFirstTime();
  await ann.login({ password: "demo12345" });
  await reads(ann.page, "账号或密码错误");
  await expect(ann.page.getByPlaceholder("密码", { exact: true })).toBeFocused();
  // The field isn't cleared first. The login succeeds only if typing replaces the wrong password
  // instead of adding to it.
  await ann.page.keyboard.type(ann.password);
  await button(ann, "登录").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("a digest that we don't know sends no password", async ({ ann, server }) => {
  await ann.openFirstTime();
  // The page is open already when the server names an algorithm that the app can't compute, so the
  // login is what runs into it.
  Object.assign(server.world.settings, { passwordHashAlgorithm: "sha3" });
  await ann.login();
  await reads(ann.page, "登录失败");
  // The login must stop here and not fall back on another digest or on the plain password.
  expect(server.asked("userLoginPasswordConfirm")).toEqual([]);
  await expect(button(ann, "登录")).toBeEnabled();
});

test("a session that the server has ended leads back to the login page", async ({
  ann,
  server,
}) => {
  await ann.signIn();
  // The refusal waits until the home is visible, so that the test sees the app open with its
  // stored session first and leave it afterwards.
  const { until, goOn } = heldUp();
  server.interfere("userProfileGet", { fail: 40000004, until });
  await ann.page.reload();
  await expect(pageOf(ann, "/home")).toBeVisible();
  goOn();
  await reads(ann.page, "登录已过期，请重新登录");
  await expect(pageOf(ann, "/login")).toBeVisible();
  // The account stays filled in, so that she needs only her password again.
  await expect(account(ann)).toHaveValue(ann.phoneNumber);
});

test("Ann turns to another server", async ({ ann, server }) => {
  await ann.openFirstTime();
  await button(ann, "网络设置").click();
  const address = ann.page.getByPlaceholder("例如：");
  await expect(address).toHaveValue(server.url);

  // An address that leads nowhere must keep her on this page, where she can correct it.
  await address.fill("nobody here");
  await button(ann, "返回").click();
  await reads(ann.page, "服务器连接失败，请检查网络设置中的组织域名是否正确");
  await expect(pageOf(ann, "/login/setting")).toBeVisible();

  // Both names lead to the same machine but are different addresses to the app, so a single server
  // can play the other one too.
  const sameServer = server.url.replace("127.0.0.1", "localhost");
  await address.fill(` ${sameServer.replace("http", "Http")}/ `);
  await button(ann, "测试").click();
  await reads(ann.page, "服务器连接测试通过！");
  await button(ann, "返回").click();
  await expect(pageOf(ann, "/login/setting")).toBeHidden();

  // Whose server it is, she hears before it gets her password.
  await ann.login();
  const notice = ann.page.getByRole("dialog", { name: "温馨提醒" });
  await expect(notice.getByText("星河科技", { exact: true })).toBeVisible();
  await button(ann, "取消").click();
  await expect(notice).toBeHidden();
  // Cancelling comes before the password is sent, so the server must not have seen an attempt yet.
  expect(server.asked("userLoginPasswordConfirm")).toEqual([]);

  await button(ann, "登录").click();
  await button(ann, "确定").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("a look at another server leaves alone who has signed in, in another window", async ({
  ann,
  server,
}) => {
  await ann.openFirstTime();
  await button(ann, "网络设置").click();
  // The same context means the same storage. Ann signs in here while the first window still stands
  // at the network settings, having started without a session.
  const otherWindow = await Phone.of("ann", ann.context, server);
  await signedInBefore(otherWindow);
  const address = ann.page.getByPlaceholder("例如：");
  await address.fill(server.url.replace("127.0.0.1", "localhost"));
  await button(ann, "测试").click();
  await reads(ann.page, "服务器连接测试通过！");
  const backendUrl = await otherWindow.lab(async ({ api }) => {
    await api.changeLoginInfo((info) => info); // after those under way
    return (await api.loadLoginInfo()).backendUrl;
  });
  // The stored address must still be the one she signed in to, not the localhost one that was only
  // tested.
  expect(backendUrl).toBe(server.url);
});

test("Ann signs out and stays so", async ({ ann, server }) => {
  await ann.signIn();
  await ann.page.getByRole("navigation").getByRole("button", { name: "我" }).click();
  await button(ann, "设置").click();
  await button(ann, "退出登录").click();
  await ann.page.getByRole("dialog").getByRole("button", { name: "确定" }).click();
  await expect(pageOf(ann, "/login")).toBeVisible();
  // The server has to hear of the sign-out as well; leaving the session on the phone alone would
  // keep it valid there.
  expect(server.asked("userLogout")).toHaveLength(1);

  // A fresh start shows that the session is gone for good, while the account name is remembered.
  await ann.page.reload();
  await expect(account(ann)).toHaveValue(ann.phoneNumber);
  await ann.login();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

/** The latest one that went to a phone or mailbox. */
const sentCode = (server: LocalServer) => [...server.world.codes.values()].at(-1)?.code ?? "";

test("Ann signs in with a code to her phone", async ({ ann, server }) => {
  const { page } = ann;
  // Only the first request for a code fails, so the next click can show that she may try again at
  // once.
  server.interfere("userLoginPhoneCodeGet", { fail: 50000000, times: 1 });
  await ann.openFirstTime();
  await button(ann, "用短信验证码登录").click();
  await button(ann, "发送").click();
  await reads(ann.page, "请输入正确的手机号");
  await page.keyboard.type("13800138009");
  await button(ann, "发送").click();
  await reads(ann.page, "操作失败");
  await button(ann, "发送").click({ clickCount: 2 });
  await expect(button(ann, /^\d+秒$/)).toBeVisible();
  // One request failed and one came from the double click, which must not send two codes.
  expect(server.asked("userLoginPhoneCodeGet")).toHaveLength(2);

  // That was someone else's number.
  await page.getByPlaceholder("手机号").fill(ann.phoneNumber);
  // The latest code went to 13800138009, the number typed before, so it must not let anyone in
  // with Ann's.
  await page.getByPlaceholder("验证码").fill(sentCode(server));
  await button(ann, "登录").click();
  await reads(ann.page, "请输入正确的验证码");
  await button(ann, "发送").click();
  // The countdown shows that a new code is out. Reading the code before that could give the old
  // one again.
  await expect(button(ann, /^\d+秒$/)).toBeVisible();
  await page.getByPlaceholder("验证码").fill(sentCode(server));
  await page.getByRole("checkbox").check();
  await button(ann, "登录").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("a new colleague gets in with a password of his own", async ({ ann, server }) => {
  const { page } = ann;
  await ann.openFirstTime();
  await ann.login({ account: newcomer.phone, password: newcomer.initialPassword });
  await expect(pageOf(ann, "/login/activate")).toBeVisible();
  // The first password is right, so being led to the activation must not look like an error.
  await expect(toast(ann)).toBeHidden();

  // Seven characters, one too few. The "0" typed further down is added to them and makes 76543210,
  // which has the eight that are needed.
  await page.keyboard.type("7654321");
  await button(ann, "激活").click();
  await reads(ann.page, "新密码长度不能小于 8");
  expect(server.asked("userActivate")).toEqual([]);

  // The account is active from now on, though the answer to what follows gets lost.
  server.interfere("userLoginPasswordConfirm", { fail: 50000000, times: 1 });
  await page.keyboard.type("0");
  await button(ann, "激活").click();
  await reads(ann.page, "操作失败");
  await button(ann, "激活").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
  // The second click must skip the activation, which has already succeeded, and repeat only the
  // login that failed after it.
  expect(server.asked("userActivate")).toHaveLength(1);
});

test("who has forgotten the password gets back in alone", async ({ ann, server }) => {
  const { page } = ann;
  await ann.openFirstTime();
  await page.getByRole("checkbox").check();
  await button(ann, "忘记密码").click();
  // A slip, and the code goes to someone else. Hers can be sent at once all the same.
  await page.getByPlaceholder("请输入用户名/邮箱/手机号").fill("lisi");
  await button(ann, "下一步").click();
  await button(ann, /^电子邮件验证码/).click();
  await button(ann, "点击发送验证码").click();
  await expect(button(ann, /^\d+秒后重新发送$/)).toBeDisabled();
  await page.goBack();
  await button(ann, "返回").click();
  // The spaces around the name have to be ignored, as the masked address offered next is found
  // only for the bare name.
  await page.getByPlaceholder("请输入用户名/邮箱/手机号").fill(" zhangsan ");
  await button(ann, "下一步").click();
  await button(ann, "电子邮件验证码 通过 zh***@xinghe.example 接收邮件").click();

  await page.getByRole("textbox").click();
  await reads(ann.page, "请先点击发送验证码");
  await button(ann, "点击发送验证码").click();
  await expect(button(ann, /^\d+秒后重新发送$/)).toBeDisabled();
  // No button follows: the sixth digit alone sets off the check.
  await page.keyboard.type("000000");
  await reads(ann.page, "验证码错误或已过期");

  // An answer that comes after she went back doesn't take her along.
  const { until, goOn } = heldUp();
  // Only the next check is held back, so that she can leave the page while its answer is still to
  // come.
  server.interfere("userLoginPasswordForgetVerify", { until, times: 1 });
  await page.keyboard.type(sentCode(server));
  // The wrong code was the first and this is the second. Waiting for it makes sure that the
  // request is under way before she goes back.
  await expect.poll(() => server.asked("userLoginPasswordForgetVerify")).toHaveLength(2);
  await button(ann, "返回").click();
  goOn();
  // Gives the late answer time to do harm. The click after it works only if she is still where the
  // ways to get a code are offered.
  await page.waitForTimeout(700);
  await button(ann, "电子邮件验证码 通过 zh***@xinghe.example 接收邮件").click();
  // The countdown has gone on while she was away, so no new code is needed and the last one is
  // entered again.
  await expect(button(ann, /后重新发送/)).toBeVisible();
  await page.getByRole("textbox").fill(sentCode(server));

  await page.getByPlaceholder("新密码（至少8位）").fill("another1");
  await page.getByPlaceholder("重复密码").fill("another2");
  await button(ann, "修改").click();
  await reads(ann.page, "两次输入的密码不相同");
  await page.getByPlaceholder("重复密码").fill("another1");
  await button(ann, "修改").click();
  await reads(ann.page, "密码更改成功！");
  await ann.login({ password: "another1" });
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("with a second factor the password alone lets nobody in", async ({ ann, server }) => {
  const userTwoFactorAuth = { email: { enableEmail: true } };
  // Switched on from outside before she opens the app, so the first login already meets it.
  await server.as(ann.phoneNumber).userTwoFactorAuthUpdate({ userTwoFactorAuth });
  await ann.openFirstTime();
  await ann.login();
  await expect(pageOf(ann, "/two_factor_auth")).toBeVisible();
  // Turning back ends the attempt, and the password has to be sent again by the login button.
  await button(ann, "返回").click();
  await reads(ann.page, "登录失败");

  await button(ann, "登录").click();
  await button(ann, "手机验证码 通过 138****8001 接收短信").click();
  await button(ann, "点击发送验证码").click();
  await reads(ann.page, "验证码发送成功");
  await ann.page.keyboard.type("000000");
  await reads(ann.page, "验证码错误或已过期");
  // A wrong code neither lets her in nor throws her out, so the right one can follow on the same
  // page.
  await expect(pageOf(ann, "/two_factor_auth")).toBeVisible();
  await ann.page.keyboard.insertText(sentCode(server)); // in one go, as phones offer it
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("Ann lets a client in from her phone, or not", async ({ ann, server }) => {
  await ann.signIn();
  // Waits for the phone's connection, since the desktop's question has to reach it while the app
  // is open.
  await expect.poll(() => server.asked("clientConnectionEstablish")).toHaveLength(1);
  const desktop = await TestClient.signedIn(server.url, ann.phoneNumber);
  const { userAuthInfo } = desktop;
  // Has the desktop ask for a login and waits until the phone shows the question. What it returns
  // looks up the outcome of that very request, so two of them can't be mixed up.
  const ask = async () => {
    const { autoPhoneSession } = await desktop.call("userLoginAutoPhoneCreate", { userAuthInfo });
    await expect(pageOf(ann, "/login/confirm")).toBeVisible();
    return () => desktop.call("userLoginAutoPhoneStatusGet", { autoPhoneSession });
  };

  const firstOutcome = await ask();
  await ann.page.getByLabel("自动登录该设备").check();
  await button(ann, "登录").click({ clickCount: 2 });
  await reads(ann.page, "登录成功");
  await expect(pageOf(ann, "/login/confirm")).toBeHidden();
  // The tick on the phone has to reach the desktop's session. Her success message has been seen,
  // so the outcome is there without polling.
  expect((await firstOutcome()).success.userAuthInfo.isAutoLogin).toBe(true);

  const secondOutcome = await ask();
  await ann.page.goBack();
  await expect(pageOf(ann, "/login/confirm")).toBeHidden();
  // Going back counts as a refusal. The page may be gone before the server knows, hence the
  // polling.
  await expect
    .poll(async () => (await secondOutcome()).status)
    .toBe(dto.AutoPhoneLoginStatus.CANCEL);
  // One for the consent, in spite of the double click, and one for the refusal.
  expect(server.asked("userLoginAutoPhoneConfirm")).toHaveLength(2);
});
