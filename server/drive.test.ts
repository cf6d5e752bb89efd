/*
 * Checks the drive operations by letting three members act on one local server that all tests
 * share. Each test starts with a new folder of Ann's and a file in it, but what earlier tests made
 * or shared stays in the world. Expectations about whole lists therefore filter for the nodes at
 * hand or ask only that these are contained. The tests go through sharing, moving, the trash,
 * quick access, listing and searching, and end with a member who may not use the drive.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import * as dto from "~/dto";
import type { ActingMember } from "./acting_member";
import { type LocalServer, startServer } from "./index";
import type { OperationName } from "./operation";
import { operations } from "./operations";
import { msgWith } from "./testing/messages";

/**
 * The table of rights below counts on NONE being falsy, as it skips the sharing for it.
 */
const {
  DRIVE_ACCESS_NONE: NONE,
  DRIVE_ACCESS_READ: READ,
  DRIVE_ACCESS_WRITE: WRITE,
  DRIVE_ACCESS_MANAGE: MANAGE,
  DRIVE_ACCESS_OWNER: OWNER,
} = dto.DriveAccess;
const { USER, DEPARTMENT, CHAT, ORG } = dto.DriveAccessSubjectType;
const { PERSONAL_ROOT, SHARE, TRASH } = dto.DriveListType;
const { DRIVE_DIRECTORY, DRIVE_FILE } = dto.DriveNodeType;

let server: LocalServer;
let ann: ActingMember;
let bob: ActingMember;
let cat: ActingMember;
/** Of Ann, and of nobody else at first. The file lies in the folder. */
let folder: string;
let file: string;

beforeAll(async () => {
  server = await startServer({ log: () => {} });
  let moment = Date.now();
  // Each reading of the clock is one millisecond later than the last, so no two nodes get the same
  // time and orders by creation are certain.
  server.world.now = () => moment++;
  ann = server.as("13800138001");
  bob = server.as("13800138002");
  cat = server.as("13800138003");
});
afterAll(() => server.stop());
// New nodes for each test let one test rename, trash or give away its folder without harm to the
// next. The names repeat, the ids don't.
beforeEach(async () => {
  folder = await newFolder(ann, "计划");
  file = await newFile(ann, "预算.csv", folder);
});

/**
 * An empty parent id stands for the top of the member's own space.
 */
async function newFolder(who: ActingMember, directoryName: string, driveParentNodeId = "") {
  const base = { driveParentNodeId, driveNodeType: DRIVE_DIRECTORY, directory: { directoryName } };
  return (await who.driveNodeCreate({ driveNodeBase: base })).driveNode.driveNodeId;
}

/**
 * Puts the bytes straight into the world's files, without an upload; the node then goes by the
 * name of the stored file. The size matters where a listing is sorted by it.
 */
async function newFile(who: ActingMember, name: string, driveParentNodeId = "", size = 1) {
  const stored = server.world.files.add(name, "text/csv", Buffer.alloc(size));
  const base = { driveParentNodeId, driveNodeType: DRIVE_FILE, file: { file: stored } };
  return (await who.driveNodeCreate({ driveNodeBase: base })).driveNode.driveNodeId;
}

/**
 * Ann is the one who acts here, even after she has given the folder away. The defaults are read at
 * each call, so they mean the folder of the current test. Entries of other members stay as they
 * are.
 */
const give = (access: dto.DriveAccess, id = bob.userId, type = USER, driveNodeId = folder) =>
  ann.driveNodeAccessUpdate({ driveNodeId, accessList: [{ id, type, access }] });

type Search = Parameters<ActingMember["driveNodeSearch"]>[0];

async function idsOf(who: ActingMember, request: Search): Promise<string[]> {
  // The limit is high because nodes of earlier tests pile up; a request with its own limit
  // overrides it.
  const { resultList } = await who.driveNodeSearch({ limit: 1000n, ...request });
  return resultList.map(({ node }) => node.driveNodeId);
}

async function namesOf(who: ActingMember, request: Search): Promise<string> {
  const { resultList } = await who.driveNodeSearch(request);
  return resultList.map(({ highlightText }) => highlightText.text).join(" ");
}

