/*
 * Drives two or three phones through one meeting and checks on each screen what a step taken on
 * another phone brings about there. The phones come together through meet, and after that the
 * steps are partly taps on the page and partly callbacks handed to phone.lab, which get at the
 * app's own actions, store and calls. Through server the tests delay, lose or fail chosen
 * requests, and count those that were made. Within a test each step builds on the roles,
 * microphones and open pages left by the one before, so their order matters.
 */
import { expect, test } from "./fixtures";
import { open } from "./member";
import { button, onPage, tap, toast } from "./on_screen";
import type { Phone } from "./phone";
import { reads } from "./toasts";

/** The first one opens a meeting, and the others come in. */
async function meet(host: Phone, ...guests: Phone[]): Promise<string> {
  await Promise.all([host, ...guests].map((phone) => open(phone)));
  // The guests join by this id, so the meeting has to be started first. Their joins then run side
  // by side, in no fixed order.
  const rtcRoomId = await host.lab(({ calls }) => calls.meetingStart());
  await Promise.all(
    guests.map((phone) => phone.lab(({ calls }, id) => calls.meetingJoin(id), rtcRoomId)),
  );
  return rtcRoomId;
}

const perceived = (phone: Phone) => phone.lab(({ calls }) => calls.perceived());
const list = ({ page }: Phone) => onPage(page, "/meeting/sidebar/member_list");
/**
 * Matches part of the row's text, so the row is still found when a role or a note about a call
 * stands beside the name. Once a member is renamed, the old name no longer finds it.
 */
const row = (phone: Phone, { name }: Phone) =>
  list(phone).getByRole("listitem").filter({ hasText: name });
/**
 * Looks in the whole page, not in the list, so it gives the entries of whichever menu is open.
 */
const entries = ({ page }: Phone) => page.getByRole("menuitem");

const menuOpen = (phone: Phone, member: Phone) => row(phone, member).click();

async function menuChoose(phone: Phone, member: Phone, entry: string): Promise<void> {
  await menuOpen(phone, member);
  // Without exact, a name also matches as part of a longer one: "打开麦克风" would fit "邀请打开麦克风" too.
  await phone.page.getByRole("menuitem", { name: entry, exact: true }).click();
}

