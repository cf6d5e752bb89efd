import { setTimeout as delay } from "node:timers/promises";
import * as dto from "~/dto";
import { setClock } from "./clock";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import type { Phone } from "./phone";

const KB = 1024;
const { DRIVE_DIRECTORY } = dto.DriveNodeType;

/** Opens the page of all transfers. */
async function openTransfers(phone: Phone): Promise<void> {
  await begin(phone);
  await phone.lab(async ({ base, screens }) => {
    await screens.show();
    base.nav.push("/home/drive/fileProgress");
  });
}

async function newFolder({ server, phoneNumber }: Phone): Promise<string> {
  const { driveNode } = await server.as(phoneNumber).driveNodeCreate({
    driveNodeBase: { driveNodeType: DRIVE_DIRECTORY, directory: { directoryName: "照片" } },
  });
  return driveNode.driveNodeId;
}

const namesIn = async ({ server, phoneNumber }: Phone, folderId: string) => {
  const content = { parentDriveNodeIdList: [folderId], limit: 100n };
  const { resultList } = await server.as(phoneNumber).driveNodeSearch(content);
  return resultList.map(({ node }) => node.driveNodeBase.file.file.filename);
};

/** Files of noise, by their names, go into a folder. */
const upload = (phone: Phone, folderId: string, names: readonly string[], size = 100) =>
  phone.lab(
    ({ actions, base, store }, { folderId, names, size }) => {
      const files = names.map((name) => new File([base.randomBytes(size)], name));
      store.emit(new actions.DriveUploadStartAction({ files, driveParentNodeId: folderId }));
    },
    { folderId, names, size },
  );

const row = ({ page }: Phone, name: string) => page.getByRole("listitem").filter({ hasText: name });

test("an upload goes on after the network was away, and its file stands in the folder once", async ({
  server,
  ann,
}) => {
  await setClock(ann, { speed: 10 });
  server.world.files.chunkSize = 16 * KB;
  server.files.interfere = () => ({ delayMs: 100 });
  await openTransfers(ann);
  await expect(ann.page.getByText("文件上传列表为空")).toBeVisible();
  const folder = await newFolder(ann);
  await upload(ann, folder, ["a.pdf"], 60 * KB);
  await expect.poll(() => server.files.requests.length).toBeGreaterThan(0);
  await server.suspend();
  await delay(2000);
  server.interfere("driveNodeCreate", { answerDelayMs: 5000, times: 1 }); // too late for the phone
  await server.resume();
  await expect(row(ann, "a.pdf")).toContainText("上传完成");
  await expect(ann.page.getByRole("heading", { name: /^上传列表 \(.1.\/.1.\)$/ })).toBeVisible();
  expect(await namesIn(ann, folder)).toEqual(["a.pdf"]);
  expect(server.asked("driveNodeCreate")).toHaveLength(1);

  server.interfere("driveNodeCreate", { lose: true, times: 1 });
  await upload(ann, folder, ["b.pdf"]);
  await expect(row(ann, "b.pdf")).toContainText("上传完成");
  expect(await namesIn(ann, folder)).toEqual(["a.pdf", "b.pdf"]);
});

test("a refused upload has failed, and can be tried again", async ({ server, ann }) => {
  await openTransfers(ann);
  const folder = await newFolder(ann);
  server.interfere("driveNodeCreate", { fail: 500, times: 1 });
  await upload(ann, folder, ["a.pdf"]);
  await expect(row(ann, "a.pdf")).toContainText("上传失败");
  await row(ann, "a.pdf").getByRole("button", { name: "重试" }).click();
  await expect(row(ann, "a.pdf")).toContainText("上传完成");
  expect(await namesIn(ann, folder)).toEqual(["a.pdf"]);
  await row(ann, "a.pdf").getByRole("button", { name: "移除" }).click();
  await expect(ann.page.getByText("文件上传列表为空")).toBeVisible();
});
