/*
 * These stories follow uploads and downloads through a poor network: cut off, unanswered, refused,
 * paused or held up. Most of them start an upload by emitting an action in the page, disturb
 * chosen server calls, and compare the row in the transfer list with what the folder holds on the
 * server. The disturbance has to be set before the upload starts, or the call may slip through.
 * The last story goes through the visible drive pages instead, and counts what is under way.
 */
import { setTimeout as delay } from "node:timers/promises";
import * as dto from "~/dto";
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { begin } from "./member";
import { openApp } from "./open_app";
import type { Phone } from "./phone";
import { reads, unreadToasts } from "./toasts";

const KB = 1024;
const { DRIVE_DIRECTORY } = dto.DriveNodeType;

/** Opens the page of all transfers. */
async function openTransfers(phone: Phone): Promise<void> {
  await begin(phone);
  // The page is reached by pushing its route, not by tapping through the drive.
  await phone.lab(async ({ base, screens }) => {
    await screens.show();
    base.nav.push("/home/drive/fileProgress");
  });
}

/**
 * Every folder made here bears the same name, so callers tell them apart by the returned id alone.
 */
async function newFolder({ server, phoneNumber }: Phone): Promise<string> {
  const { driveNode } = await server.as(phoneNumber).driveNodeCreate({
    driveNodeBase: { driveNodeType: DRIVE_DIRECTORY, directory: { directoryName: "照片" } },
  });
  return driveNode.driveNodeId;
}

/**
 * Asks the server, not the page, so it shows what really arrived. It reads each entry as a file
 * and at most 100 of them, which suits small folders without subfolders. A file stored twice would
 * show up as a repeated name.
 */
const namesIn = async ({ server, phoneNumber }: Phone, folderId: string) => {
  const content = { parentDriveNodeIdList: [folderId], limit: 100n };
  const { resultList } = await server.as(phoneNumber).driveNodeSearch(content);
  return resultList.map(({ node }) => node.driveNodeBase.file.file.filename);
};

/** Files of noise, by their names, go into a folder. */
const upload = (phone: Phone, folderId: string, names: readonly string[], size = 100) =>
  phone.lab(
    ({ actions, base, store }, { folderId, names, size }) => {
      // The files are built inside the page from names and a size handed over as an argument.
      // Random bytes give each file its own content.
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
  // At 16 KB a chunk, the 60 KB file takes four: three full ones and one of 12 KB. With 100 ms
  // added to each request, the cut below can fall in the middle of the upload.
  server.world.files.chunkSize = 16 * KB;
  server.files.interfere = () => ({ delayMs: 100 });
  await openTransfers(ann);
  await expect(ann.page.getByText("文件上传列表为空")).toBeVisible();
  const folder = await newFolder(ann);
  await upload(ann, folder, ["a.pdf"], 60 * KB);
  // Without this wait the server might be gone before the upload had begun, and nothing would have
  // to be resumed.
  await expect.poll(() => server.files.requests.length).toBeGreaterThan(0);
  await server.suspend();
  await delay(2000);
  // A dropped call still creates the file; only its answer is missing. Repeated calls must
  // therefore not add a second a.pdf.
  server.interfere("driveNodeCreate", { drop: true, times: 5 }); // the browser asks again by itself
  await server.resume();
  await expect(row(ann, "a.pdf")).toContainText("上传完成");
  // The dots let exactly one more character stand on each side of both numbers.
  await expect(ann.page.getByRole("heading", { name: /^上传列表 \(.1.\/.1.\)$/ })).toBeVisible();
  expect(await namesIn(ann, folder)).toEqual(["a.pdf"]);

  server.interfere("driveNodeCreate", { lose: true, times: 1 });
  await upload(ann, folder, ["b.pdf"]);
  await expect(row(ann, "b.pdf")).toContainText("上传完成");
  expect(await namesIn(ann, folder)).toEqual(["a.pdf", "b.pdf"]);
});

test("an upload whose answer got lost stands once, also when others have moved its file", async ({
  server,
  ann,
}) => {
  await openTransfers(ann);
  const [folder, elsewhere, me] = [
    await newFolder(ann),
    await newFolder(ann),
    server.as(ann.phoneNumber),
  ];
  // With no number of times given, this lasts until it is replaced by the empty setting further
  // down.
  server.interfere("driveNodeCreate", { drop: true });
  server.interfere("driveNodeSearch", { delayMs: 2000, times: 1 }); // they do so before the phone looks
  await upload(ann, folder, ["c.pdf"]);
  // The file stands in the folder although the phone has had no answer, and only then can it be
  // moved away.
  await expect.poll(() => namesIn(ann, folder)).toContain("c.pdf");
  const { resultList } = await me.driveNodeSearch({ search: "c.pdf" });
  const driveNodeIdList = resultList.map(({ node }) => node.driveNodeId);
  await me.driveNodeMove({ driveNodeIdList, driveParentNodeId: elsewhere });
  server.interfere("driveNodeCreate", {});
  await expect(row(ann, "c.pdf")).toContainText("上传完成");
  // Had the phone created the file anew after the move, c.pdf would be back in this folder. Empty
  // here and one name elsewhere means that it recognised its own upload.
  expect(await namesIn(ann, folder)).toEqual([]);
  expect(await namesIn(ann, elsewhere)).toEqual(["c.pdf"]);
});

