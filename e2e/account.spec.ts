/*
 * Goes through the security settings on Ann's phone: two-step verification, password, e-mail
 * address, phone number, user name and signed-in devices. The tests press buttons by their labels,
 * and take from the server's world what a person would get elsewhere, such as the secret of the
 * authenticator or a code that was sent. The steps of a test build on each other, since each
 * starts on the page where the one before ended.
 */
import type { LocalServer } from "../server";
import { TestClient } from "../server/testing/client";
import { memberWithHandle } from "../server/world/member";
import { oneTimePasswords, otpUri } from "../server/world/second_factor";
import { expect, test } from "./fixtures";
import type { Phone } from "./phone";
import { scan } from "./scan";
import { reads } from "./toasts";

const pageOf = ({ page }: Phone, name: string) => page.locator(`[data-page='${name}']`);
const security = "/home/profile/setting/security";
const button = ({ page }: Phone, name: string | RegExp) => page.getByRole("button", { name });
/**
 * Tests fetch the account once and read its secret anew at each use, so they count on getting the
 * object that the server itself changes.
 */
const accountOf = (server: LocalServer, { phoneNumber }: Phone) => {
  const account = memberWithHandle(server.world, phoneNumber)?.account;
  if (!account) throw new Error("nobody has this phone number");
  return account;
};

/**
 * Needs a phone that is signed in and shows the navigation. It returns once the page is visible,
 * so the buttons pressed next are those of the security page.
 */
async function openSecurity(phone: Phone) {
  await phone.page.getByRole("navigation").getByRole("button", { name: "我" }).click();
  await button(phone, "设置").click();
  await button(phone, "账号与安全").click();
  await expect(pageOf(phone, security)).toBeVisible();
}

test("an authenticator is asked for as long as two-step verification is on", async ({
  ann,
  server,
}) => {
  const { page } = ann;
  const account = accountOf(server, ann);
  // Worked out at each call, because the code depends on the time and on the secret, which isn't
  // there before verification is switched on.
  const authenticatorCode = () =>
    oneTimePasswords(account.otpSecret ?? Buffer.of(), Date.now())[1] ?? "";
  const prove = async () => {
    await expect(page.getByText("请输入动态口令 OTP 身份验证应用生成的数字")).toBeVisible();
    // insertText types into whatever has the focus, so the digits would get lost if the field
    // didn't have it yet.
    await expect(page.getByRole("textbox")).toBeFocused();
    await page.keyboard.insertText(authenticatorCode());
  };
  // The same three presses switch verification on and off. When it was on, a code is asked for
  // afterwards, which is why prove follows the second use but not the first.
  const toggle = async () => {
    await button(ann, "两步验证").click();
    await page.getByRole("switch").click();
    await button(ann, "确定").click();
  };

  await ann.signIn();
  await openSecurity(ann);
  await toggle();
  const code = page.getByRole("img", { name: "动态口令 OTP 二维码" });
  // The picture has to be readable for a scanner in the dark colours too.
  await page.emulateMedia({ colorScheme: "dark" });
  expect(await scan(code)).toBe(otpUri(account.otpSecret ?? Buffer.of(), "zhangsan"));
  // The first step back leads from the picture to the switch, the second one to the security page,
  // where the password is changed next.
  await page.goBack();
  await expect(page.getByRole("switch")).toBeChecked();
  await page.goBack();

  await button(ann, "修改密码").click();
  await prove();
  await page.getByPlaceholder("请填写旧密码").fill(ann.password);
  await page.getByPlaceholder("请输入新的密码").fill("another1");
  await page.getByPlaceholder("请再次输入新密码").fill("another1");
  await button(ann, "修改").click();
  await reads(ann.page, "修改密码成功");
  await page.goBack();

  await button(ann, "退出登录").click();
  await button(ann, "确定").click();
  // Her switch must not look off while her phone doesn't know yet.
  server.interfere("userProfileGet", { answerDelayMs: 3000, times: 1 });
  // Signing in with the new password shows that the server has taken it, and the code asked for
  // after it that verification is still on.
  await ann.login({ password: "another1" });
  await prove();
  await expect(pageOf(ann, "/home")).toBeVisible();

  await openSecurity(ann);
  await toggle();
  await prove();
  await expect(page.getByRole("switch")).not.toBeChecked();
  await page.goBack();
  await button(ann, "修改密码").click();
  // The page for the new password opens without a code in between, so switching off has ended the
  // asking.
  await expect(pageOf(ann, `${security}/passwordReset`)).toBeVisible();
});

