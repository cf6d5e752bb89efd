/*
 * Builds the popup menu for one folder or file and opens its detail page. The entries are put
 * together when the menu is shown, from the member's access, the kind of node and the options of
 * the caller. Each entry hands its work to a neighbouring module or to a page, and those that take
 * the node away report back through onGone.
 */
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import {
  iconDelete,
  iconEdit,
  iconExport,
  iconInfoCircle,
  iconPopupMenuChoose,
  iconShareExternal,
  iconUserGroup,
} from "~/common/icons";
import * as dto from "~/dto";
import { canManageNode, isDriveFolder } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { isInQuickAccess } from "~/store/drive/quick_access";
import { currentState } from "~/store/store";
import { type PopupEntry, popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import type { Anchor } from "~/widgets/popup_menu/PopupPanel";
import { driveFileEntry } from "./file_operations";
import { driveNodeRename } from "./name_edit";
import { driveNodesMove } from "./node_move";
import { driveNodesTrash } from "./node_operations";
import { driveNodeShare } from "./node_share";
import { quickAccessEntry } from "./quick_access_change";

interface NodeMenuOptions {
  readonly node: dto.DriveNode;
  /** Where it lies. */
  readonly place: DrivePlace;
  /** Begins to select several, with this one. Lists alone have that. */
  readonly onSelect?: () => void;
  /** It lies elsewhere now, or in the trash. */
  readonly onGone?: () => void;
}

const t = translator("pages.home.drive.widgets.file_popup_menu");

/** Offers what can be done with a folder or file. What the member may not do is greyed out. */
export function driveNodeMenuShow(anchor: Anchor, options: NodeMenuOptions): void {
  void popupMenuShow(anchor, nodeMenu(options));
}

function nodeMenu({ node, place, onSelect, onGone }: NodeMenuOptions): PopupEntry[] {
  // Two separate rights: managing governs sharing, moving, access and deleting, while write access
  // is what renaming asks for. The levels are compared by order, so a higher one than write will
  // do too.
  const mayManage = canManageNode(node);
  const mayWrite = node.userAccess >= dto.DriveAccess.DRIVE_ACCESS_WRITE;
  // Wraps an operation so that onGone runs only when it gives true. If the member backs out or it
  // fails, the node is still in its place and the caller hears nothing.
  const thenGone = (operation: () => Promise<boolean>) => async () => {
    if (await operation()) onGone?.();
  };
  // Undefined, as for a file, leaves the quick access entry out. False keeps the entry, for a
  // folder that isn't included yet, so the check below must compare with undefined. The store is
  // read once, as the menu is built.
  const isIncluded = isDriveFolder(node) ? isInQuickAccess(currentState(), node) : undefined;
  const { driveNodeId } = node;
  return [
    {
      label: t("common.share", "分享"),
      icon: iconShareExternal,
      disabled: !mayManage,
      onTap: () => void driveNodeShare(node),
    },
    {
      label: t("move_to", "移动到"),
      icon: iconExport,
      disabled: !mayManage,
      onTap: thenGone(() => driveNodesMove([node])),
    },
    ...(isDriveFolder(node) ? [] : [driveFileEntry(node)]),
    ...(isIncluded === undefined ? [] : [quickAccessEntry(node, isIncluded)]),
    {
      label: t("rename", "重命名"),
      icon: iconEdit,
      disabled: !mayWrite,
      // The place has to go along: without it driveNodeRename only shows the name and offers no
      // saving.
      onTap: () => driveNodeRename(node, place),
    },
    {
      label: t("access_update", "权限设置"),
      icon: iconUserGroup,
      disabled: !mayManage,
      onTap: () => nav.push("/home/drive/accessUpdate", { driveNodeId }),
    },
    ...(onSelect
      ? [
          {
            label: t("detail_info", "详细信息"),
            icon: iconInfoCircle,
            // Tied to onSelect like the entry after it, so a menu opened without onSelect offers
            // neither details nor selection.
            onTap: () => driveNodeDetailOpen(node, place),
          },
        ]
      : []),
    ...(onSelect
      ? [{ label: t("common.multi_select", "多选"), icon: iconPopupMenuChoose, onTap: onSelect }]
      : []),
    {
      label: t("common.delete", "删除"),
      icon: iconDelete,
      disabled: !mayManage,
      onTap: thenGone(() => driveNodesTrash([node], place)),
    },
  ];
}

/** Shows all there is to know about a folder or file of a listing. */
export function driveNodeDetailOpen({ driveNodeId }: dto.DriveNode, place: DrivePlace): void {
  // Only the id of the node goes to the page, together with the place it was opened from.
  nav.push("/home/drive/fileDetail", { driveNodeId, source: "NORMAL_SPACE_PAGE", place });
}