/** A department, by its name. */
function department(name: string): string {
  const departments = [...server.world.departments.values()];
  return departments.find(({ base }) => base.departmentName === name)?.id ?? "";
}

/**
 * Ann belongs to the group whoever creates it, so she shares with a group of her own in both
 * cases.
 */
const groupOf = async (who: ActingMember) =>
  (await who.groupCreate({ groupName: "预算", userIdList: [ann.userId] })).chatId;

/**
 * The ids come from functions because the table is built while the file loads, before the server
 * has started and the members are set.
 */
type Subject = [string, boolean, dto.DriveAccessSubjectType, () => string | Promise<string>];
test.each<Subject>([
  ["himself", true, USER, () => bob.userId],
  ["someone else", false, USER, () => cat.userId],
  ["his department", true, DEPARTMENT, () => department("产品部")],
  ["the centre above his department", true, DEPARTMENT, () => department("产品研发中心")],
  ["another department", false, DEPARTMENT, () => department("测试部")],
  ["a group of his", true, CHAT, () => groupOf(bob)],
  ["a group of others", false, CHAT, () => groupOf(cat)],
  ["the whole organisation", true, ORG, () => "0"],
])("a folder given to %s, and what lies in it, is open to Bob: %s", async (_, isOpen, type, id) => {
  await give(READ, await id(), type);
  // Bob may also see nodes that earlier tests shared with him or the organisation, so only this
  // test's two count.
  const mine = async (request: Search) =>
    (await idsOf(bob, request)).filter((found) => [folder, file].includes(found));
  // Only the folder was shared, so the file in it isn't listed on its own, though a search finds
  // it.
  expect(await mine({ listType: SHARE })).toEqual(isOpen ? [folder] : []);
  expect(await mine({ search: "预算.csv" })).toEqual(isOpen ? [file] : []);
  // Listing a folder that is closed to Bob fails, where the two searches above just come back
  // empty.
  const listed = mine({ parentDriveNodeIdList: [folder] });
  if (isOpen) expect(await listed).toEqual([file]);
  else await expect(listed).rejects.toThrow("文件不存在或无权访问");
});

// Each level adds to the one before: who may write can rename, but creating, sharing, moving and
// deleting take a manager.
test.each([
  [NONE, ""],
  [READ, "look"],
  [WRITE, "look rename"],
  [MANAGE, "look rename create share move delete"],
])("with the access %s to the folder above, Bob may: %s", async (access, expected) => {
  if (access) await give(access);
  const shared = { driveNodeId: file, accessList: [{ id: cat.userId, access: READ }] };
  // Functions, so that each attempt starts only when its turn comes. Deleting has to be last, as
  // it takes away the file the others need. The move leads to the folder where the file already
  // lies, so it tests the right and changes nothing.
  const attempts = {
    look: () => bob.driveNodeAccessGet({ driveNodeId: file }),
    rename: () => bob.driveNodeRename({ driveNodeId: file, newName: "b.csv" }),
    create: () => newFolder(bob, "2027", folder),
    share: () => bob.driveNodeAccessUpdate(shared),
    move: () => bob.driveNodeMove({ driveNodeIdList: [file], driveParentNodeId: folder }),
    delete: () => bob.driveNodeMoveToTrash({ driveNodeIdList: [file] }),
  };
  const allowed = [];
  for (const [name, attempt] of Object.entries(attempts)) {
    // Turns a refusal into its message and a success into undefined. Without access Bob hears that
    // the file may not exist; with some access he hears only that the right is lacking.
    const refusal = await attempt().then(
      () => undefined,
      (error: Error) => error.message,
    );
    if (refusal === undefined) allowed.push(name);
    else expect(refusal).toBe(access ? "无权限" : "文件不存在或无权访问");
  }
  expect(allowed.join(" ")).toBe(expected);
});