test("Ann changes what she signs in with", async ({ ann, server }) => {
  const { page } = ann;
  // Two codes are sent in this test, one for each address. The last in the server's list is the
  // one for the right address, so it must be read after the second sending.
  const sentCode = () => [...server.world.codes.values()].at(-1)?.code ?? "";
  await ann.signIn();
  await openSecurity(ann);

  await button(ann, "登录邮箱").click();
  await button(ann, /^修改邮箱/).click();
  // The part after the @ has no dot, and that is refused before the next page comes.
  await page.getByPlaceholder("请填写新邮箱").fill("ann@home");
  await button(ann, "下一步").click();
  await reads(ann.page, "您输入的邮箱格式有误");
  await page.getByPlaceholder("请填写新邮箱").fill("anne@home.example");
  await button(ann, "下一步").click();
  await button(ann, "点击发送验证码").click();
  // The countdown on the button shows that the code has been asked for.
  await expect(button(ann, /^\d+秒后重新发送$/)).toBeVisible();
  // That was a slip. The right address needn't wait for its code.
  await button(ann, "返回").click();
  await page.getByPlaceholder("请填写新邮箱").fill("ann@home.example");
  await button(ann, "下一步").click();
  await page.goBack(); // by the phone's own key it is one step too
  await button(ann, "下一步").click();
  await button(ann, "点击发送验证码").click();
  await expect(button(ann, /^\d+秒后重新发送$/)).toBeVisible();
  // No button is pressed after this: a complete code is enough to change the address.
  await page.getByRole("textbox").fill(sentCode());
  await reads(ann.page, "已成功修改登录邮箱");
  await expect(button(ann, "登录邮箱 ann@home.example")).toBeVisible();

  await button(ann, "登录手机号").click();
  await button(ann, /^解绑手机号/).click();
  await button(ann, "确定").click();
  await expect(button(ann, "登录手机号 未设置")).toBeVisible();

  await button(ann, "登录用户名").click();
  await page.getByRole("textbox", { name: "修改登录用户名" }).fill("ann");
  await button(ann, "保存").click();
  // Cancelling the question must leave what was typed in the field, so that saving again needs no
  // new input.
  await button(ann, "取消").click();
  await expect(page.getByRole("textbox", { name: "修改登录用户名" })).toHaveValue("ann");
  await button(ann, "保存").click();
  await button(ann, "确定").click();
  await expect(button(ann, "登录用户名 ann")).toBeVisible();
});

test("Ann sees where she is signed in, and ends it from here", async ({ ann, server }) => {
  const { page } = ann;
  // Leaves three other sessions behind, one still signed in and two that have ended. Together with
  // Ann's own phone they make up the list expected below.
  for (const isStillIn of [true, false, false]) {
    const client = await TestClient.signedIn(server.url, ann.phoneNumber);
    if (!isStillIn) await client.call("userLogout", {});
  }
  await ann.signIn();
  await openSecurity(ann);
  await button(ann, "我的登录设备").click();

  /** Heads and rows from the top down, by what can be done about each. */
  const list = () =>
    pageOf(ann, `${security}/loginDevice`)
      .getByText(/^(已登录的设备|已退出登录的设备|本设备|退出登录|删除)$/)
      .allTextContents();
  const signedOut = ["已退出登录的设备", "删除", "删除"];
  await expect.poll(list).toEqual(["已登录的设备", "退出登录", "本设备", ...signedOut]);

  // The session that is ended moves below the second head, where there are now three to delete.
  // Deleting the first of them leaves two again.
  await page.getByRole("button", { name: "退出登录" }).click();
  await button(ann, "确定").click();
  await expect.poll(list).toEqual(["已登录的设备", "本设备", ...signedOut, "删除"]);
  await page.getByRole("button", { name: "删除" }).first().click();
  await button(ann, "确定").click();
  await expect.poll(list).toEqual(["已登录的设备", "本设备", ...signedOut]);
});

test("whoever has no answer about two-step verification still gets codes that work", async ({
  ann,
  server,
}) => {
  const { page } = ann;
  const account = accountOf(server, ann);
  const code = page.getByRole("img", { name: "动态口令 OTP 二维码" });
  const answerGetsLost = async () => {
    // The server carries the change out, and just its answer is dropped. That leaves the phone not
    // knowing whether verification is on.
    server.interfere("userTwoFactorAuthUpdate", { drop: true });
    await button(ann, "确定").click();
    await expect(page.getByText("未收到服务器的答复")).toBeVisible();
    // An empty setting ends the interference, so the next attempt gets its answer.
    server.interfere("userTwoFactorAuthUpdate", {});
  };
  const scansNewCode = async () => {
    // Compared with the secret that the server holds now: a picture kept from the attempt whose
    // answer got lost would not match.
    expect(await scan(code)).toBe(otpUri(account.otpSecret ?? Buffer.of(), "zhangsan"));
    await page.goBack();
    await expect(page.getByText("已启用")).toBeVisible();
  };

  await ann.signIn();
  await openSecurity(ann);
  await button(ann, "两步验证").click();
  await page.getByRole("switch").click();
  await answerGetsLost();
  await button(ann, "重试").click();
  // By now the server asks for a code that she never had.
  await button(ann, "使用其他方法验证").click();
  await button(ann, /密码/).click();
  await page.getByPlaceholder("请填写密码").fill(ann.password);
  // Without exact the name would also fit longer labels that contain these two characters, like
  // the one pressed above.
  await page.getByRole("button", { name: "验证", exact: true }).click();
  await scansNewCode();

  await button(ann, /动态口令 OTP/).click();
  await button(ann, "重置").click();
  await answerGetsLost();
  // Giving up after a lost answer must not make the switch look off. Ann then resets once more and
  // gets a picture that fits the server's secret.
  await button(ann, "取消").click();
  await expect(page.getByRole("switch")).toBeChecked();
  await button(ann, /动态口令 OTP/).click();
  await button(ann, "重置").click();
  await button(ann, "确定").click();
  await scansNewCode();
});
