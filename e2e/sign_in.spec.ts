import { expect, test } from "./fixtures";
import type { Phone } from "./phone";

const pageOf = ({ page }: Phone, name: string) => page.locator(`[data-page='${name}']`);
const toast = ({ page }: Phone) => page.getByRole("alert");
const account = ({ page }: Phone) => page.getByPlaceholder("用户名/邮箱/手机号");
const button = ({ page }: Phone, name: string) => page.getByRole("button", { name });

test.describe("a server with a salt of its own", () => {
  test.use({ serverSettings: { passwordHashAlgorithm: "sha256-salt", passwordHashSalt: "s4lt" } });

  test("the password leaves the phone as a digest", async ({ ann, server }) => {
    await ann.openFirstTime();
    await ann.login({ account: "13800138000", password: "Passw0rd!" });
    await expect(pageOf(ann, "/home")).toBeVisible();
    expect(server.asked("userLoginPasswordConfirm")).toEqual([
      expect.objectContaining({
        handle: "+8613800138000",
        passwordHash: "aabcb4f238081e4c25bc63913c8ce19c7dd223b15b16525eed065929554fe6a3",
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
  await expect(toast(ann)).toHaveText("用户名/邮箱/手机号不能为空");
  await keyboard.type("zhangsan");
  await button(ann, "登录").click();
  await expect(toast(ann)).toHaveText("密码不能为空");
  await keyboard.type(ann.password);
  await button(ann, "登录").click();
  await expect(toast(ann)).toHaveText("请阅读并同意《服务协议》和《隐私政策》");
  expect(server.requests).toEqual([]);
  await keyboard.press("Space");
  await button(ann, "登录").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("a wrong password can be put right", async ({ ann }) => {
  await ann.openFirstTime();
  await ann.login({ password: "demo12345" });
  await expect(toast(ann)).toHaveText("账号或密码错误");
  await expect(ann.page.getByPlaceholder("密码", { exact: true })).toBeFocused();
  await ann.page.keyboard.type(ann.password);
  await button(ann, "登录").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("a digest that we don't know sends no password", async ({ ann, server }) => {
  await ann.openFirstTime();
  Object.assign(server.world.settings, { passwordHashAlgorithm: "sha3" });
  await ann.login();
  await expect(toast(ann)).toHaveText("登录失败");
  expect(server.asked("userLoginPasswordConfirm")).toEqual([]);
  await expect(button(ann, "登录")).toBeEnabled();
});

test("a session that the server has ended leads back to the login page", async ({
  ann,
  server,
}) => {
  await ann.signIn();
  server.interfere("userProfileGet", { fail: 40000004 });
  await ann.page.reload();
  await expect(toast(ann)).toHaveText("登录已过期，请重新登录");
  await expect(pageOf(ann, "/home")).toBeVisible();
  await expect(pageOf(ann, "/login")).toBeVisible();
  await expect(account(ann)).toHaveValue(ann.phoneNumber);
});

test("Ann turns to another server", async ({ ann, server }) => {
  await ann.openFirstTime();
  await button(ann, "网络设置").click();
  const address = ann.page.getByPlaceholder("例如：");
  await expect(address).toHaveValue(server.url);

  await address.fill("nobody here");
  await button(ann, "返回").click();
  await expect(toast(ann)).toHaveText("服务器连接失败，请检查网络设置中的组织域名是否正确");
  await expect(pageOf(ann, "/login/setting")).toBeVisible();

  const sameServer = server.url.replace("127.0.0.1", "localhost");
  await address.fill(` ${sameServer.replace("http", "Http")}/ `);
  await button(ann, "测试").click();
  await expect(toast(ann)).toHaveText("服务器连接测试通过！");
  await button(ann, "返回").click();
  await expect(pageOf(ann, "/login/setting")).toBeHidden();

  // Whose server it is, she hears before it gets her password.
  await ann.login();
  const notice = ann.page.getByRole("dialog", { name: "温馨提醒" });
  await expect(notice.getByText("星河科技", { exact: true })).toBeVisible();
  await button(ann, "取消").click();
  await expect(notice).toBeHidden();
  expect(server.asked("userLoginPasswordConfirm")).toEqual([]);

  await button(ann, "登录").click();
  await button(ann, "确定").click();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("Ann signs out and stays so", async ({ ann, server }) => {
  await ann.signIn();
  await ann.page.getByRole("navigation").getByRole("button", { name: "我" }).click();
  await button(ann, "退出登录").click();
  await ann.page.getByRole("dialog").getByRole("button", { name: "确定" }).click();
  await expect(pageOf(ann, "/login")).toBeVisible();
  expect(server.asked("userLogout")).toHaveLength(1);

  await ann.page.reload();
  await expect(account(ann)).toHaveValue(ann.phoneNumber);
  await ann.login();
  await expect(pageOf(ann, "/home")).toBeVisible();
});

test("with a second factor the password alone lets nobody in", async ({ ann, server }) => {
  const twoFactor = { userTwoFactorAuth: { email: { enableEmail: true } } };
  await server.as(ann.phoneNumber).userTwoFactorAuthUpdate(twoFactor);
  const { phoneNumber: account, password } = ann;
  const outcomes = await ann.lab(
    async ({ actions, base, dto, session }, { account, password, url }) => {
      base.nav.replaceAll("/login");
      const appInfo = await actions.visitServer(url, { agreed: true });
      if (!appInfo) throw new Error("the server didn't take us in");
      const login = () => actions.passwordLogin(account, password);

      const givenUp = login().catch(String);
      await session.opened("/two_factor_auth");
      base.nav.back();
      const outcomes = [await givenUp];

      const proven = login();
      const page = await session.opened("/two_factor_auth");
      const { onVerify } = page.args as unknown as import("~/api").TwoFactorPageProps;
      const passwordHash = await base.passwordHash(password, "sha256", "");
      const method = dto.TwoFactorAuthMethod.TWO_FA_PASSWORD;
      await onVerify(
        dto.make(dto.UserTwoFactorAuthVerifySchema, { method, password: { passwordHash } }),
      );
      await proven;
      return [...outcomes, base.nav.top?.name];
    },
    { account, password, url: server.url },
  );
  expect(outcomes).toEqual(["Error: nobody was signed in", "/home"]);
});