test("managers decide about those below them, and the owner alone gives the folder away", async () => {
  await give(MANAGE);
  await give(MANAGE, cat.userId);
  const asBob = (id: string, access: dto.DriveAccess, driveNodeId = folder) =>
    bob.driveNodeAccessUpdate({ driveNodeId, accessList: [{ id, access }] });
  // Bob may not lower a manager of his own rank, remove the owner or make himself the owner.
  for (const attempt of [
    () => asBob(cat.userId, READ),
    () => asBob(ann.userId, NONE),
    () => asBob(bob.userId, OWNER),
  ]) {
    await expect(attempt()).rejects.toThrow("无更改权限");
  }
  // The folder would still open it.
  await expect(give(NONE, cat.userId, USER, file)).rejects.toThrow("上级文件夹");

  // Giving the ownership to Bob turns Ann into a manager and takes the folder out of her space and
  // into his.
  await give(OWNER);
  const { driveNode, owner, resultList } = await ann.driveNodeAccessGet({ driveNodeId: folder });
  expect([owner.userId, driveNode.userAccess, driveNode.isInMySpace]).toEqual([
    bob.userId,
    MANAGE,
    false,
  ]);
  // Keyed by member, so the order of the list doesn't matter.
  const levels = Object.fromEntries(resultList.map(({ access }) => [access.id, access.access]));
  expect(levels).toEqual({ [bob.userId]: OWNER, [ann.userId]: MANAGE, [cat.userId]: MANAGE });
  expect(await idsOf(bob, { listType: PERSONAL_ROOT })).toContain(folder);
});

test("before a move each node tells whose access changes, and the move does what was told", async () => {
  await give(READ);
  // Lies at the top of Ann's space, where Bob has no access yet.
  const own = await newFile(ann, "草稿.csv");
  const request = { driveNodeIdList: [file, own], driveParentNodeId: folder };
  const { resultList } = await ann.driveNodeMovePrecheck(request);
  const changes = resultList.map(({ accessChangeList }) =>
    accessChangeList.map(({ id, access }) => [id, access]),
  );
  // The file is in the folder already, so nothing changes for it; the draft comes under the
  // folder's sharing and opens to Bob.
  expect(changes).toEqual([[], [[bob.userId, READ]]]);
  await ann.driveNodeMove(request);
  const after = await ann.driveNodeAccessGet({ driveNodeId: own });
  // The final list told beforehand for the draft, second in the request, has to equal the access
  // found after the move.
  expect(after.resultList.map(({ access }) => access)).toEqual(resultList[1]?.accessFinalList);

  // On the way out Bob loses what he had through the folder, which the change list tells as NONE.
  const back = { driveNodeIdList: [own], driveParentNodeId: "" };
  const [there] = (await ann.driveNodeMovePrecheck(back)).resultList;
  expect(there?.accessChangeList.map(({ id, access }) => [id, access])).toEqual([
    [bob.userId, NONE],
  ]);
});

test("no folder moves into itself or below, and what goes with it stays, too", async () => {
  const below = await newFolder(ann, "2027", folder);
  const other = await newFile(ann, "草稿.csv");
  for (const driveParentNodeId of [folder, below]) {
    // The harmless file stands first, so a move that went node by node would have taken it along
    // before the folder is refused. Both still lie at the top afterwards.
    const request = { driveNodeIdList: [other, folder], driveParentNodeId };
    await expect(ann.driveNodeMovePrecheck(request)).rejects.toThrow("其自身或其子文件夹");
    await expect(ann.driveNodeMove(request)).rejects.toThrow("其自身或其子文件夹");
  }
  expect(await idsOf(ann, { listType: PERSONAL_ROOT })).toEqual(
    expect.arrayContaining([folder, other]),
  );
});

