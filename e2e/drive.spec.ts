/*
 * Plays the drive in a browser: going through folders, changing what lies in them, and meeting
 * what others or the server do meanwhile. Each test opens the app and then calls openDrive, which
 * goes to the drive's tab and returns locators and a helper for a row's menu. Locators are
 * resolved anew at each use, so the same row or path serves for whichever folder is in view.
 * server.interfere bends an answer and has to be set before the step that sends the request, while
 * server.asked tells which requests the server got.
 */
import { DriveNodeType } from "~/dto";
import { nameOf } from "../server/world/drive";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { pageAtRest } from "./on_screen";
import { openApp } from "./open_app";
import type { Phone } from "./phone";
import { reads, unreadToasts } from "./toasts";

/** The drive's tab, and the folder in view. */
async function openDrive({ page }: Phone) {
  const home = page.locator("[data-page='/home']:not([data-moving])");
  await home.getByRole("navigation").getByRole("button", { name: "云盘" }).click();
  // A page that still carries data-moving doesn't match, so steps on the folder wait until it has
  // come to rest.
  const folder = page.locator("[data-page='/home/drive/normal']:not([data-moving])");
  return {
    home,
    folder,
    path: folder.getByRole("navigation"),
    // A part of the row's text is enough. Where two rows contain it, a click fails instead of
    // picking one, so names have to be distinct within a folder.
    row: (name: string | RegExp) => folder.getByRole("listitem").filter({ hasText: name }),
    // Exact, since a plain string would also match buttons that merely contain the name.
    button: (name: string) => folder.getByRole("button", { name, exact: true }),
    dialog: page.getByRole("dialog"),
    field: page.getByRole("textbox"),
    // Opens the menu of one row and taps an entry. The menu is looked for in the whole page rather
    // than in the row, so only one may be open at a time.
    async choose(name: string, entry: string) {
      await folder
        .getByRole("listitem")
        .filter({ hasText: name })
        .getByRole("button", { name: "更多", exact: true })
        .click();
      await page.getByRole("menuitem", { name: entry }).click();
    },
  };
}

test("Ann looks through her folders, and finds each as she left it", async ({ server, ann }) => {
  const { page } = ann;
  await openApp(ann);
  const { home, folder, path, row, button } = await openDrive(ann);
  await home.getByRole("button", { name: "个人空间" }).click();
  // The second tap of two quick ones isn't meant for what lies in there.
  await row("工作资料").dblclick();
  await expect(path).toHaveText("云盘>个人空间>工作资料");
  await row("技术分享").click();
  await row("参考资料").click();
  await expect(row("本地数据库选型.csv")).toBeVisible();
  // Five names are too many for the path, so 个人空间 gives way to dots. The four names left after
  // going back are shown in full.
  await expect(path).toHaveText("云盘>... >工作资料>技术分享>参考资料");

  // The order is checked by what the search asked for, not by the rows: choosing one sends 7 and
  // clearing it sends 0. The requests follow the taps with some delay, hence the polling.
  const sorts = () => server.asked("driveNodeSearch").map(({ sortType }) => sortType);
  await button("排序").click();
  await page.getByRole("button", { name: "文件从大到小" }).click();
  await expect.poll(() => sorts().at(-1)).toBe(7);
  await folder.getByRole("button", { name: "清除" }).click();
  await expect.poll(() => sorts().at(-1)).toBe(0);

  await page.goBack();
  await expect(path).toHaveText("云盘>个人空间>工作资料>技术分享");
  await server.suspend();
  await row("参考资料").click();
  await expect(folder).toContainText("加载失败");
  await server.resume();
  // Nobody taps a retry here. The content has to come by itself, and that may take longer than the
  // usual timeout.
  await expect(row("本地数据库选型.csv")).toBeVisible({ timeout: 20_000 });
  await path.getByRole("button", { name: "工作资料" }).click();
  await expect(path).toHaveText("云盘>个人空间>工作资料");
  await path.getByRole("button", { name: "个人空间" }).click();
  // A single step back leaves the drive's folders. The two jumps through the path went up and left
  // none of the deeper folders behind to return to.
  await page.goBack();
  await expect(home).toBeVisible();

  // From the quick access one goes back up no further than where one came in.
  await home.getByRole("button", { name: "2.8 重构" }).click();
  await expect(path).toHaveText("云盘>个人空间>工作资料>2.8 重构");
  await button("返回").click();
  await home.getByRole("button", { name: "设计盘" }).click();
  await row("插画").click();
  await expect(path).toHaveText("云盘>共享空间>设计盘>插画");
  // One came in at 设计盘 this time, so going back from 插画 stops there first instead of going home.
  await page.goBack();
  await expect(row("设计规范.pdf")).toBeVisible();
  await path.getByRole("button", { name: "云盘" }).click();
  await expect(home).toBeVisible();
});

