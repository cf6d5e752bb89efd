/*
 * Tests the drive's actions without a screen, where changes cross each other or an answer gets
 * lost. phone.lab runs a function with the phone's store and actions, and values from the test are
 * handed over as an extra argument. The small helpers at the top read and change quick access that
 * way, while server.interfere with drop keeps an answer from arriving. What a phone believes
 * afterwards is compared with what another phone or the server holds.
 */
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

/** What someone has at hand in the drive, as their phone knows it. */
const quickAccess = (phone: Phone) =>
  phone.lab(({ store }) =>
    store
      .currentState()
      .drive.quickAccessNodes.map(({ driveNodeBase }) => driveNodeBase.directory.directoryName),
  );

/** Adds folders of one's own space to quick access, or takes them out, all at the same instant. */
const quickAccessChange = (phone: Phone, changes: Readonly<Record<string, boolean>>) =>
  phone.lab(async ({ actions, store }, changes) => {
    const spaceType = store.DriveSpaceType.PERSONAL_SPACE;
    const search = actions.contentOfPlace({ spaceType, folderId: "" });
    const { value } = await store.perform(new actions.DriveNodeSearchAction({ search, skip: 0n }));
    // All changes are started before any of them is awaited, so they overlap. Promise.all keeps
    // their order, and the results line up with the names as given.
    const outcomes = Object.entries(changes).map(([name, isIncluded]) => {
      const { node: folder } =
        value?.items.find(({ node }) => node.driveNodeBase.directory.directoryName === name) ?? {};
      // A wrong name throws, so that a false in the result stands for an action that failed.
      if (!folder) throw new Error(`no folder has the name ${name}`);
      return store.perform(new actions.DriveQuickAccessChangeAction({ folder, isIncluded }));
    });
    return (await Promise.all(outcomes)).map(({ ok }) => ok);
  }, changes);

test("quick changes of the quick access all count, on two phones and when an answer gets lost", async ({
  server,
  ann,
  cat,
}) => {
  const load = (phone: Phone) =>
    phone.lab(async ({ actions, store }) => {
      await store.perform(new actions.DriveQuickAccessLoadAction());
    });
  await begin(ann);
  await begin(cat, ann);
  // Both phones start from the same two entries, and the second isn't loaded again until the end.
  await Promise.all([load(ann), load(cat)]);
  expect(await quickAccess(ann)).toEqual(["2.8 重构", "设计盘"]);

  expect(await quickAccessChange(ann, { 工作资料: true, 照片: true })).toEqual([true, true]);
  const all = ["2.8 重构", "设计盘", "工作资料", "照片"];
  expect(await quickAccess(ann)).toEqual(all);
  // The other phone doesn't know of them yet.
  expect(await quickAccessChange(cat, { 新版界面截图: true })).toEqual([true]);
  // This phone knew two entries when it added its own, yet ends up with five. The change has to
  // build on the server's present list; sending its own old one would have wiped out 工作资料 and 照片.
  expect(await quickAccess(cat)).toEqual([...all, "新版界面截图"]);

  // The answer to the removal gets lost, so the first try reports failure and the same call is
  // simply made again.
  server.interfere("driveNodeQuickAccessUpdate", { drop: true, times: 1 });
  expect(await quickAccessChange(ann, { 照片: false })).toEqual([false]);
  expect(await quickAccessChange(ann, { 照片: false })).toEqual([true]);
  await load(cat);
  expect(await quickAccess(cat)).toEqual(await quickAccess(ann));
  // 照片 is gone, and what the other phone added in the meantime has survived both tries.
  expect(await quickAccess(ann)).toEqual(["2.8 重构", "设计盘", "工作资料", "新版界面截图"]);
});

test("a folder whose creation got no answer isn't made a second time", async ({ server, ann }) => {
  await begin(ann);
  server.interfere("driveNodeCreate", { drop: true, times: 1 });
  server.interfere("driveNodeSearch", { fail: 500, times: 1 }); // so the phone can't find out at once
  const folders = await ann.lab(async ({ actions, store }) => {
    const place = { spaceType: store.DriveSpaceType.PERSONAL_SPACE, folderId: "" };
    const create = (name: string) =>
      store.perform(new actions.DriveFolderCreateAction({ name, place }));
    // Reports failure, as neither the answer nor the search that could have explained it gets
    // through. The second call with the same name must find the folder that was made, or 合同 would
    // be listed twice. 发票 shows that another name is still created as usual.
    const first = await create("合同");
    await create("合同");
    await create("发票");
    const search = actions.contentOfPlace(place);
    const { value } = await store.perform(new actions.DriveNodeSearchAction({ search, skip: 0n }));
    const names = value?.items.map(({ node }) => node.driveNodeBase.directory.directoryName) ?? [];
    return { first: first.ok, made: names.filter((name) => /合同|发票/.test(name)) };
  });
  expect(folders).toEqual({ first: false, made: ["发票", "合同"] });
});

test("a file whose saving got no answer isn't saved a second time", async ({ server, ann }) => {
  await begin(ann);
  const file = server.world.files.add("菜单.csv", "text/csv", Buffer.from("面,12"));
  server.interfere("driveNodeCreate", { drop: true, times: 1 });
  const saved = await ann.lab(
    ({ actions, store }, file) =>
      store.perform(new actions.DriveFileSaveAction({ file, folderId: "" })),
    file,
  );
  // Here the lost answer doesn't reach the caller as a failure: no search is made to fail, unlike
  // with the folder above.
  expect(saved.ok).toBe(true);
  // Asks the server directly, so that a second copy would show even if the phone knew nothing of
  // it.
  const { resultList } = await server.as(ann.phoneNumber).driveNodeSearch({ search: "菜单" });
  expect(resultList).toHaveLength(1);
});