test("a refused upload has failed, and can be tried again", async ({ server, ann }) => {
  await openTransfers(ann);
  const folder = await newFolder(ann);
  // One failure only, so that the retry below meets a working server.
  server.interfere("driveNodeCreate", { fail: 500, times: 1 });
  await upload(ann, folder, ["a.pdf"]);
  await expect(row(ann, "a.pdf")).toContainText("上传失败");
  await reads(ann.page, "操作失败"); // as the server puts it
  await row(ann, "a.pdf").getByRole("button", { name: "重试" }).click();
  await expect(row(ann, "a.pdf")).toContainText("100 B上传完成");
  expect(await namesIn(ann, folder)).toEqual(["a.pdf"]);
  // This clears the entry from the list, not the file from the drive: a.pdf is still in the folder
  // at the end of the test.
  await row(ann, "a.pdf").getByRole("button", { name: "移除" }).click();
  await expect(ann.page.getByText("文件上传列表为空")).toBeVisible();

  // It arrived, and the phone never heard of it.
  server.interfere("driveNodeCreate", { drop: true });
  // With the answer dropped and the search failing too, the phone cannot learn that b.pdf arrived,
  // so it has to report a failure.
  server.interfere("driveNodeSearch", { fail: 500 });
  await upload(ann, folder, ["b.pdf"]);
  await expect(row(ann, "b.pdf")).toContainText("上传失败");
  server.interfere("driveNodeCreate", {});
  server.interfere("driveNodeSearch", {});
  await row(ann, "b.pdf").getByRole("button", { name: "重试" }).click();
  await expect(row(ann, "b.pdf")).toContainText("上传完成");
  // The retry had to find the b.pdf of the first attempt, since a second copy would make three
  // names.
  expect(await namesIn(ann, folder)).toEqual(["a.pdf", "b.pdf"]);
});

test("that uploads have arrived is said only when all that ran together have", async ({
  server,
  ann,
}) => {
  await openTransfers(ann);
  const folder = await newFolder(ann);
  // Starts an upload and returns once the server has been asked to create its file, with that call
  // still waiting. Calling the returned function lets it finish. The count is taken before the
  // upload, so exactly one further call ends the wait.
  const uploadHeldUp = async (name: string) => {
    const { until, goOn } = heldUp();
    const before = server.asked("driveNodeCreate").length;
    server.interfere("driveNodeCreate", { until, times: 1 });
    await upload(ann, folder, [name]);
    await expect.poll(() => server.asked("driveNodeCreate").length).toBe(before + 1);
    return goOn;
  };
  const first = await uploadHeldUp("a.pdf");
  // The held call of a.pdf has used up the earlier setting, so this failure hits b.pdf while a.pdf
  // is still under way.
  server.interfere("driveNodeCreate", { fail: 500, times: 1 });
  await upload(ann, folder, ["b.pdf"]);
  await expect(row(ann, "b.pdf")).toContainText("上传失败");
  first();
  await expect(row(ann, "a.pdf")).toContainText("上传完成");
  const next = await uploadHeldUp("c.pdf");
  // a.pdf has arrived, but b.pdf, which ran beside it, failed, so no success may have been told.
  // c.pdf is still held and cannot have caused a toast either.
  expect(unreadToasts(ann.page)).toEqual(["操作失败"]);
  next();
  // c.pdf ran alone and arrived, so this time the success is told.
  await reads(ann.page, "上传成功");
});

test("a picture that was paused just as it arrived goes on with its copy", async ({
  server,
  ann,
}) => {
  // Holds the keys of the chunks under 500 KB, which this test takes to belong to the smaller copy
  // of the picture.
  const copies = new Set<string>();
  const { files } = server.world;
  // Bound to its object, because the replacement below calls it as a plain function.
  const expectChunk = files.expectChunk.bind(files);
  files.expectChunk = (uploadId, chunk) => {
    const address = expectChunk(uploadId, chunk);
    if (chunk.size < 500 * KB) copies.add(address.key);
    return address;
  };
  const { until, goOn } = heldUp();
  // Only requests whose last path segment is one of those keys wait; the picture itself goes
  // through at once.
  server.files.interfere = ({ path }) =>
    copies.has(path.split("/").at(-1) ?? "") ? { until } : undefined;
  // The server confirms at once but the phone hears of it 2 seconds later. The tap that pauses
  // falls into this gap.
  server.interfere("fileUploadConfirm", { answerDelayMs: 2000, times: 1 });

  await openTransfers(ann);
  const folder = await newFolder(ann);
  await ann.lab(async ({ actions, store, transfer }, driveParentNodeId) => {
    const files = [await transfer.paintNoise(1300, 300)];
    store.emit(new actions.DriveUploadStartAction({ files, driveParentNodeId }));
  }, folder);
  await expect.poll(() => server.asked("fileUploadConfirm")).toHaveLength(1);
  await row(ann, "noise.png").click();
  await expect(row(ann, "noise.png")).toContainText("已暂停");
  goOn();
  // No second tap follows: the row must leave its paused state by itself once the copy may pass.
  await expect(row(ann, "noise.png")).toContainText("上传完成");
});