test("Ann tidies up, and thinks better of some of it", async ({ server, ann }) => {
  const { page } = ann;
  // Set before the app opens, so that the very first request for the quick access list is the one
  // that fails.
  server.interfere("driveNodeQuickAccessGet", { fail: 500, times: 1 });
  await openApp(ann);
  const { home, folder, path, row, button, dialog, field, choose } = await openDrive(ann);
  await reads(page, "快速访问列表获取错误");
  await home.getByRole("button", { name: "个人空间" }).click();
  // The failed request counts too, so 2 means that the list was asked for once more, without
  // anybody tapping a retry. The change to quick access comes only after that.
  await expect.poll(() => server.asked("driveNodeQuickAccessGet").length).toBe(2);
  await choose("照片", '添加到"快速访问"');
  await reads(page, '已添加到"快速访问"');

  await choose("体检报告.pdf", "重命名");
  await field.fill("体检.docx");
  await page.getByRole("button", { name: "保存" }).click();
  // The new name ends in .docx where the file had .pdf, so one has to choose between the two
  // endings before anything is sent.
  await expect(dialog.getByRole("button")).toHaveText(["使用 .docx", "继续使用 .pdf"]);
  await page.goBack();
  await expect(dialog).toBeHidden();
  // Going back shuts the dialog and nothing else. No rename was sent, and the name is still in the
  // field, so saving can be tapped again.
  expect(server.asked("driveNodeRename")).toEqual([]);
  await page.getByRole("button", { name: "保存" }).click();
  await dialog.getByRole("button", { name: "继续使用 .pdf" }).click();
  await expect(row("体检.pdf")).toBeVisible();

  await button("添加").click();
  await page.getByRole("menuitem", { name: "新建文件夹" }).click();
  await field.fill("续签\n合同\n"); // as it may have been copied
  await field.press("Enter");
  await page.getByRole("button", { name: "确定" }).dblclick();
  // The line break inside the name has become a space and the one at its end is gone.
  await expect(row("续签 合同")).toHaveCount(1);
  // Counts the requests as well as the rows: Enter and two quick taps have to add up to a single
  // creation.
  const names = server
    .asked("driveNodeCreate")
    .map(({ driveNodeBase }) => driveNodeBase.directory.directoryName);
  expect(names).toEqual(["续签 合同"]);

  // The back key ends the selecting first.
  await row("照片").getByRole("button").first().click({ button: "right" });
  await page.goBack();
  await expect(folder.getByRole("checkbox")).toHaveCount(0);
  // Selecting starts with this row ticked already, so the two ticked below make the three that the
  // dialog counts. "合同" is enough to find "续签 合同".
  await choose("体检.pdf", "多选");
  for (const name of ["照片", "合同"]) await row(name).getByRole("checkbox").click();
  await button("删除").click();
  await expect(dialog).toContainText(
    '删除的项目将进入你的回收站！是否删除 "体检.pdf"等共 3 个项目？',
  );
  await dialog.getByRole("button", { name: "取消" }).click();
  await expect(dialog).toBeHidden();
  expect(server.asked("driveNodeMoveToTrash")).toEqual([]);
  // Cancelling has kept the three ticked, so they can be deleted without being chosen anew.
  await button("删除").click();
  await dialog.getByRole("button", { name: "确定" }).click();
  await reads(page, "删除成功");
  await expect(row("照片")).toHaveCount(0);
  await expect(folder.getByRole("checkbox")).toHaveCount(0);

  // The folder of one of them goes for good before it comes back.
  await row("工作资料").click();
  await row("周报").click();
  await choose("第 9 周.txt", "删除");
  await dialog.getByRole("button", { name: "确定" }).click();
  await expect(row("第 9 周.txt")).toHaveCount(0);
  await page.goBack();
  await choose("周报", "删除");
  await dialog.getByRole("button", { name: "确定" }).click();
  await expect(row("周报")).toHaveCount(0);
  await page.goBack();
  await expect(path).toHaveText("云盘>个人空间");
  await page.goBack();
  await home.getByRole("button", { name: "回收站" }).click();
  await expect(row("周报").getByRole("button")).toHaveCount(0); // a tap does nothing
  await row("周报").click({ button: "right" });
  // Only the folder goes. 第 9 周.txt once lay in it, but was thrown away on its own before, and so
  // stays in the trash as an entry of its own.
  await button("彻底删除").click();
  await dialog.getByRole("button", { name: "确定" }).click();
  await expect(row("周报")).toHaveCount(0);

  // The right click starts the selecting with 照片 ticked, so the two are restored together.
  await row("照片").click({ button: "right" });
  await row("第 9 周.txt").getByRole("checkbox").click();
  await button("恢复").dblclick();
  // The dialog lists just the file whose folder is gone for good. 照片 can go back to where it was
  // and isn't mentioned.
  await expect(dialog.getByRole("listitem")).toHaveText([/第 9 周.txt/]);
  await dialog.getByRole("button", { name: "确定" }).click();
  await reads(page, "恢复成功");
  // Two quick taps and the dialog in between still lead to one request, which covers both items.
  expect(server.asked("driveNodeMoveFromTrash")).toHaveLength(1);
  await page.goBack();
  await home.getByRole("button", { name: "个人空间" }).click();
  await expect(row("照片")).toBeVisible();
  // With 周报 gone the file can't return to its old place, and turns up in 个人空间 itself.
  await expect(row("第 9 周.txt")).toBeVisible();
});