test("what is restored lies where it lay, or else at the top of one's own space", async () => {
  await give(MANAGE);
  // Tells for each node whether its former folder was found.
  const restore = async (who: ActingMember, driveNodeIdList: string[]) => {
    const { resultList } = await who.driveNodeMoveFromTrash({ driveNodeIdList });
    return resultList.map(({ foundPreviousNode }) => foundPreviousNode);
  };
  await bob.driveNodeMoveToTrash({ driveNodeIdList: [file] });
  expect(await idsOf(bob, { listType: TRASH })).toContain(file);
  await expect(ann.driveNodeAccessGet({ driveNodeId: file })).rejects.toThrow("文件不存在");
  expect(await restore(bob, [file])).toEqual([true]);
  expect(await idsOf(ann, { parentDriveNodeIdList: [folder] })).toEqual([file]);

  // A folder comes back before what was deleted out of it.
  await ann.driveNodeMoveToTrash({ driveNodeIdList: [file] });
  await ann.driveNodeMoveToTrash({ driveNodeIdList: [folder] });
  // The file is named first, yet both are found: the folder has to be back before the file looks
  // for it.
  expect(await restore(ann, [file, folder])).toEqual([true, true]);

  await ann.driveNodeMoveToTrash({ driveNodeIdList: [file] });
  await ann.driveNodeMoveToTrash({ driveNodeIdList: [folder] });
  // With the folder gone from the trash for good, the file has no place to return to. It comes
  // back at the top of Ann's space, and the folder can't be restored at all.
  await ann.driveNodeRemove({ driveNodeIdList: [folder] });
  expect(await restore(ann, [file])).toEqual([false]);
  expect(await idsOf(ann, { listType: PERSONAL_ROOT })).toContain(file);
  await expect(restore(ann, [folder])).rejects.toThrow("已不在回收站中");
});

test("quick access changes on top of its latest version alone", async () => {
  // Starts from the version the server holds, as each update has to name the current one.
  const held = (await ann.driveNodeQuickAccessGet({})).driveNodeQuickAccess;
  const put = (driveNodeQuickAccessVersion: bigint, driveNodeIdList: string[]) =>
    ann.driveNodeQuickAccessUpdate({
      driveNodeQuickAccess: { driveNodeQuickAccessVersion, driveNodeIdList },
    });
  const { driveNodeQuickAccessVersion } = await put(held.driveNodeQuickAccessVersion, [folder]);
  // The update before has made this version old, so an empty list from an outdated client can't
  // wipe the newer one.
  await expect(put(held.driveNodeQuickAccessVersion, [])).rejects.toThrow("数据已更新");
  const other = await newFolder(ann, "2027");
  await put(driveNodeQuickAccessVersion, [other, folder]);
  const listed = async () =>
    (await ann.driveNodeQuickAccessGet({})).driveNodeList.map(({ driveNodeId }) => driveNodeId);
  expect(await listed()).toEqual([other, folder]);
  // A trashed node leaves the list without an update of quick access.
  await ann.driveNodeMoveToTrash({ driveNodeIdList: [other] });
  expect(await listed()).toEqual([folder]);
});

// The subfolder comes first in all four orders. By name, chapter 2 precedes chapter 10, since the
// numbers count as numbers and not digit by digit.
test.each([
  [dto.DriveSortType.DRIVE_SORT_BY_NAME_ASCENDING, "归档 第 2 章 第 10 章 附录"],
  [dto.DriveSortType.DRIVE_SORT_BY_NAME_DESCENDING, "归档 附录 第 10 章 第 2 章"],
  [dto.DriveSortType.DRIVE_SORT_BY_SIZE_ASCENDINGE, "归档 附录 第 2 章 第 10 章"],
  [dto.DriveSortType.DRIVE_SORT_BY_CREATED_AT_DESCENDING, "归档 第 10 章 附录 第 2 章"],
])("a folder is listed page by page in the order %s", async (sortType, expected) => {
  const book = await newFolder(ann, "书", folder);
  await newFile(ann, "第 2 章", book, 20);
  await newFile(ann, "附录", book, 10);
  await newFile(ann, "第 10 章", book, 30);
  await newFolder(ann, "归档", book);
  // Four nodes in pages of three: the first page has more to come, the second holds the one left.
  // The size on both is the total of 4, not the length of the page.
  const request = { parentDriveNodeIdList: [book], sortType, limit: 3n };
  const pages = await Promise.all([
    ann.driveNodeSearch(request),
    ann.driveNodeSearch({ ...request, skip: 3n }),
  ]);
  expect(pages.map(({ size, hasMore }) => [size, hasMore])).toEqual([
    [4n, true],
    [4n, false],
  ]);
  const names = pages.flatMap(({ resultList }) =>
    resultList.map((each) => each.highlightText.text),
  );
  expect(names.join(" ")).toBe(expected);
});

