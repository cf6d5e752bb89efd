import { DriveAccess, DriveNodeType } from "~/dto";
import type { LocalServer } from "../server";
import { nameOf } from "../server/world/drive";
import { expect, test } from "./fixtures";
import { openApp } from "./open_app";
import type { Phone } from "./phone";
import { scrollTo } from "./scroll_to";

const { DRIVE_ACCESS_READ } = DriveAccess;

/** The drive's own space, and the pages that open over it. */
async function openOwnSpace(phone: Phone) {
  const { page } = phone;
  await openApp(phone);
  const home = page.locator("[data-page='/home']:not([data-moving])");
  await home.getByRole("navigation").getByRole("button", { name: "云盘" }).click();
  await home.getByRole("button", { name: "个人空间" }).click();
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
    toast: page.getByRole("alert"),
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
  const accessList = [...(target?.grants ?? []), { id: stranger?.id, access: DRIVE_ACCESS_READ }];
  for (const node of [target, report]) {
    await anns.driveNodeAccessUpdate({ driveNodeId: node?.id, accessList });
  }

  const { page } = ann;
  const { folder, row, pathSelect, confirm, toast, choose } = await openOwnSpace(ann);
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
  await expect(sure(pathSelect)).toHaveCount(0);
  await pathSelect.getByRole("button", { name: "共享空间" }).click();
  await expect(sure(pathSelect)).toBeDisabled();
  await page.goBack();
  await pathSelect.getByRole("button", { name: "个人空间" }).click();
  const goal = pathSelect.getByRole("button", { name: "新版界面截图" });
  await scrollTo(page, goal, 600);
  await goal.dblclick({ delay: 60 }); // the second tap isn't meant for what lies in there
  await sure(pathSelect).dblclick();

  await confirm.getByRole("button", { name: "API v3 documentation.pdf" }).click();
  await expect(confirm.getByText("变更权限为空").first()).toBeInViewport();
  await confirm.getByRole("button", { name: "体检报告.pdf" }).click();
  const opened = confirm.getByRole("listitem").filter({ hasText: "体检报告.pdf" });
  await expect(opened).toContainText(
    /变更的权限官网改版 × 远山设计.*可编辑唐磊.*可阅读移动后的权限张三所有者.*可管理官网改版 × 远山设计.*可编辑唐磊.*可阅读$/,
  );
  await page.goBack();
  await expect(pathSelect).toBeVisible();
  expect(server.asked("driveNodeMove")).toEqual([]);

  await sure(pathSelect).click();
  await sure(confirm).dblclick();
  await expect(toast).toHaveText("移动成功");
  await expect(folder).toBeVisible();
  await expect(row("体检报告")).toHaveCount(0);
  await expect(folder.getByRole("checkbox")).toHaveCount(0);
  expect(server.asked("driveNodeMove")).toHaveLength(1);
});
