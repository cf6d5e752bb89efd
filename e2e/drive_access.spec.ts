/*
 * Takes files and folders through moving, sharing and the page of details in a browser, with an
 * eye on who gets access. openOwnSpace brings a phone to its own space and returns locators for
 * the pages that can open over it, from which each test picks what it needs. Grants that the
 * screen isn't meant to bring about are set directly on the server under someone's number. The
 * first two tests also count requests, since a double tap or a second try could do something twice
 * without the screen showing it.
 */
import { DriveAccess, DriveAccessSubjectType, DriveNodeType } from "~/dto";
import type { LocalServer } from "../server";
import { nameOf } from "../server/world/drive";
import { expect, test } from "./fixtures";
import { openApp } from "./open_app";
import { people } from "./person";
import type { Phone } from "./phone";
import { scrollTo } from "./scroll_to";
import { reads } from "./toasts";

const { DRIVE_ACCESS_READ, DRIVE_ACCESS_MANAGE } = DriveAccess;
const { DEPARTMENT } = DriveAccessSubjectType;

/** The drive's own space, and the pages that open over it. */
async function openOwnSpace(phone: Phone) {
  const { page } = phone;
  await openApp(phone);
  const home = page.locator("[data-page='/home']:not([data-moving])");
  await home.getByRole("navigation").getByRole("button", { name: "云盘" }).click();
  await home.getByRole("button", { name: "个人空间" }).click();
  // Several of these pages can lie over one another with buttons of the same name, such as 确定, so
  // each search has to start from its own page.
  const pageNamed = (name: string) => page.locator(`[data-page='${name}']:not([data-moving])`);
  const folder = pageNamed("/home/drive/normal");
  const row = (name: string) => folder.getByRole("listitem").filter({ hasText: name });
  return {
    folder,
    row,
    detail: pageNamed("/home/drive/fileDetail"),
    access: pageNamed("/home/drive/accessUpdate"),
    pathSelect: pageNamed("/home/drive/pathSelect"),
    confirm: pageNamed("/home/drive/accessChangeConfirm"),
    selector: pageNamed("/common/chat_selector"),
    dialog: page.getByRole("dialog"),
    async choose(name: string, entry: string) {
      await row(name).getByRole("button", { name: "更多", exact: true }).click();
      await page.getByRole("menuitem", { name: entry }).click();
    },
  };
}

const nodeCalled = ({ world }: LocalServer, name: string) =>
  [...world.driveNodes.values()].find((node) => nameOf(node) === name);

