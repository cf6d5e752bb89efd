/*
 * Ann gives a group a picture made of a text and then one made of its members, while Bob's
 * settings page stays open and has to show the news. The member picture is changed by dragging,
 * which is done with raw touch events because a finger must be held, moved and lifted at chosen
 * moments. Three gestures follow each other on the same first member: one lifted too early, one
 * passing by, and one that really removes. The last checks compare the two updates that the server
 * got.
 */
import { expect, test } from "./fixtures";
import { button, onPage } from "./on_screen";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

test("a group gets a picture of a text or of its members, and everybody sees it", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  // With Ann these are three members. The dragging needs the third one as a place to go to.
  const group = { groupName: "午饭", userIdList: [bob.userId, server.as("13800138003").userId] };
  await server.as(ann.phoneNumber).groupCreate(group);
  for (const phone of [ann, bob]) {
    await openChat(phone, "午饭");
    await button(phone.page, "聊天设置").tap();
  }
  const seen = onPage(bob.page, "/chat/groupSetting")
    .locator("div")
    .filter({ hasText: /^群头像$/ })
    .first();
  await expect(seen.locator("img")).toHaveCount(0);
  const edit = onPage(page, "/chat/groupSetting")
    .getByRole("button", { name: /群头像/ })
    .first();

  await edit.tap();
  await expect(button(page, "保存"), "there is no picture yet").toBeDisabled();
  await page.getByRole("tab", { name: "文字头像" }).tap();
  // Six characters go in and four stay: "研发研发研发" becomes "研发研发". The trip to the other tab and
  // back shows that the text isn't lost.
  await page.getByRole("textbox", { name: "输入头像的文字" }).fill("研发研发研发");
  await page.getByRole("tab", { name: "成员头像" }).tap();
  await page.getByRole("tab", { name: "文字头像" }).tap();
  await expect(page.getByRole("textbox", { name: "输入头像的文字" })).toHaveValue("研发研发");
  await button(page, "#f53f3f").tap();
  await button(page, "保存").tap();
  await reads(page, "修改群头像成功");
  await expect(seen.locator("img").first(), "without a reload").toBeVisible();

  await edit.tap();
  await page.getByRole("tab", { name: "文字头像" }).tap();
  // The editor was opened anew, so the pressed colour comes from what was saved.
  await expect(button(page, "#f53f3f")).toHaveAttribute("aria-pressed", "true");
  await page.getByRole("tab", { name: "成员头像" }).tap();
  // The first one is held, and moved to the end and then down.
  const members = onPage(page, "/chat/groupSetting/avatarEdit").getByRole("listitem");
  // The places are measured before the drags, since the pictures move under the finger later.
  const [first, last] = [await members.first().boundingBox(), await members.nth(2).boundingBox()];
  const finger = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", place?: typeof first) =>
    finger.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: place ? [{ x: place.x + 10, y: place.y + 10 }] : [],
    });
  const removal = page.getByText("拖到此处删除");
  // A finger that leaves as soon as the picture comes loose takes it nowhere.
  const lifted = await page.evaluateHandle(() => {
    let finger: PointerEvent | undefined;
    addEventListener("pointerdown", (event) => {
      finger = event;
    });
    const atOnce = new Promise<void>((resolve) => {
      // An observer is called right after the change in the page, so the finger is lifted sooner
      // than any command from the test could do it. It must be installed before the touch begins.
      new MutationObserver((_, watch) => {
        if (!finger || !document.body.textContent.includes("拖到此处删除")) return;
        watch.disconnect();
        // The recorded event serves as the settings of the new one, so the pointer's id and place
        // are the same and it passes for the same finger.
        finger.target?.dispatchEvent(new PointerEvent("pointerup", finger));
        resolve();
      }).observe(document, { subtree: true, childList: true });
    });
    // The promise is wrapped in an object because `evaluateHandle` would wait for a bare one, and
    // the touch that fulfils it comes later.
    return { atOnce };
  });
  await touch("touchStart", first);
  await lifted.evaluate(({ atOnce }) => atOnce);
  await expect(removal).toBeHidden();
  // The lift above was made inside the page. The browser's own touch still lasts and must end
  // before the next one starts.
  await touch("touchEnd");

  // One that only passes by removes nobody.
  await touch("touchStart", first);
  // Unlike the drag below, this one moves on without waiting for the sign that the picture has
  // come loose.
  await touch("touchMove", { x: 100, y: 800, width: 0, height: 0 });
  await page.waitForTimeout(600);
  await touch("touchEnd");

  await touch("touchStart", first);
  // The finger may move once this text is there, as the picture is loose from then on.
  await expect(removal).toBeVisible();
  await touch("touchMove", last);
  await touch("touchMove", await removal.boundingBox());
  await touch("touchEnd");
  await expect(removal).toBeHidden();

  // The first try to save fails at the upload. The second tap has to work without the dragging
  // being done again.
  server.interfere("fileUploadPrepare", { fail: 500, times: 1 });
  await button(page, "保存").tap();
  await reads(page, "修改群头像失败");
  await button(page, "保存").tap();
  await reads(page, "修改群头像成功");
  const [before, after] = server.asked("groupAvatarUpdate");
  expect(before?.groupAvatarText).toMatchObject({ avatarText: "研发研发", avatarColor: "#f53f3f" });
  // Saving the members' picture keeps the text and colour that were chosen before.
  expect(after?.groupAvatarText).toEqual(before?.groupAvatarText);
  // Just the dragged member is gone: of a, b, c there remain b, c. The way past the last place has
  // not changed the order of the others.
  expect(after?.groupAvatarMember.userIdList).toEqual(
    before?.groupAvatarMember.userIdList.slice(1),
  );
});