test("hosts keep order in a meeting", async ({ server, ann, bob, cat }) => {
  await meet(ann, bob, cat);
  // Both guests send sound from here on, so that muting everyone later has something to silence.
  await Promise.all([bob, cat].map((phone) => phone.lab(({ calls }) => calls.speak())));
  await tap(bob.page, "管理成员");
  await expect(row(bob, ann)).toBeVisible();
  // Bob has no role yet, so his list must not offer to mute everyone. Cat taps this very button
  // later, once she is a co-host.
  await expect(list(bob).getByText("全员静音")).toBeHidden();

  // The second one is named while the first still waits for its answer.
  server.interfere("rtcRoomUpdate", { delayMs: 1000 });
  // The name button and the button for more are in the same tile, so the way leads up to the
  // parent and down again.
  await button(ann.page, bob.name).locator("..").getByRole("button", { name: "更多" }).click();
  await ann.page.getByRole("menuitem", { name: "设置为联席主持人" }).click();
  await reads(ann.page, "加载中");
  // The change is a function of the roles, so cat's id is added to the list as it stands when the
  // function runs. A list put together beforehand could be [cat] and drop bob, while the checks
  // below want both as co-hosts.
  await ann.lab(
    ({ actions, store }, userId) =>
      store.perform(
        new actions.RtcRoomRolesUpdateAction({
          rolesUpdate: ({ coHostIdList }) => ({ coHostIdList: [...coHostIdList, userId] }),
        }),
      ),
    cat.userId,
  );
  for (const { page } of [ann, cat]) await tap(page, "管理成员");
  for (const phone of [ann, bob, cat]) {
    await expect(row(phone, ann)).toContainText("主持人");
    for (const coHost of [bob, cat]) await expect(row(phone, coHost)).toContainText("联席主持人");
  }
  await menuOpen(bob, ann);
  // Given an array, toHaveText checks the number and the order of the entries as well, so a fourth
  // one would fail here. The order also makes last() the entry for renaming.
  await expect(entries(bob)).toHaveText(["邀请打开麦克风", "邀请打开摄像头", "改名"]);
  await entries(bob).last().click();
  await bob.page.getByPlaceholder(ann.name).fill("张总");
  // Two quick taps must make one request, which is counted below once the new name has reached
  // both lists.
  await button(bob.page, "确定").dblclick();
  for (const phone of [bob, cat]) await expect(list(phone).getByText("张总")).toBeVisible();
  expect(server.asked("rtcRoomMemberUpdate")).toHaveLength(1);

  await tap(bob.page, "返回");
  await onPage(bob.page, "/home").getByRole("button", { name: ann.name, exact: true }).click();
  // Without a network it fails as soon as the phone notices, and from then on at once.
  server.setSilent(true);
  server.interfere("rtcRoomMemberShareInvite", { lose: true, times: 1 });
  for (const isFirst of [true, false]) {
    await tap(ann.page, "全员静音");
    await tap(ann.page, "确定");
    // Only the first round has a wait to look at, and it is cut short by taking the socket away.
    // The second starts with the network known to be gone.
    if (isFirst) {
      await reads(ann.page, "加载中");
      await ann.lab(({ calls }) => calls.loseSocket());
    }
    await reads(ann.page, "全员静音失败");
    // The message must be gone before the next round, or that round would read this one's and pass
    // without a failure of its own.
    await expect(toast(ann.page)).toBeHidden();
  }
  server.setSilent(false);
  await ann.lab(({ calls }) => calls.connected());
  await tap(ann.page, "全员静音");
  await tap(ann.page, "确定");
  for (const { page } of [bob, cat]) await reads(page, "主持人已关闭您的麦克风");
  // Muting takes the sound but not the picture: ann still sees both guests and hears neither. When
  // cat turns her microphone on again, heard goes from 0 to 1.
  await expect.poll(() => perceived(ann)).toEqual({ seen: 2, heard: 0 });
  await menuChoose(cat, cat, "打开麦克风");
  await expect.poll(() => perceived(ann)).toEqual({ seen: 2, heard: 1 });

  // The camera's track is put aside on the page's global object while the room is still there.
  // After cat is removed, its readyState of "ended" shows that the camera was really stopped, not
  // just taken off the screen.
  await cat.lab(({ store }) => {
    const { room } = store.currentState().uiMeetingPage.livekitRoomState ?? {};
    const [camera] = room?.localParticipant.videoTrackPublications.values() ?? [];
    Object.assign(globalThis, { sentPicture: camera?.track?.mediaStreamTrack });
  });
  await tap(cat.page, "全员静音"); // a question that goes with its page
  // Bob left the meeting's pages for his home page above, so the member list has to be opened for
  // him again.
  await bob.lab(({ base }) => void base.nav.push("/meeting/sidebar/member_list"));
  await menuChoose(bob, cat, "移出当前会议");
  await expect(bob.page.getByText("是否将王五移出会议？")).toBeVisible();
  await tap(bob.page, "确定");
  await reads(cat.page, "你被移出了视频会议");
  await expect(list(cat)).toBeHidden();
  await expect(cat.page.getByRole("dialog")).toBeHidden();
  expect(await cat.page.evaluate(() => sentPicture.readyState)).toBe("ended");
  await expect(row(bob, cat)).toBeHidden();

  // Only a host who isn't alone can end it for the others.
  await tap(ann.page, "返回通话");
  await tap(ann.page, "挂断");
  await expect(ann.page.getByText(/^(结束|离开)会议$/)).toHaveText(["结束会议", "离开会议"]);
  await tap(ann.page, "结束会议");
  await reads(bob.page, "视频会议已结束");
  await expect(list(bob)).toBeHidden();
  await ann.lab(({ calls }) => calls.meetingStart());
  await tap(ann.page, "挂断");
  await expect(ann.page.getByText(/^(结束|离开)会议$/)).toHaveText(["离开会议"]);
});

/**
 * The track is set by Object.assign in one callback and read by its bare name in another, so the
 * type checker has to be told of it here.
 */
declare global {
  var sentPicture: MediaStreamTrack;
}

