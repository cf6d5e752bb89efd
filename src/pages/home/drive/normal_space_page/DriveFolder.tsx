import { useCallback } from "react";
import { contentOfPlace, DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { iconFilter } from "~/common/icons";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import { driveNodeName, isDriveFolder } from "~/store/drive/drive_node";
import { type DrivePathEntry, drivePlaceChanges } from "~/store/drive/drive_place";
import { DriveSpaceType } from "~/store/records/enums";
import { PagedList } from "~/widgets/PagedList";
import { PathBar } from "~/widgets/PathBar";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchFilterChip } from "~/widgets/search_filter/SearchFilterChip";
import styles from "./DriveFolder.module.css";
import { DriveNodeRow } from "./DriveNodeRow";
import { sortChoose, sortOf } from "./sort_choice";

interface DriveFolderProps {
  readonly title: string;
  readonly spaceType: DriveSpaceType;
  /** Down to this folder; empty at the top of the space. */
  readonly path: readonly DrivePathEntry[];
  readonly sortType: dto.DriveSortType | undefined;
  readonly onSort: (sortType: dto.DriveSortType | undefined) => void;
  /** The first step of the path, which leads out of the space. */
  readonly origin: string;
  readonly onEnter: (folder: DrivePathEntry) => void;
  /** Goes up until the path has so many folders; below zero it leaves the space. */
  readonly onGoUp: (depth: number) => void;
  /** Back goes up a step instead of leaving the space. */
  readonly isBackUp: boolean;
}

/** What lies in a folder, or at the top of a space. */
export function DriveFolder(props: DriveFolderProps) {
  const { title, spaceType, path, sortType, onSort, origin, onEnter, onGoUp, isBackUp } = props;
  const { t } = useTranslation("pages.home.drive.normal_space_page");
  const folderId = path.at(-1)?.id ?? "";
  const changes = useStoreSelector(
    (state) => drivePlaceChanges(state, { spaceType, folderId }),
    [spaceType, folderId],
  );
  const list = usePagedLoader(
    {
      load: (skip) => {
        const search = contentOfPlace({ spaceType, folderId }, sortType);
        return new DriveNodeSearchAction({ search, skip });
      },
      keyOf: ({ node }) => node.driveNodeId,
      refreshOn: changes,
    },
    [spaceType, folderId, sortType],
  );

  const open = useCallback(
    (node: dto.DriveNode) => {
      if (spaceType === DriveSpaceType.TRASH || !isDriveFolder(node)) return;
      onEnter({ id: node.driveNodeId, name: driveNodeName(node) });
    },
    [spaceType, onEnter],
  );
  const emptyTexts = {
    [DriveSpaceType.PERSONAL_SPACE]: t("personal_space.empty", "个人空间为空"),
    [DriveSpaceType.SHARE_SPACE]: t("share_space.empty", "共享空间为空"),
    [DriveSpaceType.TRASH]: t("trash.empty", "回收站为空"),
  };
  return (
    <PageNavBar
      title={title}
      onBack={isBackUp ? () => onGoUp(path.length - 1) : undefined}
      background="var(--lm-color-bg-1)"
    >
      <div className={styles.way}>
        <PathBar
          isShort
          steps={[origin, driveSpaceName(spaceType), ...path.map(({ name }) => name || "-")]}
          onTap={(index) => onGoUp(index - 1)}
        />
        <SortChip sortType={sortType} onChoose={onSort} />
      </div>
      <PagedList
        list={list}
        emptyText={folderId ? t("directory.empty", "文件夹为空") : emptyTexts[spaceType]}
      >
        {(result) => <DriveNodeRow result={result} spaceType={spaceType} onOpen={open} />}
      </PagedList>
    </PageNavBar>
  );
}

interface SortChipProps {
  /** Absent until something is chosen: then it goes by name. */
  readonly sortType: dto.DriveSortType | undefined;
  readonly onChoose: (sortType: dto.DriveSortType | undefined) => void;
}

function SortChip({ sortType, onChoose }: SortChipProps) {
  const { t } = useTranslation("pages.home.drive.access_update_page.widgets.search_menu");
  const sort = sortOf(sortType);
  const choose = async () => {
    const chosen = await sortChoose(sortType);
    if (chosen !== undefined) onChoose(chosen);
  };
  return (
    <SearchFilterChip
      icon={sort?.icon ?? iconFilter}
      label={t("sort", "排序")}
      chosen={sort?.field}
      onTap={() => void choose()}
      onClear={() => onChoose(undefined)}
    />
  );
}
