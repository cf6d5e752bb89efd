/** To whom the nodes of the drive are open, and how that changes. */
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import { isWelcome } from "./collaboration";
import { type DriveNode, type DriveSpace, moveNode, pathTo, spaceOf } from "./drive";
import { accessOf } from "./drive_access";
import type { Member } from "./member";
import type { World } from "./world";

const {
  DRIVE_ACCESS_NONE: NONE,
  DRIVE_ACCESS_MANAGE: MANAGE,
  DRIVE_ACCESS_OWNER: OWNER,
} = dto.DriveAccess;
const { USER, DEPARTMENT, CHAT } = dto.DriveAccessSubjectType;

/** Everybody with access to a node, there or in another place: the owner first, then each once. */
export function accessListOf(node: DriveNode, place = node.parent): dto.DriveNodeAccess[] {
  return accessGivenBy([...pathTo(place), node], spaceOf(place));
}

/** Who has access in several ways stands there with the highest. */
function accessGivenBy(nodes: readonly DriveNode[], { ownerId }: DriveSpace) {
  const owner = dto.make(dto.DriveNodeAccessSchema, { id: ownerId, type: USER, access: OWNER });
  const bySubject = new Map([[subjectOf(owner), owner]]);
  for (const grant of nodes.flatMap(({ grants }) => grants)) {
    const known = bySubject.get(subjectOf(grant));
    if (!known || known.access < grant.access) bySubject.set(subjectOf(grant), grant);
  }
  return [...bySubject.values()];
}

/** What a move would do to the access to a node. Whose entry goes is among the changes, too. */
export function accessAfterMove(world: World, node: DriveNode, place: DriveSpace | DriveNode) {
  const before = accessListOf(node);
  const accessFinalList = accessListOf(node, place);
  const changed = accessFinalList.filter((entry) => levelOf(entry, before) !== entry.access);
  const gone = before.filter((entry) => levelOf(entry, accessFinalList) === NONE);
  const left = gone.map((entry) => {
    // A member may still come in with a department or a group.
    const access = entry.type === USER ? accessOf(world.member(entry.id), node, place) : NONE;
    return dto.change(entry, { access });
  });
  return { accessFinalList, accessChangeList: [...changed, ...left] };
}

/** Gives and takes access: all that is asked, or nothing. */
export function changeAccess(
  world: World,
  me: Member,
  node: DriveNode,
  changes: readonly dto.DriveNodeAccess[],
): void {
  const current = accessListOf(node);
  const news = changes.filter((entry) => levelOf(entry, current) !== entry.access);
  for (const entry of news) checkChange(world, me, node, entry);
  for (const entry of news) {
    if (entry.access === OWNER) {
      transfer(world, node, world.member(entry.id));
    } else {
      const others = node.grants.filter((grant) => subjectOf(grant) !== subjectOf(entry));
      node.grants = entry.access === NONE ? others : [...others, entry];
    }
  }
}

function checkChange(world: World, me: Member, node: DriveNode, entry: dto.DriveNodeAccess): void {
  const mine = accessOf(me, node);
  const current = levelOf(entry, accessListOf(node));
  const fromAbove = accessGivenBy(pathTo(node.parent), spaceOf(node));
  if (mine < MANAGE || current >= mine || entry.access > mine) throw new Refusal("无更改权限");
  if (entry.access === OWNER && entry.type !== USER) throw new Refusal("所有权只能转移给成员");
  if (entry.access < levelOf(entry, fromAbove)) {
    throw new Refusal("该权限来自上级文件夹，请在上级文件夹中修改");
  }
  if (current === NONE) checkSubject(world, me, entry);
}

function checkSubject(world: World, me: Member, { type, id }: dto.DriveNodeAccess): void {
  if (type === CHAT) {
    world.membership(me, id);
  } else if (type === USER) {
    const user = world.member(id);
    if (!isWelcome(me, user)) throw new Refusal("对方设置了权限，您不能与对方协作");
    if (user.disallowDrive) throw new Refusal(`${user.base.userName} 没有使用云盘的权限`);
  } else if (type === DEPARTMENT ? !world.departments.has(id) : id !== me.base.orgId) {
    throw new Refusal("分享对象不存在");
  }
}

/** The node moves to the top of the new owner's space. For all others everything stays as it is. */
function transfer(world: World, node: DriveNode, to: Member): void {
  node.grants = accessListOf(node)
    .filter(({ type, id }) => type !== USER || id !== to.id)
    .map((entry) => (entry.access === OWNER ? dto.change(entry, { access: MANAGE }) : entry));
  moveNode(world, node, to.drive.space);
}

function subjectOf({ type, id }: dto.DriveNodeAccess): string {
  return `${type} ${id}`;
}

/** What the subject of the entry has in a list. */
function levelOf(entry: dto.DriveNodeAccess, list: readonly dto.DriveNodeAccess[]) {
  return list.find((other) => subjectOf(other) === subjectOf(entry))?.access ?? NONE;
}