test("whoever goes on before the server has answered isn't fetched back", async ({
  server,
  ann,
}) => {
  const { page } = ann;
  await openApp(ann);
  const { home, path, row, button, choose } = await openDrive(ann);
  // Holds up the next answer to one operation until the returned function is called. It has to be
  // set up before the step that sends the request; later requests of the same operation pass, as
  // it applies once.
  const held = (operation: "driveNodeRename" | "driveNodeAccessGet" | "driveNodeMovePrecheck") => {
    const { until, goOn } = heldUp();
    server.interfere(operation, { until, times: 1 });
    return goOn;
  };
  await home.getByRole("button", { name: "个人空间" }).click();

  const renamed = held("driveNodeRename");
  await choose("体检报告.pdf", "重命名");
  const name = page.locator("textarea");
  await name.fill("体检.pdf");
  await page.getByRole("button", { name: "保存" }).click();
  await name.focus();
  await page.keyboard.type("!"); // it would be lost
  // The exclamation mark must not show: while the rename is under way the field takes no more
  // typing.
  await expect(name).toHaveValue("体检.pdf");
  renamed();
  await expect(row("体检.pdf")).toBeVisible();

  await row("照片").click();
  const known = held("driveNodeAccessGet");
  await button("添加").click();
  await page.getByRole("menuitem", { name: "新建文件夹" }).click();
  // Leaves 照片 while the request about its access is still unanswered. When that answer is let go
  // below, it must neither open anything for 照片 nor lead back there.
  await page.goBack();
  await expect(path).toHaveText("云盘>个人空间");
  known();
  await button("添加").click();
  await page.getByRole("menuitem", { name: "新建文件夹" }).click();
  await name.fill("续签");
  await page.getByRole("button", { name: "确定" }).click();
  // The new folder shows in 个人空间, so the late answer didn't turn the creation towards 照片.
  await expect(row("续签")).toBeVisible();

  const pathSelect = pageAtRest(page, "/home/drive/pathSelect");
  const chooseFolder = async (folder: string) => {
    await choose("体检.pdf", "移动到");
    for (const name of ["个人空间", folder]) {
      await pathSelect.getByRole("button", { name }).click({ delay: 300 }); // no second tap of two
    }
  };
  const checked = held("driveNodeMovePrecheck");
  await chooseFolder("工作资料");
  await pathSelect.getByRole("button", { name: "确定" }).click();
  // Goes up to the list of 个人空间 while the check for 工作资料 is still unanswered, and then on into
  // another folder.
  await page.goBack();
  await pathSelect.getByRole("button", { name: "照片" }).click();
  // Walking away from a move is no failure, so none may be reported.
  expect(unreadToasts(page), "before the answer is given up").not.toContain("移动失败");
  await pathSelect.getByRole("button", { name: "返回" }).click();
  await chooseFolder("续签");
  // The answer to the abandoned check arrives when 续签 is already chosen. It must not set off the
  // move to 工作资料: the file turns up in 续签, and the count at the end allows a single move.
  checked();
  await pathSelect.getByRole("button", { name: "确定" }).click();
  await reads(page, "移动成功");
  await row("续签").click();
  await expect(row("体检.pdf")).toBeVisible();
  expect(server.asked("driveNodeMove")).toHaveLength(1);
});