test("whoever is in a meeting calls others in, each once", async ({ server, ann, bob }) => {
  const rtcRoomId = await meet(ann);
  const { page } = ann;
  const selector = onPage(page, "/common/chat_selector");
  await tap(page, "管理成员");
  await tap(page, "邀请成员");
  await selector.getByRole("button", { name: "最近聊天" }).click();
  await selector.getByRole("checkbox", { name: bob.name }).click();
  await selector.getByRole("checkbox", { name: "产品研发群" }).click();
  // Of the two chosen, only the message to the group fails, and only once. The button then counts
  // 1 instead of 2, so the second tap sends what failed and doesn't call bob again.
  server.interfere("msgSend", { fail: 50000000, times: 1 });
  await tap(page, "确定 (2)");
  await reads(page, "邀请失败");
  await tap(page, "确定 (1)");
  await reads(page, "邀请成功");
  await expect(selector).toHaveCount(0);
  await expect(row(ann, bob)).toContainText("李四 (呼叫中...)");
  expect(server.asked("rtcRoomMemberInvite").map(({ userIdList }) => userIdList)).toEqual([
    [bob.userId],
  ]);
  // Counts the cards that the server holds, not the requests, as the failed attempt was a request
  // too.
  const cards = [...server.world.msgs.values()].filter(({ content }) => {
    return content.body.case === "rtcRoomCard" && content.body.value.rtcRoomId === rtcRoomId;
  });
  expect(cards).toHaveLength(1);

  // He can't be called twice, also while a search hides him.
  await page.getByPlaceholder("搜索成员").fill("张");
  await expect(row(ann, bob)).toBeHidden();
  await tap(page, "邀请成员");
  await selector.getByRole("button", { name: "最近聊天" }).click();
  const choice = selector.getByRole("checkbox", { name: bob.name });
  await expect(choice).toBeChecked();
  await expect(choice).toBeDisabled();
  await tap(page, "返回");

  // Whoever was found stays there, but as he is by now.
  await page.getByPlaceholder("搜索成员").fill("李");
  await expect(row(ann, bob)).toContainText("李四 (呼叫中...)");
  await expect(list(ann).getByRole("listitem")).toHaveCount(1);
  await tap(page, "取消邀请");
  // Here the whole text is compared, so the note about the call must be gone while the row stays
  // among those found. Clearing the search then removes the row as well.
  await expect(row(ann, bob)).toHaveText("李四");
  await page.getByPlaceholder("搜索成员").fill("");
  await expect(row(ann, bob)).toBeHidden();
});

test("a meeting is handed over, and taken back by whoever has opened it", async ({ ann, bob }) => {
  await meet(ann, bob);
  await tap(ann.page, "管理成员");
  await tap(ann.page, "请求全员开麦");
  await tap(ann.page, "确定");
  await expect(bob.page.getByText("张三邀请你打开麦克风")).toBeVisible();
  await tap(bob.page, "确定");
  await expect(button(bob.page, "静音")).toBeVisible();

  await menuChoose(ann, bob, "设置为主持人");
  await reads(bob.page, "你已成为会议主持人");
  await menuOpen(ann, bob);
  await expect(entries(ann)).toHaveText(["收回主持人权限"]);
  await entries(ann).click();
  await reads(ann.page, "你已成为会议主持人");
  // Bob doesn't fall back to a plain member: he keeps the role of a co-host.
  await expect(row(ann, bob)).toContainText("联席主持人");
});

/** Taps go through it, so it takes them for a moment. */
function isInFront(layer: HTMLElement): boolean {
  const [sign = layer] = layer.children;
  const { x, y } = sign.getBoundingClientRect();
  layer.style.pointerEvents = "auto";
  // An element without pointer events is passed over by elementFromPoint, hence the switch to
  // "auto" around this call. The point lies 10 pixels inside the corner: for a sign at (100, 200)
  // it is (110, 210). Whatever is found there must be the sign or lie within it.
  const inFront = document.elementFromPoint(x + 10, y + 10);
  layer.style.pointerEvents = "";
  return sign.contains(inFront);
}

test("whatever a host waits for, they see it, can fall silent and leave", async ({
  server,
  ann,
  bob,
}) => {
  await meet(ann, bob);
  await ann.lab(({ calls }) => calls.speak());
  const { page } = ann;
  const isLoading = () => expect(toast(page)).toHaveText("加载中");
  // No number of times is given, so the renaming stays without an answer and the loading sign
  // remains until the dialog is cancelled.
  server.interfere("rtcRoomMemberUpdate", { lose: true });
  await tap(page, "管理成员");
  await menuChoose(ann, bob, "改名");
  await tap(page, "确定");
  await isLoading();
  expect(await toast(page).evaluate(isInFront)).toBe(true);
  await tap(page, "取消");
  await expect(toast(page)).toBeHidden();

  server.interfere("rtcRoomUpdate", { lose: true });
  await tap(page, "返回通话");
  await button(page, bob.name).locator("..").getByRole("button", { name: "更多" }).click();
  await page.getByRole("menuitem", { name: "设置为联席主持人" }).click();
  await isLoading();
  await tap(page, "静音");
  await expect(button(page, "解除静音")).toBeVisible();
  // Muting neither waits for the lost role change nor ends its loading sign. Leaving the meeting
  // does end it.
  await isLoading();
  await tap(page, "挂断");
  await tap(page, "离开会议");
  await expect(toast(page)).toBeHidden();
});
