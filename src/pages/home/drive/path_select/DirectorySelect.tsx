/*
 * Lists the folders of one place, so that the member can go down to a target folder. The place
 * sets what is loaded, and a tap hands the folder on as a new place in the same space; the owner
 * keeps the path and shows the next level.
 */
import { contentOfPlace, DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { driveNodeName } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { PagedList } from "~/widgets/PagedList";
import { TapRow } from "~/widgets/TapRow";
import { useReloadOnReturn } from "~/widgets/useReloadOnReturn";

/** A folder, or the top of a space. */
export interface NamedPlace extends DrivePlace {
  /**
   * For display: it fills the text of an empty folder, while loading goes by space and id.
   */
  readonly name: string;
}

interface DirectorySelectProps {
  readonly place: NamedPlace;
  readonly onEnter: (folder: NamedPlace) => void;
}

/** The folders that lie in a place. */
export function DirectorySelect({ place, onEnter }: DirectorySelectProps) {
  // Taken apart so that the loader depends on plain values. A new object for the same folder
  // doesn't make it start over.
  const { spaceType, folderId, name } = place;
  const { t } = useTranslation("pages.home.drive.drive_path_select.directory_select");
  const list = usePagedLoader(
    {
      load: (skip, limit) => {
        const content = contentOfPlace({ spaceType, folderId });
        // Leaves files out in the request itself. Filtering after loading would give pages with
        // fewer rows than asked for, or none.
        const typeFilter = [dto.DriveNodeType.DRIVE_DIRECTORY];
        return new DriveNodeSearchAction({ search: { ...content, typeFilter, limit }, skip });
      },
      keyOf: ({ node }) => node.driveNodeId,
    },
    [spaceType, folderId],
  );
  useReloadOnReturn(list);
  return (
    <PagedList
      list={list}
      emptyText={t("move_to_this_file", "移动到 {{directory}} 文件夹", {
        variables: { directory: name },
      })}
    >
      {(result) => (
        <TapRow
          onTap={() =>
            onEnter({
              spaceType,
              folderId: result.node.driveNodeId,
              name: driveNodeName(result.node),
            })
          }
        >
          <DriveNodeItem {...result} spaceType={spaceType} />
        </TapRow>
      )}
    </PagedList>
  );
}
