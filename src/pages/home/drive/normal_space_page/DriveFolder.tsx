/*
 * Shows the content of one place in the drive and turns taps, long presses and menus into moves,
 * selection or details. The path gives the folder, the folder and the space give the place, and
 * the place drives the loader whose items feed both the list and the selection. While a selection
 * exists, taps change it instead of opening things, and the frame and the bottom bar follow it.
 * Moves up and down and renames aren't kept here but handed to the owner of the path through
 * callbacks.
 */
import { memo, useCallback, useMemo } from "react";
import { nav } from "~/base/nav";
import type { Translate } from "~/base/text";
import { iconPlusCircle } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { useTransferButton } from "~/pages/home/drive/file_progress/transfer_button";
import { driveNodeDetailOpen, driveNodeMenuShow } from "~/pages/home/drive/node_menu";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import { driveNodeName, isDriveFolder } from "~/store/drive/drive_node";
import type { DrivePathEntry, DrivePlace } from "~/store/drive/drive_place";
import { DriveSpaceType } from "~/store/records/enums";
import { PagedList } from "~/widgets/PagedList";
import { PathBar } from "~/widgets/PathBar";
import { SelectionBar } from "~/widgets/SelectionBar";
import { addMenuShow } from "./add_menu";
import styles from "./DriveFolder.module.css";
import { DriveFolderFrame } from "./DriveFolderFrame";
import { DriveNodeRow } from "./DriveNodeRow";
import { SortChip } from "./SortChip";
import { selectionActions } from "./selection_actions";
import { useDriveContent } from "./useDriveContent";
import { useNodeSelection } from "./useNodeSelection";

interface DriveFolderProps {
  readonly title: string;
  readonly spaceType: DriveSpaceType;
  /** Down to this folder; empty at the top of the space. */
  readonly path: readonly DrivePathEntry[];
  /**
   * Held by the page above, so the folders of a space share one choice and keep it on the way
   * down.
   */
  readonly sortType: dto.DriveSortType | undefined;
  readonly onSort: (sortType: dto.DriveSortType | undefined) => void;
  /** The first step of the path, which leads out of the space. */
  readonly origin: string;
  readonly onEnter: (path: readonly DrivePathEntry[]) => void;
  /** Goes up until the path has so many folders; below zero it leaves the space. */
  readonly onGoUp: (depth: number) => void;
  /** The folder has another name than the path says. */
  readonly onRename: (folder: DrivePathEntry) => void;
  /** Back goes up a step instead of leaving the space. */
  readonly isBackUp: boolean;
  /** Otherwise it waits below the one in view. */
  readonly isCurrent: boolean;
}

/** What lies in a folder, or at the top of a space. */
export const DriveFolder = memo(function DriveFolder(props: DriveFolderProps) {
  const { title, spaceType, path, sortType, onSort, origin, isBackUp, isCurrent } = props;
  const { onEnter, onGoUp, onRename } = props;
  const { t } = useTranslation("pages.home.drive.normal_space_page");
  // The empty string stands for the top of the space. Checks such as `canAdd` and `emptyText` rely
  // on that.
  const folderId = path.at(-1)?.id ?? "";
  // The loader and the callbacks below depend on this object by identity. Built anew in each
  // render, it would make the loader start over each time.
  const place = useMemo(() => ({ spaceType, folderId }), [spaceType, folderId]);
  const list = useDriveContent(place, sortType, isCurrent);
  // Built on the items left after removal, so a node that was moved away or deleted drops out of
  // the selected ones as well.
  const selection = useNodeSelection(list.items);
  const { nodes: selected, toggle } = selection;
  // An empty selection still counts as selecting: after "deselect all" the nodes are an empty
  // array, not undefined, and taps go on toggling.
  const isSelecting = selected !== undefined;
  const isTrash = spaceType === DriveSpaceType.TRASH;

  const tap = useCallback(
    (node: dto.DriveNode) => {
      // Selecting comes first, otherwise a tap meant to add a folder to the selection would enter
      // it.
      if (isSelecting) toggle(node);
      else if (!isDriveFolder(node)) driveNodeDetailOpen(node, place);
      else onEnter([...path, { id: node.driveNodeId, name: driveNodeName(node) }]);
    },
    [isSelecting, toggle, place, path, onEnter],
  );
  const showMenu = useCallback(
    (node: dto.DriveNode, button: HTMLElement) =>
      driveNodeMenuShow(button, { node, place, onSelect: () => toggle(node) }),
    [place, toggle],
  );
  // What others share lies in folders of theirs.
  const canAdd = !isTrash && (folderId !== "" || spaceType === DriveSpaceType.PERSONAL_SPACE);
  // A hook, so it runs in the trash too, where its button is left out below.
  const transfers = useTransferButton();
  const add = {
    icon: iconPlusCircle,
    label: t("add", "添加"),
    // The menu offers the details just for a folder, so `folderId` isn't empty there. The place
    // handed over is where the folder itself lies: for the path A, B it is A, and for A alone it
    // is the top, given as an empty id.
    onTap: (button: HTMLElement) =>
      addMenuShow(button, place, () =>
        nav.push("/home/drive/fileDetail", {
          driveNodeId: folderId,
          source: "NORMAL_SPACE_PAGE",
          place: { spaceType, folderId: path.at(-2)?.id ?? "" },
          onNamed: (name) => onRename({ id: folderId, name }),
          onGone: () => onGoUp(path.length - 1),
        }),
      ),
  };
  // The path bar puts two steps before the folders, hence `index - 1`: step 0 gives -1 and leaves
  // the space, step 1 gives 0, its top, and step 2 gives 1, the first folder.
  return (
    <DriveFolderFrame
      title={title}
      selection={selection}
      onBack={isCurrent && isBackUp ? () => onGoUp(path.length - 1) : undefined}
      actions={[...(isTrash ? [] : [transfers]), ...(canAdd ? [add] : [])]}
    >
      <div className={styles.way}>
        <PathBar
          isShort
          steps={[origin, driveSpaceName(spaceType), ...path.map(({ name }) => name || "-")]}
          onTap={(index) => onGoUp(index - 1)}
        />
        <SortChip sortType={sortType} onChoose={onSort} />
      </div>
      <PagedList list={list} emptyText={emptyText(place, t)}>
        {(result) => (
          <DriveNodeRow
            result={result}
            spaceType={spaceType}
            checked={isSelecting ? selection.has(result.node.driveNodeId) : undefined}
            onTap={isTrash && !isSelecting ? undefined : tap}
            onPress={toggle}
            onMenu={isTrash ? undefined : showMenu}
          />
        )}
      </PagedList>
      <SelectionBar
        isOpen={isSelecting}
        actions={selectionActions(selected ?? [], place, selection.end)}
      />
    </DriveFolderFrame>
  );
});

/**
 * A folder's text goes before that of its space, so an empty folder in the personal space isn't
 * called an empty space.
 */
function emptyText({ spaceType, folderId }: DrivePlace, t: Translate): string {
  if (folderId) return t("directory.empty", "文件夹为空");
  switch (spaceType) {
    case DriveSpaceType.PERSONAL_SPACE:
      return t("personal_space.empty", "个人空间为空");
    case DriveSpaceType.SHARE_SPACE:
      return t("share_space.empty", "共享空间为空");
    case DriveSpaceType.TRASH:
      return t("trash.empty", "回收站为空");
  }
}
