/*
 * Changes settings through the pages and through actions, and checks where they end up: on the
 * server together with what other clients stored there, on the device, or in the look of the page.
 * The first test goes through the settings one page after another, so its later steps build on the
 * earlier ones. The second has two windows share one device's storage.
 */
import { expect, test } from "./fixtures";
import { begin } from "./member";
import { openApp } from "./open_app";
import { Phone } from "./phone";
import { swipe } from "./swipe";
import { reads } from "./toasts";

test("Ann chooses how the app behaves, tells and looks", async ({ server, ann }) => {
  const { page } = ann;
  const cell = (name: string) => page.getByRole("button", { name });
  const toggle = (name: string) => page.getByRole("switch", { name });
  // Another of her clients has stored something of its own.
  await server.as(ann.phoneNumber).userUpdate({ userSetting: { clientSettings: '{"theirs":1}' } });
  await openApp(ann);
  const open = async (name: string) => {
    await page.getByRole("navigation").getByRole("button", { name: "我" }).click();
    await cell("设置").click();
    await cell(name).click();
  };

  await open("通用");
  const before = server.asked("userUpdate").length;
  await toggle("24 小时制").click();
  await expect(toggle("24 小时制")).not.toBeChecked();
  // Takes just the requests since the click, as the start of the app may have sent some too.
  const [request, ...others] = server.asked("userUpdate").slice(before);
  const sent = JSON.parse(request?.userSetting?.clientSettings ?? "");
  expect(others).toEqual([]);
  // The 1 is "theirs", which must survive, and the 28 are the app's own, sent together though one
  // has changed. Another setting that goes to the server raises this number.
  expect(Object.keys(sent)).toHaveLength(1 + 28);
  expect(sent).toMatchObject({ theirs: 1, enableTime24hFormat: false });
  expect(sent).not.toHaveProperty("enableMobileLandscape");

  await cell("字体大小").click();
  const slider = page.getByRole("slider");
  await slider.waitFor();
  // The box is measured once nothing moves any more, or the swipe would start beside the slider.
  await expect(page.locator("[data-moving]")).toHaveCount(0);
  const { x = 0, y = 0, width = 0 } = (await slider.boundingBox()) ?? {};
  await swipe(page, [x + 20, y + 20], [x + width - 5, y + 20]);
  const sample = page.getByText("预览聊天字体大小");
  // The sample follows the slider before anything is confirmed, while the page as a whole is
  // checked after the confirmation.
  await expect(sample).toHaveCSS("font-size", "24.8px");
  await page.getByRole("button", { name: "确定" }).click();
  await reads(page, "修改成功");
  await expect(page.locator("html")).toHaveAttribute("data-font-size", "XXXXL");

  await open("通知");
  await toggle("通知栏显示消息详情").click();
  await toggle("通话与会议中关闭消息通知").click();
  await expect(toggle("通话与会议中关闭消息通知")).toBeChecked();
  // After the reload the switches can't come from memory, so this shows that both were stored.
  await page.reload();
  await open("通知");
  await expect(toggle("通知栏显示消息详情")).not.toBeChecked();
  await expect(toggle("通话与会议中关闭消息通知")).toBeChecked();
});

test("what one window of the app sets on the device stays when another sets something else", async ({
  server,
  ann,
}) => {
  const otherWindow = await Phone.of("ann", ann.context, server);
  await begin(ann);
  await begin(otherWindow);
  const set = (phone: Phone, name: "enableMobileLandscape" | "playAudioByMobileEarpiece") =>
    phone.lab(
      ({ actions, store }, changes) => store.perform(new actions.SettingsUpdateAction({ changes })),
      { [name]: true },
    );
  await set(ann, "enableMobileLandscape");
  await set(otherWindow, "playAudioByMobileEarpiece");

  // Beginning anew lets the first window take up what is stored by now, including what the other
  // has set meanwhile.
  await begin(ann);
  const found = await ann.lab(({ store }) => {
    const settings = store.getSettings(store.currentState());
    return [settings.enableMobileLandscape, settings.playAudioByMobileEarpiece];
  });
  expect(found).toEqual([true, true]);
});