test("a search goes through all below the chosen folders, and knows owners and readers", async () => {
  await give(READ);
  const below = await newFile(ann, "预算 2027.csv", await newFolder(ann, "2027", folder));
  // Bob asks, and for files alone, so the subfolder "2027" never shows among the results.
  const looked = (request: Search) =>
    idsOf(bob, { parentDriveNodeIdList: [folder], typeFilter: [DRIVE_FILE], ...request });
  // Without a search word or another filter only the folder's direct content is listed; with one,
  // the deeper file is found as well, the newer first.
  expect(await looked({})).toEqual([file]);
  expect(await looked({ search: "2027" })).toEqual([below]);
  expect(await looked({ ownerIdList: [ann.userId] })).toEqual([below, file]);
  expect(await looked({ ownerIdList: [bob.userId] })).toEqual([]);
  expect(await looked({ visibleUserIdList: [cat.userId] })).toEqual([]);
  // Opens just the deeper file to Cat, so the filter for readers now finds that one and still
  // leaves out the other.
  await give(READ, cat.userId, USER, below);
  expect(await looked({ visibleUserIdList: [cat.userId] })).toEqual([below]);
});

test("a file from a chat is saved to one's own space, where its path shows", async () => {
  const sent = server.world.files.add("菜单.csv", "text/csv", Buffer.from("面,12"));
  const { chatId } = await ann.groupCreate({ groupName: "午饭", userIdList: [bob.userId] });
  const { msgId } = await ann.msgSend({
    chatId,
    ...msgWith({ case: "file", value: { file: sent } }),
  });
  const [msg] = (await bob.msgGet({ msgIdList: [msgId] })).msgList;
  const received = msg?.msgContent.body.value as dto.MsgFile;
  const driveParentNodeId = await newFolder(bob, "吃的");
  // Saves the file Bob received in the message by pointing to it; nothing is uploaded again, and
  // the node holds the same file that was sent.
  const { driveNode } = await bob.driveNodeCreate({
    driveNodeBase: { driveParentNodeId, driveNodeType: DRIVE_FILE, file: { file: received.file } },
  });
  // The nameless first entry is the top of Bob's space.
  expect(driveNode.pathNodeList.map(({ driveNodeName }) => driveNodeName)).toEqual([
    "",
    "吃的",
    "菜单.csv",
  ]);
  expect(driveNode.driveNodeBase.file.file).toEqual(sent);
  const { uri } = driveNode.driveNodeBase.file.file;
  const { itemList } = await bob.fileDownloadUrlGet({ itemList: [{ uri }] });
  const content = await fetch(server.url + itemList[0]?.urlList[0]?.url);
  expect(await content.text()).toBe("面,12");
  expect(await namesOf(bob, { search: "菜单" })).toBe("菜单.csv");
  // Ann sent the file, but the node is in Bob's space, so her search finds nothing.
  expect(await namesOf(ann, { search: "菜单" })).toBe("");
});

test("who may not use the drive is refused whatever he asks of it", async () => {
  const intern = server.as("13800138040");
  expect((await intern.userProfileGet({})).disallowDrive).toBe(true);
  // Open to the whole organisation, so a refusal can't come from lacking access to the folder.
  await give(READ, "0", ORG);
  const names = Object.keys(operations).filter((name) => name.startsWith("driveNode"));
  // Makes sure that the filter has found the operations, as the loop would pass on an empty list.
  // A new operation has to be counted here.
  expect(names).toHaveLength(12);
  for (const name of names as OperationName[]) {
    const ask = intern[name] as (request: object) => Promise<unknown>;
    // One bare request serves all operations, so the refusal has to come before the rest of the
    // request is looked at.
    const asked = ask({ driveNodeId: folder, driveNodeIdList: [folder] });
    await expect(asked, name).rejects.toThrow("您没有使用云盘的权限");
  }
});