test("a copy of a picture arrives under its own name", async ({ ann }) => {
  await openTransfers(ann);
  const folder = await newFolder(ann);
  await ann.lab(async ({ actions, store, transfer }, driveParentNodeId) => {
    const photo = await transfer.paint(40, 30);
    // Same bytes and type under another name, so an upload recognised by content alone would lose
    // one of the two names.
    const files = [photo, new File([photo], "receipt.png", { type: photo.type })];
    store.emit(new actions.DriveUploadStartAction({ files, driveParentNodeId }));
  }, folder);
  await expect(ann.page.getByRole("listitem").filter({ hasText: "上传完成" })).toHaveCount(2);
  expect(await namesIn(ann, folder)).toEqual(["photo.png", "receipt.png"]);
});

test("the drive tells how much is on its way, and shows what has arrived", async ({
  server,
  ann,
}) => {
  const { page } = ann;
  await openApp(ann);
  await page.getByRole("navigation").getByRole("button", { name: "云盘" }).click();
  await page.getByRole("button", { name: "个人空间" }).click();
  const folder = page.locator("[data-page='/home/drive/normal']");
  const transfers = folder.getByRole("button", { name: "文件传输列表" });
  const chooseFrom = async (name: string, entry: string) => {
    await row(ann, name).getByRole("button", { name: "更多", exact: true }).click();
    await page.getByRole("menuitem", { name: entry }).click();
  };
  const uploadContract = async () => {
    await folder.getByRole("button", { name: "添加" }).click();
    const contract = { name: "合同.pdf", mimeType: "application/pdf", buffer: Buffer.alloc(1000) };
    await chooseFiles(page.getByRole("menuitem", { name: "上传文件" }), contract);
  };

  // Pictures of people come as ever.
  const { resultList } = await server
    .as(ann.phoneNumber)
    .driveNodeSearch({ listType: dto.DriveListType.PERSONAL_ROOT, limit: 100n });
  // Entries without a uri add nothing, as flatMap flattens their empty array away.
  const uris = resultList.flatMap(({ node }) => node.driveNodeBase.file.file.uri || []);
  // Uploads, and downloads of the files listed above, stall for a minute and so stay under way
  // while they are counted. Other requests pass undisturbed.
  server.files.interfere = ({ method, path }) =>
    method === "PUT" || uris.some((uri) => path.includes(uri)) ? { delayMs: 60_000 } : undefined;
  await uploadContract();
  await chooseFrom("体检报告.pdf", "下载");
  await chooseFrom("API v3 documentation.pdf", "下载");
  // One upload and two downloads make 3. Cancelling the upload and pausing one download leaves 1,
  // as checked below, so paused transfers do not count.
  await expect(transfers.locator("..")).toHaveText("3");

  await transfers.click();
  await row(ann, "合同.pdf").click();
  await expect(row(ann, "合同.pdf")).toContainText("已暂停");
  await row(ann, "合同.pdf").getByRole("button", { name: "取消", exact: true }).click();
  await page.getByRole("dialog").getByRole("button", { name: "确定" }).click();
  await expect(page.getByText("文件上传列表为空")).toBeVisible();
  await row(ann, "体检报告.pdf").click();
  await expect(row(ann, "体检报告.pdf")).toContainText("已暂停");
  await page.getByRole("button", { name: "返回" }).last().click();
  await expect(transfers.locator("..")).toHaveText("1");

  // Requests made from now on are no longer delayed, so the paused download can finish.
  server.files.interfere = () => undefined;
  const handedOver = page.waitForEvent("download");
  await chooseFrom("体检报告.pdf", "下载"); // goes on
  expect((await handedOver).suggestedFilename()).toBe("体检报告.pdf");
  await expect(row(ann, "体检报告.pdf")).toContainText("已下载");
  const handedOverAgain = page.waitForEvent("download");
  await chooseFrom("体检报告.pdf", "打开文件");
  // Opening the file that is already downloaded hands it over a second time.
  await handedOverAgain;

  await row(ann, "照片").click();
  // By then a browser would open no choice of files any more.
  server.interfere("driveNodeAccessGet", { delayMs: 6000, times: 1 });
  await uploadContract();
  // The contract must appear in the open folder without the page being loaded again.
  await expect(folder.getByRole("listitem").filter({ hasText: "合同.pdf" })).toBeVisible();
});
