/*
 * Two stories tie the drive to chats: a drive file shared into a group as a card, and a chat file
 * saved into a drive. Each sets up its group and messages through server clients, then works one
 * person's page and checks pages, toasts and the server's own data. In the first, the access entry
 * for Bob is changed between taps on the same card, so the order of the steps decides which answer
 * he gets.
 */
import { DriveAccess, DriveAccessSubjectType } from "~/dto";
import { msgWith } from "../server/testing/messages";
import { nameOf } from "../server/world/drive";
import { expect, test } from "./fixtures";
import { pageAtRest, tap } from "./on_screen";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

const { DRIVE_ACCESS_READ, DRIVE_ACCESS_NONE } = DriveAccess;

test("what Ann shares from her drive opens in the chat, as long as it is shared", async ({
  server,
  ann,
  bob,
}) => {
  const anns = server.as(ann.phoneNumber);
  const { chatId } = await anns.groupCreate({ groupName: "体检", userIdList: [bob.userId] });
  const report = [...server.world.driveNodes.values()].find((node) => /^体检/.test(nameOf(node)));
  const { id: driveNodeId = "" } = report ?? {};
  const letBob = (access: DriveAccess) => {
    const entry = { type: DriveAccessSubjectType.USER, id: bob.userId, access };
    return anns.driveNodeAccessUpdate({ driveNodeId, accessList: [entry] });
  };
  await letBob(DRIVE_ACCESS_READ);
  const send = (driveNodeId: string, name: string) =>
    anns.msgSend({ chatId, ...msgWith({ case: "driveCard", value: { driveNodeId, name } }) });
  await send(driveNodeId, "体检报告.pdf");
  const nodes = [...server.world.driveNodes.values()];
  const inFolder = nodes.find((node) => nameOf(node) === "弱网场景.csv")?.id ?? "";
  // Unlike the first card, this one is sent without an access entry for Bob being set here.
  await send(inFolder, "弱网场景.csv");

  const { page } = bob;
  await openChat(bob, "体检");
  const cardOf = (name: string) =>
    pageAtRest(page, "/chat").getByRole("button", { name: new RegExp(`${name}.*云盘分享`) });
  await cardOf("弱网场景.csv").click();
  await tap(page, "打开文件所在目录");
  const neighbours = pageAtRest(page, "/home/drive/normal").getByRole("listitem");
  await expect(neighbours).toHaveText([/回归结果.csv/, /弱网场景.csv/]);
  // Two steps forward, the card and then its folder, take two steps back to the chat.
  await page.goBack();
  await page.goBack();

  const card = cardOf("体检报告.pdf");
  // A double tap must open the file once: with a second page on the stack, the two steps back
  // further down would not end in the chat.
  await card.dblclick();
  await tap(page, "打开文件所在目录");
  const folder = pageAtRest(page, "/home/drive/normal");
  await expect(folder.getByRole("navigation")).toContainText("共享空间");
  const row = folder.getByRole("listitem").filter({ hasText: "体检报告.pdf" });
  await row.getByRole("button", { name: "更多", exact: true }).click();
  // The wait starts before the tap, since a download that begins earlier would be missed.
  const download = page.waitForEvent("download");
  await page.getByRole("menuitem", { name: "下载" }).click();
  expect((await download).suggestedFilename()).toBe("体检报告.pdf");
  await page.goBack();
  await page.goBack();

  await server.suspend();
  await card.click();
  await reads(page, "操作失败"); // nobody knows whether it is there
  await server.resume();
  await letBob(DRIVE_ACCESS_NONE);
  await card.click();
  await reads(page, "文件不存在或分享已关闭");

  // This changes the member in the server's world directly, so the phone has to find out by
  // itself.
  Object.assign(server.world.member(bob.userId), { disallowDrive: true });
  await card.click();
  await reads(page, "您没有使用云盘的权限");
  // The first tap after the change may still ask the server. The count is taken after its toast,
  // so only the second tap is bound to ask nothing.
  const asked = server.asked("driveNodeAccessGet").length;
  await card.click();
  await reads(page, "您没有使用云盘的权限");
  expect(server.asked("driveNodeAccessGet")).toHaveLength(asked);
});

test("Ann keeps a file of a chat in her drive, where she alone finds it", async ({
  server,
  ann,
  bob,
}) => {
  const anns = server.as(ann.phoneNumber);
  const bobs = server.as(bob.phoneNumber);
  const { chatId } = await bobs.groupCreate({ groupName: "午饭", userIdList: [ann.userId] });
  const file = server.world.files.add("菜单.csv", "text/csv", Buffer.from("面,12"));
  await bobs.msgSend({ chatId, ...msgWith({ case: "file", value: { file } }) });

  const { page } = ann;
  await openChat(ann, "午饭");
  await pageAtRest(page, "/chat")
    .getByRole("button", { name: /^菜单.csv/ })
    .click();
  await tap(page, "保存到“我的云盘”");
  const pathSelect = pageAtRest(page, "/home/drive/pathSelect");
  await pathSelect.getByRole("button", { name: "个人空间" }).click();
  await pathSelect.getByRole("button", { name: "工作资料" }).click();
  const confirm = pathSelect.getByRole("button", { name: "确定" });
  // Only the first attempt fails, and the same button must then still work without choosing the
  // folder again.
  server.interfere("driveNodeCreate", { fail: 500, times: 1 });
  await confirm.click();
  await reads(page, "操作失败");
  // The double tap must not save two copies, which the single search result below proves.
  await confirm.dblclick();
  await reads(page, "已保存到“我的云盘”");
  await expect(pageAtRest(page, "/chat")).toBeVisible();

  const found = await anns.driveNodeSearch({ search: "菜单" });
  expect(found.resultList).toHaveLength(1);
  // Bob sent the file, yet his own search must not find the copy in Ann's personal space.
  expect((await bobs.driveNodeSearch({ search: "菜单" })).resultList).toEqual([]);
});
