/*
 * Searches the way a person would and checks two sides of it: what the screen shows and which
 * requests reached the local server. Messages and groups are put in place through `server.as(...)`
 * before the app opens. What `server.asked(name)` returns keeps growing during a test, so the
 * checks look at its whole list, its last entry or its length. Filters and words hold from one
 * step to the next until they are reset, so the order of taps matters. The test of the day picker
 * needs no server and runs on the gallery page.
 */
import { changeGroup } from "../server/testing/change_group";
import { msgWith, textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { button, pageAtRest, tap } from "./on_screen";
import { openApp } from "./open_app";
import { scrollTo } from "./scroll_to";
import { swipe } from "./swipe";
import { reads } from "./toasts";

test("what was said anywhere is found from the home, to its last page, and opens in its chat", async ({
  server,
  ann,
  bob,
}) => {
  const annsServer = server.as(ann.phoneNumber);
  const bobsServer = server.as(bob.phoneNumber);
  const { chatId } = await bobsServer.groupCreate({ groupName: "项目", userIdList: [ann.userId] });
  const say = (text: string) => bobsServer.msgSend({ chatId, ...textMsg(text) });
  // Sixty rows will be in when loading fails below, so 65 matches leave five for the last page.
  // The forty other messages keep the matches away from the end of the chat.
  for (let week = 1; week <= 65; week++) await say(`第 ${week} 期周报`);
  for (let other = 1; other <= 40; other++) await say(`收到 ${other}`);

  const { page } = ann;
  await openApp(ann);
  await tap(page, "搜索");
  const results = pageAtRest(page, "/searchGlobal");
  // The characters go in one at a time, as typing would, with an input event for each. The
  // requests checked below then show that no search went out for "周" alone.
  await results.getByRole("searchbox").evaluate((field) => {
    field.focus();
    for (const letter of "周报") document.execCommand("insertText", false, letter);
  });
  await expect(results.getByRole("heading")).toHaveText(["消息", "云盘"]);
  const asked = (name: "userSearch" | "groupSearch" | "msgSearch") =>
    server.asked(name).map(({ search, limit }) => [search, limit]);
  for (const name of ["userSearch", "groupSearch", "msgSearch"] as const) {
    expect(asked(name)).toEqual([["周报", 3n]]);
  }

  await tap(page, "在 消息 中搜索更多相关内容");
  const rows = results.getByRole("listitem");
  const scrollUntil = (text: string) => scrollTo(results.getByText(text), "down");
  await scrollUntil("第 30 期");
  // Set after the first stretch of scrolling, so that a later page fails. It holds for one
  // request, and the retry gets its answer.
  server.interfere("msgSearch", { fail: 500, times: 1 });
  await scrollUntil("加载失败");
  // What had arrived stays when the next page fails: 60 of the 65 are in, and the retry brings the
  // other 5.
  await expect(rows.last()).toHaveAttribute("aria-setsize", "60");
  await tap(page, "加载失败 重试");
  await scrollUntil("已经展示全部结果");
  await expect(rows.last()).toHaveAttribute("aria-setsize", "65");

  // The newest come first, so the last row is week 1, with 104 messages after it in the chat. The
  // chat has to open at that place and not at its end.
  await rows.last().getByRole("button").click();
  await expect(pageAtRest(page, "/chat").getByText("第 1 期周报")).toBeInViewport();
  await page.goBack();
  await expect(rows.last()).toContainText("第 1 期周报");
  const { userHistoryInfo } = await annsServer.userHistoryInfoGet({});
  expect(userHistoryInfo.searchList).toEqual(["周报"]);
});

test("a filter asks for no people or groups, and goes along to the tab of messages", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const bobsServer = server.as(bob.phoneNumber);
  const { chatId } = await bobsServer.groupCreate({ groupName: "登山" });
  await changeGroup(bobsServer, chatId, { base: { groupIsPublic: true } });

  const { page } = ann;
  await openApp(ann);
  await tap(page, "搜索");
  // The caller names the chip because its label changes with the choice, from "来自用户" to "已选1名用户".
  // `count` is the total on the confirm button, earlier choices included: 2 when Cat joins Bob.
  const addSender = async (chip: string, name: string, count: number) => {
    await tap(page, chip);
    await tap(page, "最近聊天");
    await page.getByRole("checkbox", { name: new RegExp(`^${name}`) }).click();
    await tap(page, `确定 (${count})`);
  };
  await addSender("来自用户", bob.name, 1);
  const results = pageAtRest(page, "/searchGlobal");
  await expect(results.getByRole("heading")).toHaveText(["消息", "云盘"]);
  expect(server.asked("msgSearch")).toMatchObject([{ senderIdList: [bob.userId], limit: 3n }]);
  expect([...server.asked("userSearch"), ...server.asked("groupSearch")]).toEqual([]);

  await results.getByRole("tab", { name: "消息" }).click();
  await addSender("已选1名用户", cat.name, 2);
  await tap(page, "筛选时间");
  await tap(page, "最近 1 周");
  // Polled, since the request goes out some time after the tap.
  await expect.poll(() => server.asked("msgSearch").at(-1)?.msgCreatedAtBegin).toBeGreaterThan(0n);
  const { senderIdList, msgCreatedAtBegin, msgCreatedAtEnd } =
    server.asked("msgSearch").at(-1) ?? {};
  expect(senderIdList).toEqual([bob.userId, cat.userId]);
  // The expected beginning is worked out from the end that the request itself gave: 10 March 10:30
  // would give 3 March 00:00. Midnight is taken in the test's own time zone, so the browser has to
  // be in the same one.
  const begin = new Date(Number(msgCreatedAtEnd));
  begin.setDate(begin.getDate() - 7);
  expect(Number(msgCreatedAtBegin), "a whole day").toBe(begin.setHours(0, 0, 0, 0));

  await tap(page, "重置");
  await expect(results).toContainText("输入关键词或使用过滤器查找消息记录");

  await results.getByRole("tab", { name: "群聊" }).click();
  await tap(page, "群聊类型");
  await page.getByRole("radio", { name: "未加入的公开群" }).check();
  await tap(page, "确定");
  await results.getByRole("button", { name: "登山" }).click();
  await tap(page, "确定");
  await expect(pageAtRest(page, "/chat").getByRole("heading")).toHaveText("登山");
});

