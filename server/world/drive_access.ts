/** Who may do what in the drive. Access to a folder holds for all that lies in it. */
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import { worksIn } from "./collaboration";
import { type DriveNode, idOf, isFolder, nameOf, pathTo, spaceOf } from "./drive";
import type { Member } from "./member";
import type { World } from "./world";

const {
  DRIVE_ACCESS_NONE: NONE,
  DRIVE_ACCESS_READ: READ,
  DRIVE_ACCESS_OWNER: OWNER,
} = dto.DriveAccess;
const { USER, DEPARTMENT, CHAT } = dto.DriveAccessSubjectType;

export function checkMayUseDrive({ disallowDrive }: Member): void {
  if (disallowDrive) throw new Refusal("您没有使用云盘的权限");
}

/** A node outside the trash that the member may at least read. */
export function findDriveNodeFor(world: World, me: Member, id: string): DriveNode | undefined {
  const node = world.driveNodes.get(id);
  return node && !spaceOf(node).isTrash && accessOf(me, node) > NONE ? node : undefined;
}

/** A node with which the member may do as much as needed. */
export function driveNodeFor(world: World, me: Member, id: string, needed = READ): DriveNode {
  checkMayUseDrive(me);
  const node = findDriveNodeFor(world, me, id);
  if (!node) throw new Refusal("文件不存在或无权访问");
  if (accessOf(me, node) < needed) throw new Refusal("无权限");
  return node;
}

/** The same for a folder. Without an id it is the top of the member's own space. */
export function driveFolderFor(world: World, me: Member, id: string, needed = READ) {
  checkMayUseDrive(me);
  const { space } = me.drive;
  if (!id || id === idOf(space)) return space;
  const node = driveNodeFor(world, me, id, needed);
  if (!isFolder(node)) throw new Refusal("目标不是文件夹");
  return node;
}

/** The node as the member sees it. */
export function driveNodeSeenBy(node: DriveNode, viewer: Member): dto.DriveNode {
  const { id: driveNodeId, base, parent } = node;
  const path = pathTo(node);
  const isInMySpace = spaceOf(node) === viewer.drive.space;
  const pathNodes = path.map((each) => ({ driveNodeId: each.id, driveNodeName: nameOf(each) }));
  return dto.make(dto.DriveNodeSchema, {
    driveNodeId,
    driveNodeBase: dto.change(base, { driveParentNodeId: idOf(parent) }),
    userAccess: accessOf(viewer, node),
    // The top of the space has no id.
    pathNodeList: isInMySpace ? [{ driveNodeId: "" }, ...pathNodes] : [],
    isShare: path.some(({ grants }) => grants.length > 0),
    isInMySpace,
  });
}

/** What the member may do with a node, there or in another place. */
export function accessOf(me: Member, node: DriveNode, place = node.parent): dto.DriveAccess {
  const { ownerId, isTrash } = spaceOf(place);
  if (ownerId === me.id) return OWNER;
  return isTrash ? NONE : highest(me, [...pathTo(place), node]);
}

/** The topmost nodes of others that the member may see. */
export function sharedWith(world: World, me: Member): DriveNode[] {
  const isTop = (node: DriveNode) =>
    highest(me, [node]) > NONE &&
    highest(me, pathTo(node.parent)) === NONE &&
    !spaceOf(node).isTrash &&
    spaceOf(node) !== me.drive.space;
  return [...world.driveNodes.values()].filter((node) => node.grants.length > 0 && isTop(node));
}

/** The most that any of the nodes opens to the member. */
function highest(me: Member, nodes: readonly DriveNode[]): dto.DriveAccess {
  const mine = nodes.flatMap(({ grants }) => grants).filter((grant) => isMeant(me, grant));
  return Math.max(NONE, ...mine.map(({ access }) => access));
}

function isMeant(me: Member, { type, id }: dto.DriveNodeAccess): boolean {
  switch (type) {
    case USER:
      return id === me.id;
    case DEPARTMENT:
      return worksIn(me, id);
    case CHAT:
      return me.chats.has(id);
    default:
      return id === me.base.orgId;
  }
}
