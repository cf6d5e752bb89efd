/*
 * Creates, renames, moves, deletes and restores the files and folders of the drive, and keeps the
 * member's quick access list. Operations first resolve ids to nodes with the access they need, and
 * only then change the tree, so a refusal leaves it untouched. Deleting has two stages: nodes go
 * to the trash of whoever deletes them, from where they are either restored or removed for good.
 * Operations on the trash find their nodes through deletedNodes, which looks only in the caller's
 * own.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { Refusal } from "../refusal";
import {
  addNode,
  type DriveContent,
  deleteNode,
  moveNode,
  pathTo,
  removeNode,
  renameNode,
  spaceOf,
} from "../world/drive";
import {
  accessOf,
  checkMayUseDrive,
  driveFolderFor,
  driveNodeFor,
  driveNodeSeenBy,
  findDriveNodeFor,
} from "../world/drive_access";
import { accessAfterMove } from "../world/drive_sharing";
import type { Member } from "../world/member";
import { checkVersion } from "../world/version";
import type { World } from "../world/world";

const { DRIVE_ACCESS_WRITE, DRIVE_ACCESS_MANAGE } = dto.DriveAccess;

export const driveOperations = {
  driveNodeCreate({ world, me }, { driveNodeBase }) {
    const { driveParentNodeId } = driveNodeBase;
    const parent = driveFolderFor(world, me, driveParentNodeId, DRIVE_ACCESS_MANAGE);
    const node = addNode(world, parent, contentOf(world, driveNodeBase));
    return { driveNode: driveNodeSeenBy(node, me) };
  },

  driveNodeRename({ world, me }, { driveNodeId, newName }) {
    // Renaming needs only write access, while creating, moving and deleting need manage.
    const node = driveNodeFor(world, me, driveNodeId, DRIVE_ACCESS_WRITE);
    renameNode(world, node, checkedName(newName));
    return { driveNodeVersion: node.base.driveNodeVersion };
  },

  driveNodeMovePrecheck({ world, me }, request) {
    // Goes through the same checks as the move itself, so it is refused in the same cases.
    const { nodes, parent } = plannedMove(world, me, request);
    const resultList = nodes.map((node) => ({
      driveNodeId: node.id,
      ...accessAfterMove(world, node, parent),
    }));
    return { resultList };
  },

  driveNodeMove({ world, me }, request) {
    const { nodes, parent } = plannedMove(world, me, request);
    for (const node of nodes) moveNode(world, node, parent);
    return {};
  },

  /** Into the trash of who deletes them. */
  driveNodeMoveToTrash({ world, me }, { driveNodeIdList }) {
    // All nodes are looked up before the first is deleted, so one refused id keeps the others in
    // place too.
    const nodes = driveNodeIdList.map((id) => driveNodeFor(world, me, id, DRIVE_ACCESS_MANAGE));
    for (const node of nodes) deleteNode(world, node, me.drive.trash);
    return {};
  },

  /** Back to where they lay, or to the top of the member's own space when they can't lie there any more. */
  driveNodeMoveFromTrash({ world, me }, { driveNodeIdList }) {
    const found = new Map<string, boolean>();
    // The latest first: what lay in a folder was deleted before it.
    for (const node of deletedNodes(me, driveNodeIdList).reverse()) {
      // A node that has no former place recorded goes to the member's own space.
      const { deletedFrom = me.drive.space } = node;
      // Say a file was deleted out of a folder and then the folder itself. The folder is restored
      // first, so by the file's turn its former place is out of the trash and takes it back. The
      // other way round, the file would find its folder still in the trash and land at the top.
      const foundPreviousNode =
        !spaceOf(deletedFrom).isTrash && accessOf(me, node, deletedFrom) >= DRIVE_ACCESS_MANAGE;
      moveNode(world, node, foundPreviousNode ? deletedFrom : me.drive.space);
      found.set(node.id, foundPreviousNode);
    }
    // Results follow the order of the request, not the reversed order of the work.
    const resultList = driveNodeIdList.map((driveNodeId) => ({
      driveNodeId,
      foundPreviousNode: found.get(driveNodeId),
    }));
    return { resultList };
  },

  /** Out of the trash, for good. */
  driveNodeRemove({ world, me }, { driveNodeIdList }) {
    for (const node of deletedNodes(me, driveNodeIdList)) removeNode(world, node);
    return {};
  },

  /** Folders that the member can't see now stay in the list of ids, since they may come back. */
  driveNodeQuickAccessGet({ world, me }) {
    checkMayUseDrive(me);
    const { quickAccess } = me.drive;
    const nodes = quickAccess.driveNodeIdList.flatMap(
      (id) => findDriveNodeFor(world, me, id) ?? [],
    );
    return {
      driveNodeQuickAccess: quickAccess,
      driveNodeList: nodes.map((node) => driveNodeSeenBy(node, me)),
    };
  },

  driveNodeQuickAccessUpdate({ world, me }, { driveNodeQuickAccess }) {
    checkMayUseDrive(me);
    const { driveNodeQuickAccessVersion, driveNodeIdList } = driveNodeQuickAccess;
    checkVersion(driveNodeQuickAccessVersion, me.drive.quickAccess.driveNodeQuickAccessVersion);
    const version = { driveNodeQuickAccessVersion: world.newVersion() };
    // An id that is given twice keeps its first place: a, b, a becomes a, b.
    me.drive.quickAccess = dto.make(dto.DriveNodeQuickAccessSchema, {
      ...version,
      driveNodeIdList: [...new Set(driveNodeIdList)],
    });
    return version;
  },
} satisfies Operations;

