/** The cloud drive as trees of nodes: one in each member's own space, and one in each trash. */
import * as dto from "~/dto";
import type { World } from "./world";

/** Where a tree begins. All that lies in it belongs to the member. */
export interface DriveSpace {
  readonly ownerId: string;
  readonly isTrash: boolean;
  readonly children: Set<DriveNode>;
}

/** A folder or a file. */
export interface DriveNode {
  readonly id: string;
  base: dto.DriveNodeBase;
  parent: DriveSpace | DriveNode;
  readonly children: Set<DriveNode>;
  /** To whom this very node was opened. What holds for the folders above it holds as well. */
  grants: readonly dto.DriveNodeAccess[];
  /** Where it lay before it came into the trash. */
  deletedFrom?: DriveSpace | DriveNode;
}

/** A member's part of the drive. */
export interface Drive {
  readonly space: DriveSpace;
  readonly trash: DriveSpace;
  quickAccess: dto.DriveNodeQuickAccess;
}

export const newDrive = (ownerId: string): Drive => ({
  space: { ownerId, isTrash: false, children: new Set() },
  trash: { ownerId, isTrash: true, children: new Set() },
  quickAccess: dto.emptyOf(dto.DriveNodeQuickAccessSchema),
});

export function spaceOf(place: DriveSpace | DriveNode): DriveSpace {
  return "parent" in place ? spaceOf(place.parent) : place;
}

/** Nodes at the top of a space name that as their parent. */
export function idOf(place: DriveSpace | DriveNode): string {
  return "parent" in place ? place.id : `user_root_${place.ownerId}`;
}

/** The folders from the top of the space to this place, which is the last of them. */
export function pathTo(place: DriveSpace | DriveNode): DriveNode[] {
  return "parent" in place ? [...pathTo(place.parent), place] : [];
}

/** The nodes, and all that lies in them. */
export function withContent(nodes: Iterable<DriveNode>): DriveNode[] {
  return [...nodes].flatMap((node) => [node, ...withContent(node.children)]);
}

export function isFolder({ base }: DriveNode): boolean {
  return base.driveNodeType === dto.DriveNodeType.DRIVE_DIRECTORY;
}

export function nameOf({ base }: DriveNode): string {
  return base.directory.directoryName || base.file.file.filename;
}

/** What a node holds: the name of a folder, or a file. */
export type DriveContent = Pick<dto.DriveNodeBase, "directory"> | Pick<dto.DriveNodeBase, "file">;

export function addNode(
  world: World,
  parent: DriveSpace | DriveNode,
  content: DriveContent,
): DriveNode {
  const { DRIVE_DIRECTORY, DRIVE_FILE } = dto.DriveNodeType;
  const base = dto.make(dto.DriveNodeBaseSchema, {
    driveNodeVersion: world.newVersion(),
    driveNodeCreatedAt: world.nowMs(),
    driveNodeUpdatedAt: world.nowMs(),
    driveNodeType: "directory" in content ? DRIVE_DIRECTORY : DRIVE_FILE,
    ...content,
  });
  const node: DriveNode = { id: world.newId(), base, parent, children: new Set(), grants: [] };
  parent.children.add(node);
  world.driveNodes.set(node.id, node);
  return node;
}

export function renameNode(world: World, node: DriveNode, name: string): void {
  const { directory, file } = node.base;
  const renamed = isFolder(node)
    ? { directory: dto.change(directory, { directoryName: name }) }
    : { file: dto.change(file, { file: dto.change(file.file, { filename: name }) }) };
  node.base = dto.change(node.base, {
    ...renamed,
    driveNodeVersion: world.newVersion(),
    driveNodeUpdatedAt: world.nowMs(),
  });
}

export function moveNode(world: World, node: DriveNode, parent: DriveSpace | DriveNode): void {
  node.parent.children.delete(node);
  parent.children.add(node);
  node.parent = parent;
  node.deletedFrom = undefined;
  node.base = dto.change(node.base, { driveNodeVersion: world.newVersion() });
}

export function deleteNode(world: World, node: DriveNode, trash: DriveSpace): void {
  const deletedFrom = node.parent;
  moveNode(world, node, trash);
  node.deletedFrom = deletedFrom;
}

/** For good. */
export function removeNode(world: World, node: DriveNode): void {
  node.parent.children.delete(node);
  for (const { id } of withContent([node])) world.driveNodes.delete(id);
}
