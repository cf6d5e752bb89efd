/** Where a folder or file lies, in words and as a listing. */
import { contentOfPlace, DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { whileLoading } from "~/base/while_loading";
import type * as dto from "~/dto";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import { type DrivePathEntry, drivePathOf } from "~/store/drive/drive_place";
import { DriveSpaceType } from "~/store/records/enums";
import { perform } from "~/store/store";
import type { FileDetailSource } from "./FileDetailPage";

const { PERSONAL_SPACE, SHARE_SPACE } = DriveSpaceType;

/** The folders around a node of the member's own space, from the top down. */
const foldersAround = (node: dto.DriveNode): readonly DrivePathEntry[] =>
  drivePathOf(node).filter(({ id }) => id !== node.driveNodeId);

/** On one line: of a long way only its end, with the names cut short. */
export function driveLocationText(node: dto.DriveNode): string {
  const folders = foldersAround(node);
  const space = driveSpaceName(PERSONAL_SPACE);
  if (node.pathNodeList.length < 5) return [space, ...folders.map(({ name }) => name)].join("/");
  return [space, "...", ...folders.slice(-2).map(({ name }) => shortened(name))].join("/");
}

function shortened(name: string): string {
  const letters = [...name];
  return letters.length > 6 ? `${letters.slice(0, 6).join("")}..` : name;
}

/** From the drive itself down: "/云盘/个人空间/合同/". */
export function driveLocationPath(node: dto.DriveNode): string {
  const names = foldersAround(node).map(({ name }) => name);
  return `/${[translate("common.drive", "云盘"), driveSpaceName(PERSONAL_SPACE), ...names].join("/")}/`;
}

/** Shows what lies around a node of the member's own space. */
export const ownLocationOpen = (node: dto.DriveNode) =>
  locationOpen(PERSONAL_SPACE, foldersAround(node));

/** Shows what lies around the node, for who has come upon it elsewhere. */
export async function nodeLocationOpen(
  node: dto.DriveNode,
  source: FileDetailSource,
): Promise<void> {
  if (node.isInMySpace) return ownLocationOpen(node);
  const id = node.driveNodeBase.driveParentNodeId;
  const isAtTop = !id || id.startsWith("user_root") || source === "MESSAGE_DRIVE_CARD";
  const name = translate(
    "pages.home.drive.file_detail_page.widgets.file_detail_content.in_directory",
    "所在目录",
  );
  const page = nav.topPage;
  const path = !isAtTop && (await isFolderOpen(id)) ? [{ id, name }] : [];
  if (nav.topPage === page) locationOpen(SHARE_SPACE, path);
}

async function isFolderOpen(folderId: string): Promise<boolean> {
  const search = contentOfPlace({ spaceType: SHARE_SPACE, folderId });
  const { value } = await whileLoading(perform(new DriveNodeSearchAction({ search, skip: 0n })));
  return value !== undefined && value.items.length > 0;
}

function locationOpen(spaceType: DriveSpaceType, path: readonly DrivePathEntry[]): void {
  nav.push("/home/drive/normal", { spaceType, path, origin: translate("common.back", "返回") });
}