test("days are chosen from the first to the last, in one year or two", async ({ page }) => {
  await page.clock.setFixedTime("2026-03-10T10:30:00+08:00");
  await page.goto("/gallery.html");
  await tap(page, "日期范围");
  const picker = page.getByRole("dialog");
  const day = (month: string, number: string) =>
    picker.getByRole("region", { name: month }).getByRole("button", { name: number, exact: true });
  const save = picker.getByRole("button", { name: "保存" });
  await expect(day("2026年3月", "11"), "nothing was said tomorrow").toHaveCount(0);
  await day("2026年3月", "5").click();
  await expect(save).toBeDisabled();
  // A day before the one chosen takes its place as the first: 5, then 2, then 10 gives 2 to 10
  // March.
  await day("2026年3月", "2").click();
  await day("2026年3月", "10").click();
  await expect(picker).toContainText("3月2日 - 3月10日");
  // A click on a complete range starts a new one. As this one spans two years, the years are
  // written out.
  await day("2025年12月", "31").click();
  await day("2026年2月", "28").click();
  await expect(picker).toContainText("2025年12月31日 - 2026年2月28日");
  await save.click();
  await reads(page, '{"first":20251231,"last":20260228}');
});

test("a chat is looked back through by pictures, files and days", async ({ server, ann, bob }) => {
  // A leap day. The year before has no 29 February, which the second request for days below has to
  // respect.
  const [bobsServer, today] = [server.as(bob.phoneNumber), "2028-02-29T10:30"];
  const startedAt = Date.now();
  // Sets the server to a given time at UTC+8, from which it runs on with the real clock. Elapsed
  // time counts from the start of the test and not from this call: two seconds in,
  // "2028-01-03T08:00" gives 08:00:02.
  const setClock = (time: string) => {
    server.world.now = () => Date.parse(`${time}+08:00`) + Date.now() - startedAt;
  };
  setClock("2026-03-15T09:00");
  const { chatId } = await bobsServer.groupCreate({ groupName: "项目", userIdList: [ann.userId] });
  const image = { image: { uri: "none" }, imageWidth: 100n, imageHeight: 100n };
  // Five pictures on 3 January, one on the 28th and one in February. They are shown by month,
  // newest first and four to a row, hence the 1, 4 and 2 counted below.
  for (const day of ["01-03", "01-03", "01-03", "01-03", "01-03", "01-28", "02-01"]) {
    setClock(`2028-${day}T08:00`);
    await bobsServer.msgSend({ chatId, ...msgWith({ case: "image", value: { image } }) });
  }
  setClock("2028-02-02T08:00");
  await bobsServer.msgSend({ chatId, ...textMsg("第一句") });
  for (let other = 1; other <= 60; other++) {
    await bobsServer.msgSend({ chatId, ...textMsg(`收到 ${other}`) });
  }
  const file = { filename: "预算.xlsx", size: 1536n, uri: "none" };
  await bobsServer.msgSend({ chatId, ...msgWith({ case: "file", value: { file } }) });
  setClock(today);

  const { page } = ann;
  await openApp(ann);
  await tap(page, "确定"); // that her phone's clock is wrong
  await tap(page, "项目");
  await tap(page, "聊天设置");
  await tap(page, "图片/视频");
  const history = pageAtRest(page, "/chat/history");
  await expect(history.getByRole("heading")).toHaveText(["聊天记录", "2028年2月", "2028年1月"]);
  const tiles = history.getByRole("listitem").filter({ has: page.getByRole("button") });
  const counts = () =>
    tiles.evaluateAll((rows) => rows.map((row) => row.querySelectorAll("button").length));
  expect(await counts()).toEqual([1, 4, 2]);
  await history.getByRole("button", { name: "[图片]" }).nth(2).click();
  await expect(pageAtRest(page, "/media/gallery")).toBeVisible();
  await page.goBack();

  await tap(page, "筛选时间");
  await tap(page, "最近 1 周");
  await expect(history).toContainText("暂无内容");
  const { msgCreatedAtBegin = 0n, msgCreatedAtEnd = 0n } = server.asked("msgSearch").at(-1) ?? {};
  // Exactly 604,800,000 ms, whereas the search over all chats starts its week at midnight.
  expect(Number(msgCreatedAtEnd - msgCreatedAtBegin), "to the hour").toBe(7 * 86_400_000);
  await swipe(page, [60, 600], [340, 600]);
  // The swipe leads to the files. This one is 27 days old and still listed, so the week chosen for
  // the pictures doesn't apply here.
  await expect(history.getByRole("listitem")).toHaveText(["预算.xlsx1.5 KB李四2月2日"]);

  await history.getByRole("tab", { name: "日期" }).click();
  const february = history.getByRole("region", { name: "2028年2月" });
  await expect(february).toBeInViewport();
  await scrollTo(history.getByRole("region", { name: "2027年2月" }), "up");
  // Scrolling up a year takes one more request, ending on the last day of February 2027. The
  // offset is 8 hours times 60, negative as `getTimezoneOffset` gives it east of Greenwich.
  expect(server.asked("chatHistoryDateGet")).toMatchObject([
    { dateEnd: "20280229", offsetInMinute: -480n },
    { dateEnd: "20270228" },
  ]);
  await expect(february.getByRole("button", { name: "3", exact: true })).toBeDisabled();
  await february.getByRole("button", { name: "2", exact: true }).click();
  await expect(pageAtRest(page, "/chat").getByText("第一句")).toBeInViewport();
});