function contentOf(
  world: World,
  { driveNodeType, directory, file }: dto.DriveNodeBase,
): DriveContent {
  if (driveNodeType === dto.DriveNodeType.DRIVE_DIRECTORY) {
    return {
      directory: dto.change(directory, { directoryName: checkedName(directory.directoryName) }),
    };
  }
  const { uri, filename, mime } = file.file;
  // What the client says of its size or its key may be wrong.
  const stored = world.files.find(uri)?.file;
  if (!stored) throw new Refusal("文件已失效，请重新上传");
  // An empty name or type falls back to the stored one, and the name is checked after that.
  const named = { filename: checkedName(filename || stored.filename), mime: mime || stored.mime };
  return { file: dto.change(file, { file: dto.change(stored, named) }) };
}

function checkedName(name: string): string {
  // Blanks are trimmed for the test only: a name of nothing but spaces is refused, while spaces
  // around a name are kept.
  if (!name.trim()) throw new Refusal("名称不能为空");
  return name;
}

function plannedMove(
  world: World,
  me: Member,
  request: dto.DriveNodeMoveReq | dto.DriveNodeMovePrecheckReq,
) {
  const { driveNodeIdList, driveParentNodeId } = request;
  const parent = driveFolderFor(world, me, driveParentNodeId, DRIVE_ACCESS_MANAGE);
  const nodes = driveNodeIdList.map((id) => driveNodeFor(world, me, id, DRIVE_ACCESS_MANAGE));
  // A folder moved into its own subtree would be cut off from the rest in a ring. Moving A into
  // its subfolder B is refused because A lies on the path to B.
  if (pathTo(parent).some((folder) => nodes.includes(folder))) {
    throw new Refusal("不能将文件夹移动到其自身或其子文件夹中");
  }
  return { nodes, parent };
}

/** Those with these ids in the member's trash, in the order in which they came there. */
function deletedNodes(me: Member, ids: readonly string[]) {
  checkMayUseDrive(me);
  const wanted = new Set(ids);
  // The copy lets callers reverse the list, and take nodes out of the trash while they loop,
  // without disturbing either.
  const nodes = [...me.drive.trash.children].filter(({ id }) => wanted.has(id));
  // Counted against the set, so a repeated id does no harm: a, a, b needs two nodes. If one is
  // gone, the whole request is refused.
  if (nodes.length < wanted.size) throw new Refusal("项目已不在回收站中");
  return nodes;
}
