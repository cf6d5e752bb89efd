/*
 * Answers a drive search in a fixed chain. Candidates are first gathered from the place the
 * request names, then narrowed by its conditions and by the text match on their names. What
 * remains is sorted before it is cut into a page, so successive pages follow one order. Only the
 * nodes of that page are turned into what the asking member may see of them.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { type DriveNode, isFolder, nameOf, spaceOf, withContent } from "../world/drive";
import {
  accessOf,
  checkMayUseDrive,
  driveFolderFor,
  driveNodeSeenBy,
  sharedWith,
} from "../world/drive_access";
import { type Member, userSeenBy } from "../world/member";
import { sliceOf } from "../world/paging";
import { highlight } from "../world/search";
import type { World } from "../world/world";

const { NORMAL, PERSONAL_ROOT, SHARE, TRASH } = dto.DriveListType;
const { DRIVE_ACCESS_NONE } = dto.DriveAccess;

export const driveSearchOperations = {
  driveNodeSearch({ world, me }, request) {
    checkMayUseDrive(me);
    const found = nodesIn(world, me, request)
      .filter((node) => matches(world, node, request))
      .flatMap((node) => {
        // The text match happens here and not in matches: a node whose name yields no highlight is
        // dropped, and the others carry their highlighted name on to sorting and to the answer.
        const highlightText = highlight(nameOf(node), request.search);
        return highlightText ? [{ node, highlightText }] : [];
      });
    const { items, paging } = sliceOf(inOrder(found, request.sortType), request);
    const resultList = items.map(({ node, highlightText }) => ({
      node: driveNodeSeenBy(node, me),
      owner: userSeenBy(world.member(spaceOf(node).ownerId), me),
      highlightText,
    }));
    // The size counts everything found before slicing, not the length of this page.
    return { resultList, ...paging, size: BigInt(found.length) };
  },
} satisfies Operations;

/** A list has what lies directly in one place. Whoever looks for something means all below it, too. */
function nodesIn(world: World, me: Member, request: dto.DriveNodeSearchReq): DriveNode[] {
  const { listType, parentDriveNodeIdList } = request;
  const { space, trash } = me.drive;
  // The trash returns before any parent id is resolved, so those ids play no part, and only its
  // top level is searched even when a text is given.
  if (listType === TRASH) return [...trash.children];

  const folders = parentDriveNodeIdList.map((id) => driveFolderFor(world, me, id));
  // A normal list without parent folders stands for the whole drive: the member's own nodes and
  // those shared with him. With parents, only the children of those folders are listed.
  const isEverywhere = listType === NORMAL && folders.length === 0;
  const own = listType === PERSONAL_ROOT || isEverywhere ? [...space.children] : [];
  const shared = listType === SHARE || isEverywhere ? sharedWith(world, me) : [];
  const inFolders = listType === NORMAL ? folders.flatMap(({ children }) => [...children]) : [];
  const listed = [...own, ...shared, ...inFolders];
  // The Set keeps a node from appearing twice when it is reached by two ways, for instance when
  // one requested folder lies inside another.
  return isEverywhere || looksFor(request) ? [...new Set(withContent(listed))] : listed;
}

/** Lists choose by type alone. */
function looksFor(request: dto.DriveNodeSearchReq): boolean {
  const { search, ownerIdList, visibleUserIdList } = request;
  const { nodeUpdatedAtBegin, nodeUpdatedAtEnd } = request;
  const isAboutPeople = ownerIdList.length > 0 || visibleUserIdList.length > 0;
  return search !== "" || isAboutPeople || nodeUpdatedAtBegin > 0n || nodeUpdatedAtEnd > 0n;
}

/**
 * An empty list or a zero time sets no condition. Given conditions must all hold, while one hit is
 * enough within a list. Both time bounds are inclusive: with begin 100 and end 200, nodes updated
 * at 100 and at 200 pass; with end 0, everything from 100 on passes.
 */
function matches(world: World, node: DriveNode, wanted: dto.DriveNodeSearchReq): boolean {
  const { typeFilter, ownerIdList, visibleUserIdList } = wanted;
  const { nodeUpdatedAtBegin, nodeUpdatedAtEnd } = wanted;
  const { driveNodeType, driveNodeUpdatedAt } = node.base;
  return (
    (!typeFilter.length || typeFilter.includes(driveNodeType)) &&
    (!ownerIdList.length || ownerIdList.includes(spaceOf(node).ownerId)) &&
    (!visibleUserIdList.length ||
      visibleUserIdList.some((id) => accessOf(world.member(id), node) > DRIVE_ACCESS_NONE)) &&
    driveNodeUpdatedAt >= nodeUpdatedAtBegin &&
    (!nodeUpdatedAtEnd || driveNodeUpdatedAt <= nodeUpdatedAtEnd)
  );
}

interface Found {
  readonly node: DriveNode;
  readonly highlightText: { readonly text: string };
}

/** As people count: "9.pdf" before "10.pdf". */
const { compare } = new Intl.Collator("zh", { numeric: true });

/** What the orders go by before the name. The protocol has two numbers for each, the ascending one first. */
const keys: readonly ((base: dto.DriveNodeBase) => bigint)[] = [
  () => 0n,
  (base) => base.driveNodeCreatedAt,
  (base) => base.driveNodeUpdatedAt,
  (base) => base.file.file.size,
];

/** Folders come before files in every order. */
function inOrder<T extends Found>(found: readonly T[], sortType: dto.DriveSortType): T[] {
  // Two neighbouring numbers share a key: 4 and 5 both give index 2, the time of update, with 4
  // ascending and 5 descending. For 0 and 1, or a number beyond the table, the key is constant and
  // the name decides.
  const keyOf = keys[Math.floor(sortType / 2)] ?? (() => 0n);
  // The direction turns key and name around but not the folder rank, so folders stay in front in
  // descending orders too.
  const direction = sortType % 2 ? -1 : 1;
  return found
    .map((item) => ({
      item,
      name: item.highlightText.text,
      rank: isFolder(item.node) ? 0 : 1,
      key: Number(keyOf(item.node.base)),
    }))
    .sort((a, b) => a.rank - b.rank || direction * (a.key - b.key || compare(a.name, b.name)))
    .map(({ item }) => item);
}