test("what lies in the drive is found among all else, and by whose it is and where", async ({
  server,
  ann,
}) => {
  const { page } = ann;
  await openApp(ann);
  await page.getByRole("navigation").getByRole("button", { name: "云盘" }).click();
  await tap(page, "搜索");
  const results = pageAtRest(page, "/searchGlobal");
  await expect(results).toContainText("输入关键词查找云盘文件");
  await results.getByRole("tab", { name: "综合" }).click();
  const asked = () => server.asked("driveNodeSearch");
  await tap(page, "所在聊天");
  await page.getByRole("checkbox", { name: /^产品研发群/ }).click();
  await tap(page, "确定 (1)");
  await expect(results.getByRole("heading")).toHaveText(["消息"]);
  expect(asked(), "no file lies in a chat").toEqual([]);

  await tap(page, "重置");
  await results.getByRole("searchbox").fill("图标");
  await expect(results.getByRole("heading").last()).toHaveText("云盘");
  expect(asked()).toMatchObject([{ search: "图标", limit: 3n }]);
  await tap(page, "在 云盘 中搜索更多相关内容");
  const rows = results.getByRole("listitem");
  await expect(rows).toHaveText([/图标2/, /图标清单.csv/]);

  const choosePerson = async (name: string) => {
    await tap(page, "来自用户");
    await pageAtRest(page, "/common/chat_selector").getByRole("searchbox").fill(name);
    await page.getByRole("checkbox", { name: new RegExp(`^${name}`) }).click();
    await tap(page, "确定 (1)");
  };
  await choosePerson("李四");
  await tap(page, "权限类型");
  await page.getByRole("radio", { name: "仅所有者权限" }).check();
  await tap(page, "确定");
  await expect(results).toContainText("未找到满足搜索条件的云盘文件");
  // With the owner's permission chosen, the person is sent as an owner and not as someone who can
  // see the file.
  expect(asked().at(-1)).toMatchObject({
    ownerIdList: [expect.any(String)],
    visibleUserIdList: [],
  });
  // What was said of him doesn't hold for the next one.
  await tap(page, "清除 已选1名用户");
  await choosePerson("陈晓燕");
  await expect.poll(() => asked().at(-1)?.visibleUserIdList.length).toBe(1);
  expect(asked().at(-1)?.ownerIdList).toEqual([]);

  await tap(page, "所在文件夹");
  const directories = pageAtRest(page, "/searchGlobal/directories");
  await directories.getByRole("searchbox").fill("图");
  for (const name of ["新版界面截图", "图标"]) {
    await directories.getByRole("checkbox", { name: new RegExp(`^${name}`) }).click();
  }
  await directories.getByRole("button", { name: "已选择 2 个文件夹" }).click();
  const chosen = pageAtRest(page, "/searchGlobal/directories/selected");
  await chosen.getByRole("button", { name: "移除" }).first().click();
  await chosen.getByRole("button", { name: "确定 (1)" }).click();
  await expect(rows).toHaveText([/图标清单.csv/]);
  await expect(button(page, "清除 已选1个文件夹")).toBeInViewport({ ratio: 1 });

  await rows.first().getByRole("button").click();
  await tap(page, "打开文件所在目录");
  const folder = pageAtRest(page, "/home/drive/normal");
  await expect(folder.getByRole("listitem").filter({ hasText: "图标清单.csv" })).toBeVisible();

  // Changed directly in the server's data, so the page is reloaded to take it in.
  Object.assign(server.world.member(ann.userId), { disallowDrive: true });
  await page.reload();
  await tap(page, "搜索");
  await expect(results.getByRole("tab")).toHaveText(["综合", "消息", "通讯录", "群聊"]);
  // Earlier requests stay on record through the reload, so the check is that none is added. The
  // heading is waited for first, or the count might be taken before the search had run.
  const before = asked().length;
  await results.getByRole("searchbox").fill("图标");
  await expect(results.getByRole("heading")).toHaveText(["消息"]);
  expect(asked()).toHaveLength(before);
});
