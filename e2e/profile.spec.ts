/*
 * Follows Ann through the pages of her own profile, in two independent stories. In the first she
 * edits her intro, avatar and status; each change is made on her screen and then looked up in the
 * server's world, and Bob's phone shows the status to others. In the second the code on her card
 * is scanned off the screen before and after she changes how long it holds.
 */
import { memberWithHandle } from "../server/world/member";
import { chooseFiles } from "./choose_files";
import { setClock } from "./clock";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { openApp } from "./open_app";
import { openChat } from "./open_chat";
import { pictureFile } from "./picture_file";
import { scan } from "./scan";
import { reads } from "./toasts";

const HOUR_MS = 3_600_000;

test("Ann changes how others see her", async ({ server, ann, bob }) => {
  const { page } = ann;
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  // Looks the member up again at each call, so it gives what the server holds now and not what the
  // phone believes.
  const record = () => memberWithHandle(server.world, ann.phoneNumber)?.base;
  // Her phone is an hour late.
  await setClock(ann, { aheadMs: -HOUR_MS });
  await openApp(ann);
  // Before her phone knows her own record, it changes nothing.
  await expect.poll(() => server.asked("userProfileGet")).not.toHaveLength(0);
  await page.getByRole("navigation").getByRole("button", { name: "我" }).click();

  await button("点击编辑个性签名").click();
  await page.getByRole("textbox", { name: "个性签名" }).fill("Back at two ");
  // The first saving fails once. Some toast has to tell her, and her text must still be in the
  // field for the second try.
  server.interfere("userUpdate", { fail: 500, times: 1 });
  await button("保存").click();
  await reads(page, /./);
  await expect(page.getByRole("textbox", { name: "个性签名" })).toHaveValue("Back at two ");
  await button("保存").click();
  await expect(button("Back at two")).toBeVisible();
  // The space at the end is kept in the record, though the button above is found without it, as
  // Playwright trims names.
  expect(record()?.userIntro.introText).toBe("Back at two ");

  await page.getByRole("button", { name: ann.name }).click();
  await page.getByRole("button", { name: /^头像/ }).first().click();
  await chooseFiles(button("从相册中选择"), pictureFile("portrait.png", 600));
  await button("确定").click();
  // Both steps have a button of the same name, so the second click has to wait for the cropping
  // page.
  await page.getByRole("region", { name: "裁剪范围" }).waitFor();
  await button("确定").click();
  await reads(page, "头像更新成功");
  expect(record()?.userAvatar.imageWidth).toBe(128n);
  await page.goBack();

  await button("状态").click();
  await button("新建状态").click();
  await page.getByRole("textbox", { name: "请输入状态的名称" }).fill("写代码");
  // Confirms twice in a row; the count at the end of the test shows that only one status was made.
  await button("确定").dblclick();
  await reads(page, "新建状态成功");
  await page.getByRole("button", { name: "外出" }).click();
  // Pages beneath the present one may hold the same button, so those within an inert part are left
  // out.
  const twoHours = button("2 小时").and(page.locator(":not([inert] *)"));
  await twoHours.click();
  await expect(twoHours).toHaveAttribute("aria-pressed", "true");
  // Measured by the clock of the test, not by the phone's. An end reckoned from her late clock
  // would leave one hour instead of two, 3,600,000 ms off where 60,000 are allowed.
  const left = Number(record()?.userStatus.statusEndAt) - Date.now();
  expect(Math.abs(left - 2 * HOUR_MS)).toBeLessThan(60_000);

  await openChat(bob, ann.name);
  await bob.page.locator("[data-page='/chat']").getByRole("button", { name: "外出" }).click();
  await bob.page.getByRole("button", { name: ann.name, exact: true }).first().click();
  const card = bob.page.locator("[data-page='/userCard/info']");
  await card.getByRole("button", { name: "外出" }).click();

  // Pressing the chosen duration again takes it back, and the end becomes 0.
  await twoHours.click();
  await expect(twoHours).toHaveAttribute("aria-pressed", "false");
  expect(record()?.userStatus.statusEndAt).toBe(0n);
  // However quickly she confirmed it, she has it once.
  await expect(page.getByRole("button", { name: /^写代码/ })).toHaveCount(1);
});

test("the code on Ann's card leads to her", async ({ server, ann }) => {
  const { page } = ann;
  const card = page.getByRole("img", { name: ann.name });
  const { uri = "" } = memberWithHandle(server.world, ann.phoneNumber)?.base.userAvatar.image ?? {};
  // A promise that never settles, so the request for her picture stays open during the whole test.
  const never = new Promise<void>(() => {});
  // The card doesn't wait for her picture.
  server.files.interfere = ({ path }) => (path.includes(uri) ? { until: never } : undefined);
  await openChat(ann, "产品研发群");
  await page.goBack();
  await page.getByRole("navigation").getByRole("button", { name: "我" }).click();
  await page.getByRole("button", { name: "二维码名片" }).click();
  const week = await scan(card);
  expect(week).toContain(`${server.url}/app/share/`);

  // A card that holds longer has another code, and the old one goes at once.
  const { until, goOn } = heldUp();
  // Holds back the one answer until goOn is called, which gives time to see that the old code is
  // gone before the new one is there.
  server.interfere("userShareLinkGet", { until, times: 1 });
  await page.getByRole("button", { name: "更多" }).last().click();
  await page.getByRole("button", { name: "更改有效期" }).click();
  await page.getByRole("button", { name: "永久有效" }).click();
  await expect(card).toHaveCount(0);
  goOn();
  await expect(card).toHaveAccessibleName(/永久有效/);
  expect(await scan(card)).not.toBe(week);
  expect(server.asked("userShareLinkGet").at(-1)?.expiresAt).toBe(0n);
});
