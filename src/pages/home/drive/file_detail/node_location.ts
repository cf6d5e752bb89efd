/** Where a folder or file lies, in words and as a listing. */
import { contentOfPlace, DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { translate } from "~/base/text";
import { whileLoading } from "~/base/while_loading";
import type * as dto from "~/dto";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import { type DrivePathEntry, drivePathOf } from "~/store/drive/drive_place";
import { DriveSpaceType } from "~/store/records/enums";
import { perform } from "~/store/store";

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

/** So begin the ids that the server gives to the tops of spaces, which are closed to all but their owners. */
const SPACE_TOP_ID = "user_root";

/**
 * Shows what lies around the node, for who has come upon it elsewhere. When the folder around it is closed to
 * them, it stands at the top of the shared space.
 */
export async function nodeLocationOpen(node: dto.DriveNode): Promise<void> {
  if (node.isInMySpace) return ownLocationOpen(node);
  const folderId = node.driveNodeBase.driveParentNodeId;
  const isAtTop = !folderId || folderId.startsWith(SPACE_TOP_ID);
  if (isAtTop) return locationOpen(SHARE_SPACE, []);

  const search = contentOfPlace({ spaceType: SHARE_SPACE, folderId });
  const page = nav.topPage;
  const found = await whileLoading(perform(new DriveNodeSearchAction({ search, skip: 0n })));
  if (nav.topPage !== page) return;
  const isLost = !found.ok && !found.reason;
  if (isLost) return showOperationError();
  const name = translate(
    "pages.home.drive.file_detail_page.widgets.file_detail_content.in_directory",
    "所在目录",
  );
  locationOpen(SHARE_SPACE, found.value?.items.length ? [{ id: folderId, name }] : []);
}

function locationOpen(spaceType: DriveSpaceType, path: readonly DrivePathEntry[]): void {
  nav.push("/home/drive/normal", { spaceType, path, origin: translate("common.back", "返回") });
}
