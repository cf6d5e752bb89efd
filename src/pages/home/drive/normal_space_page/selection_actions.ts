/*
 * Builds the buttons of the selection bar from the selected nodes and their place. The trash has
 * its own pair, restore and delete for good; elsewhere there are share, move, download and delete.
 * Buttons that don't fit the selection are disabled rather than left out, so the bar keeps its
 * shape while the member selects.
 */
import { translator } from "~/base/text";
import {
  iconDelete,
  iconDownload,
  iconExport,
  iconRestore,
  iconShareExternal,
} from "~/common/icons";
import type * as dto from "~/dto";
import { driveFilesDownload } from "~/pages/home/drive/file_operations";
import { driveNodesMove } from "~/pages/home/drive/node_move";
import {
  driveNodesRemove,
  driveNodesRestore,
  driveNodesTrash,
} from "~/pages/home/drive/node_operations";
import { driveNodeShare } from "~/pages/home/drive/node_share";
import { canManageNode, isDriveFolder } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { DriveSpaceType } from "~/store/records/enums";
import type { SelectionAction } from "~/widgets/SelectionBar";

const t = translator("pages.home.drive.normal_space.widgets.multi_select_footer_bar");

/** What can be done with the selected ones together. `onDone` follows what ends the selecting. */
export function selectionActions(
  nodes: readonly dto.DriveNode[],
  place: DrivePlace,
  onDone: () => void,
): SelectionAction[] {
  /** An operation gives false when the member or the server didn't want it. */
  const thenDone = (operation: () => Promise<boolean>) => async () => {
    // After false the selection stays, so the member can try again without picking the nodes anew.
    if (await operation()) onDone();
  };
  const isEmpty = nodes.length === 0;
  if (place.spaceType === DriveSpaceType.TRASH) {
    return [
      {
        icon: iconRestore,
        label: t("restore", "恢复"),
        disabled: isEmpty,
        onTap: thenDone(() => driveNodesRestore(nodes)),
      },
      {
        icon: iconDelete,
        label: t("delete_permanently", "彻底删除"),
        disabled: isEmpty,
        onTap: thenDone(() => driveNodesRemove(nodes)),
      },
    ];
  }
  // `every` is true for an empty list, so emptiness has to be ruled out first. One node the member
  // can't manage blocks sharing, moving and deleting for all.
  const mayManage = !isEmpty && nodes.every(canManageNode);
  const [first] = nodes;
  // Ends the selecting at once, without waiting for a result as the others do.
  const download = () => {
    driveFilesDownload(nodes);
    onDone();
  };
  // A file and a folder, both manageable, can be moved or deleted together. Sharing is off because
  // it takes a single node, and downloading because of the folder.
  return [
    {
      icon: iconShareExternal,
      label: t("common.share", "分享"),
      disabled: !mayManage || nodes.length > 1,
      onTap: thenDone(async () => first !== undefined && driveNodeShare(first)),
    },
    {
      icon: iconExport,
      label: t("move_to", "移动到"),
      disabled: !mayManage,
      onTap: thenDone(() => driveNodesMove(nodes)),
    },
    {
      icon: iconDownload,
      label: t("common.download", "下载"),
      disabled: isEmpty || nodes.some(isDriveFolder),
      onTap: download,
    },
    {
      icon: iconDelete,
      label: t("common.delete", "删除"),
      disabled: !mayManage,
      onTap: thenDone(() => driveNodesTrash(nodes, place)),
    },
  ];
}