test("what others do to a folder shows while Ann has it open", async ({ server, ann, bob }) => {
  const { page } = ann;
  // Bob acts directly on the server, without a screen of his own, so his changes happen exactly
  // between two of Ann's steps.
  const bobs = server.as(bob.phoneNumber);
  // Reads the server's own data at the moment of the call. The first node of that name wins, and
  // an unknown name gives an empty id instead of an error.
  const nodeCalled = (name: string) =>
    [...server.world.driveNodes.values()].find((node) => nameOf(node) === name)?.id ?? "";
  const add = (directoryName: string) =>
    bobs.driveNodeCreate({
      driveNodeBase: {
        driveParentNodeId: nodeCalled("2.8 需求"),
        driveNodeType: DriveNodeType.DRIVE_DIRECTORY,
        directory: { directoryName },
      },
    });
  await openApp(ann);
  const { home, folder, row, dialog, choose } = await openDrive(ann);
  await home.getByRole("button", { name: "共享空间" }).click();
  await row("2.8 需求").click();
  await expect(row("验收标准.csv")).toBeVisible();
  await bobs.driveNodeMoveToTrash({ driveNodeIdList: [nodeCalled("验收标准.csv")] });
  // At the same place it could pass for the second tap of two.
  await row("验收标准.csv").click({ position: { x: 100, y: 20 } });
  // The row was still there to be tapped after Bob had thrown the file away, so it is the opening
  // that finds out. By the time one is back in the folder the row has to be gone.
  await expect(page.getByText("文件不存在或无权访问")).toBeVisible();
  await page.goBack();
  await expect(row("验收标准.csv")).toHaveCount(0);

  // 评审 is made while Ann's page counts as hidden, and has to show once the page is visible again.
  await ann.setVisibility("hidden");
  await add("评审");
  await ann.setVisibility("visible");
  await expect(row("评审")).toBeVisible();
  await add("排期");
  // The second occasion to look again is a broken connection: 排期 is there before the sockets are
  // cut, and has to show without Ann doing anything.
  server.cutSockets(ann.phoneNumber);
  await expect(row("排期")).toBeVisible();

  // What she deletes herself doesn't wait for a long list to come anew.
  server.interfere("driveNodeSearch", { delayMs: 20_000, times: 1 });
  await choose("需求说明.pdf", "删除");
  await dialog.getByRole("button", { name: "确定" }).click();
  // The next search is held for 20 seconds and this waits only 10, so the row can't have gone
  // through a fresh list. The phone has to take it out by itself.
  await expect(row("需求说明.pdf")).toHaveCount(0, { timeout: 10_000 });

  const looks = () => server.asked("driveNodeQuickAccessGet").length;
  // Compared with the count so far instead of a fixed number, since the steps before have already
  // asked for the list.
  const looksBefore = looks();
  await folder.getByRole("navigation").getByRole("button", { name: "云盘" }).click();
  await expect.poll(looks).toBeGreaterThan(looksBefore);
  const quickFolder = home.getByRole("button", { name: "2.8 重构" });
  await expect(quickFolder).toBeVisible();
  // Thrown away after the list has come, so the button is still there to be tapped although the
  // folder behind it is gone. The tap has to explain that and then remove the button.
  const driveNodeIdList = [nodeCalled("2.8 重构")];
  await server.as(ann.phoneNumber).driveNodeMoveToTrash({ driveNodeIdList }); // on another phone
  await quickFolder.click();
  await reads(page, "目标文件夹无访问权限或已被删除");
  await expect(quickFolder).toBeHidden();
});

test("what Ann may not do is greyed out", async ({ server, ann }) => {
  const { page } = ann;
  await openApp(ann);
  const { home, row } = await openDrive(ann);
  await home.getByRole("button", { name: "共享空间" }).click();
  await row("2.8 测试报告").click();
  await row("回归结果.csv").getByRole("button", { name: "更多", exact: true }).click();
  const entries = page.getByRole("menuitem");
  const all = ["分享", "移动到", "下载", "重命名", "权限设置", "详细信息", "多选", "删除"];
  // A list of texts is compared entry by entry, so this also fixes the order and that the
  // forbidden entries are shown rather than left out.
  await expect(entries).toHaveText(all);
  // Keeps the menu entries that are enabled as well, which leaves three of the eight.
  const live = entries.and(page.locator(":enabled"));
  await expect(live).toHaveText(["下载", "详细信息", "多选"]);

  const me = server.world.member(ann.userId);
  // Changes the member in the server's own data, so it takes effect with what Ann's phone fetches
  // after the reload.
  Object.assign(me, { disallowDrive: true });
  const asked = server.asked("driveNodeQuickAccessGet").length;
  await page.reload();
  await openDrive(ann);
  await expect(home).toContainText("您没有使用云盘的权限");
  // Without the right to use the drive the phone doesn't even ask: the count is the one from
  // before the reload.
  expect(server.asked("driveNodeQuickAccessGet")).toHaveLength(asked);
});