test("Ann sees who gets access before two files move", async ({ server, ann }) => {
  const target = nodeCalled(server, "新版界面截图");
  const report = nodeCalled(server, "API v3 documentation.pdf");
  // Ann has never met Tang Lei. The first file is open to the same people as the folder by itself.
  const stranger = [...server.world.members.values()].find(({ base }) => base.userName === "唐磊");
  const anns = server.as(ann.phoneNumber);
  // Adds the stranger as a reader to what the folder already grants. The same list goes to the
  // folder and to the first file, so moving that file changes nobody's access, whereas the second
  // file gets it all anew.
  const accessList = [...(target?.grants ?? []), { id: stranger?.id, access: DRIVE_ACCESS_READ }];
  for (const node of [target, report]) {
    await anns.driveNodeAccessUpdate({ driveNodeId: node?.id, accessList });
  }
  // A group of which she is no member gets access too, and she reads its name.
  await anns.groupLeave({ chatId: target?.grants[0]?.id });

  const { page } = ann;
  const { folder, row, pathSelect, confirm, choose } = await openOwnSpace(ann);
  const sure = (where: typeof pathSelect) => where.getByRole("button", { name: "确定" });
  await choose("API v3", "多选");
  await row("体检报告").getByRole("checkbox").click();
  // More than come at once stand before the folder where they go.
  for (let number = 1; number <= 40; number++) {
    const driveNodeBase = {
      driveNodeType: DriveNodeType.DRIVE_DIRECTORY,
      directory: { directoryName: `合同 ${number}` },
    };
    await anns.driveNodeCreate({ driveNodeBase });
  }
  await folder.getByRole("button", { name: "移动到", exact: true }).click();
  // At the top level the button is missing altogether, while within 共享空间 it is there but disabled.
  await expect(sure(pathSelect)).toHaveCount(0);
  await pathSelect.getByRole("button", { name: "共享空间" }).click();
  await expect(sure(pathSelect)).toBeDisabled();
  await page.goBack();
  await pathSelect.getByRole("button", { name: "个人空间" }).click();
  const goal = pathSelect.getByRole("button", { name: "新版界面截图" });
  // The forty folders made above stand before the goal, so it isn't loaded until one scrolls down.
  await scrollTo(goal, "down");
  await goal.dblclick({ delay: 60 }); // the second tap isn't meant for what lies in there
  // The page that opens next has a button of the same name. The second tap must not agree there,
  // or the files would move before Ann has read anything.
  await sure(pathSelect).dblclick();

  await confirm.getByRole("button", { name: "API v3 documentation.pdf" }).click();
  // The file already has the very grants of the folder, so its list of changes is empty.
  await expect(confirm.getByText("变更权限为空").first()).toBeInViewport();
  await confirm.getByRole("button", { name: "体检报告.pdf" }).click();
  const opened = confirm.getByRole("listitem").filter({ hasText: "体检报告.pdf" });
  // The text of the opened entry runs together without spaces. First come the changes, a group
  // that may edit and a person who may read, then the result after the move, which is the same two
  // with the owner in front. The closing $ makes sure that nobody else follows.
  await expect(opened).toContainText(
    /变更的权限官网改版 × 远山设计.*可编辑唐磊.*可阅读移动后的权限张三所有者.*可管理官网改版 × 远山设计.*可编辑唐磊.*可阅读$/,
  );
  // Going back from the confirmation returns to the chosen folder with nothing sent, so the move
  // can be started again from there.
  await page.goBack();
  await expect(pathSelect).toBeVisible();
  expect(server.asked("driveNodeMove")).toEqual([]);

  await sure(pathSelect).click();
  await sure(confirm).dblclick();
  await reads(page, "移动成功");
  await expect(folder).toBeVisible();
  await expect(row("体检报告")).toHaveCount(0);
  await expect(folder.getByRole("checkbox")).toHaveCount(0);
  // The two quick taps on the confirmation make one move, which takes both files.
  expect(server.asked("driveNodeMove")).toHaveLength(1);
});

test("Ann shares a folder, and decides who may do what with it", async ({ server, ann }) => {
  const { page } = ann;
  const { row, detail, access, selector, dialog, choose } = await openOwnSpace(ann);
  await choose("照片", "分享");
  await selector.getByRole("button", { name: "多选" }).click();
  // Each search replaces the list of results, and those ticked before have to stay chosen. The
  // pattern is bound to the start of the label, which may go on after the name.
  for (const name of ["李四", "产品部", "新版本小分队"]) {
    await selector.getByPlaceholder(/搜索/).fill(name);
    await selector.getByRole("checkbox", { name: new RegExp(`^${name}`) }).click();
  }
  await selector.getByRole("button", { name: "确定" }).click();
  await dialog.getByRole("switch", { name: "发送消息通知" }).click();
  // The first try fails before anybody is told: the two messages counted below are all there are
  // for both tries.
  server.interfere("driveNodeAccessUpdate", { fail: 500, times: 1 });
  await dialog.getByRole("button", { name: "确定" }).click();
  await reads(page, "操作失败");
  // They are still chosen, and will still be told.
  await selector.getByRole("button", { name: "确定" }).click();
  // Only one message fails. The sharing still counts as done, and the lost message is reported on
  // its own.
  server.interfere("msgSend", { fail: 500, times: 1 });
  await dialog.getByRole("button", { name: "确定" }).dblclick();
  await reads(page, "分享成功");
  await reads(page, "已分享，但消息发送失败");
  await expect.poll(() => server.asked("msgSend").length).toBe(2);
  expect(server.asked("msgSend").map(({ msgType }) => msgType)).toEqual([113, 113]);
  // Both tries name all three, so the failure lost none of those chosen.
  const updates = server.asked("driveNodeAccessUpdate").map(({ accessList }) => accessList.length);
  expect(updates).toEqual([3, 3]);

  await choose("照片", "详细信息");
  await detail.getByRole("button", { name: "共享列表" }).click();
  // The owner's entry offers no choice of rights, just the hint that ownership has to be handed
  // over.
  await access.getByRole("button", { name: "张三" }).click();
  await reads(page, "无法更改权限，请选择成员转移所有权");
  await server.suspend();
  await access.getByRole("button", { name: "李四" }).click();
  await dialog.getByRole("button", { name: "可管理" }).click();
  await reads(page, "权限修改失败");
  await server.resume();
  await access.getByRole("button", { name: "新版本小分队" }).click();
  // A group can't be made the owner, so the menu has no such entry. For 李四, a person, it is there
  // below.
  await expect(dialog.getByRole("button")).toHaveText([
    "可管理",
    "可编辑",
    "可阅读",
    "移除",
    "取消",
  ]);
  await dialog.getByRole("button", { name: "移除" }).click();
  await dialog.getByRole("button", { name: "确定" }).click();
  await expect(access.getByRole("button", { name: "新版本小分队" })).toHaveCount(0);
  await access.getByRole("button", { name: "李四" }).click();
  await dialog.getByRole("button", { name: "转移所有权" }).click();
  await expect(dialog).toContainText("是否将所有权转移给 李四 ?");
  await dialog.getByRole("button", { name: "确定" }).click();
  await expect(access.getByRole("button", { name: "李四 所有者" })).toBeVisible();
  // He makes managers of a whole department, which Ann's phone doesn't know yet.
  const photos = nodeCalled(server, "照片");
  const department = photos?.grants.find(({ type }) => type === DEPARTMENT);
  const accessList = [{ id: department?.id, type: DEPARTMENT, access: DRIVE_ACCESS_MANAGE }];
  // Sent only after the handover, when the folder is Bob's. Ann's list still says 可阅读 for the
  // department, and that outdated entry is the one she taps next.
  await server
    .as(people.bob.phoneNumber)
    .driveNodeAccessUpdate({ driveNodeId: photos?.id, accessList });
  await access.getByRole("button", { name: /^产品部.*可阅读/ }).click();
  await dialog.getByRole("button", { name: "可编辑" }).click();
  await reads(page, "无更改权限");
  // The refusal also puts the list right: the entry now shows what Bob has given.
  await expect(access.getByRole("button", { name: /^产品部.*可管理/ })).toBeVisible();

  await page.goBack();
  await expect(detail.getByRole("button", { name: "所有者 李四" })).toBeVisible();
  await page.goBack();
  // Handed over to someone else, the folder no longer belongs in Ann's own space.
  await expect(row("照片")).toHaveCount(0);
});

test("Ann looks up where a file lies, and throws away the folder that is open", async ({ ann }) => {
  const { page } = ann;
  const { folder, row, detail, dialog } = await openOwnSpace(ann);
  const path = folder.getByRole("navigation");
  for (const name of ["工作资料", "技术分享", "参考资料"]) await row(name).click();
  // It lies where the last folder did, and sooner this would be the second tap of two.
  await row("本地数据库选型.csv").click({ delay: 300 });
  // The path shown with this entry is a button too and leads to the folder, so the tap is aimed
  // near the upper left corner.
  await detail.getByRole("button", { name: /^所在目录/ }).click({ position: { x: 40, y: 20 } });
  // The field gives the path in full, while the button used below shortens its middle to dots.
  await expect(page.getByRole("textbox", { name: "所在目录" })).toHaveValue(
    "/云盘/个人空间/工作资料/技术分享/参考资料/",
  );
  await page.goBack();
  await detail.getByRole("button", { name: "个人空间/.../技术分享/参考资料", exact: true }).click();

  await folder.getByRole("button", { name: "添加" }).click();
  await page.getByRole("menuitem", { name: "详细信息" }).click();
  await detail.getByRole("button", { name: /^文件夹名称/ }).click();
  await page.getByRole("textbox").fill("旧资料");
  // Accepts either label, whichever the page for the new name uses.
  await page
    .getByRole("button", { name: "保存" })
    .or(page.getByRole("button", { name: "确定" }))
    .click();
  await detail.getByRole("button", { name: "文件夹名称 旧资料" }).waitFor();
  await page.goBack();
  // The folder is still open beneath the details, and its path has to take on the new name without
  // being opened again.
  await expect(path).toHaveText("云盘>... >工作资料>技术分享>旧资料");
  await folder.getByRole("button", { name: "添加" }).click();
  await page.getByRole("menuitem", { name: "详细信息" }).click();
  await detail.getByRole("button", { name: "更多" }).click();
  await page.getByRole("menuitem", { name: "删除" }).click();
  await dialog.getByRole("button", { name: "确定" }).click();
  // The open folder no longer exists, so one lands in the folder above it rather than on an empty
  // page.
  await expect(path).toHaveText("云盘>个人空间>工作资料>技术分享");
  await expect(row("旧资料")).toHaveCount(0);
  await expect(row("参考资料")).toHaveCount(0);
});
