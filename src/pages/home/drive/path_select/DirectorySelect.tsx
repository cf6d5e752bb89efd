import { contentOfPlace, DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import { driveNodeName } from "~/store/drive/drive_node";
import type { DrivePathEntry } from "~/store/drive/drive_place";
import type { DriveSpaceType } from "~/store/records/enums";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { PagedList } from "~/widgets/PagedList";
import { TapRow } from "~/widgets/TapRow";

interface DirectorySelectProps {
  readonly spaceType: DriveSpaceType;
  /** Absent at the top of the space. */
  readonly folder: DrivePathEntry | undefined;
  readonly onEnter: (folder: DrivePathEntry) => void;
}

/** The folders that lie in one. */
export function DirectorySelect({ spaceType, folder, onEnter }: DirectorySelectProps) {
  const { t } = useTranslation("pages.home.drive.drive_path_select.directory_select");
  const folderId = folder?.id ?? "";
  const list = usePagedLoader(
    {
      load: (skip) => {
        const content = contentOfPlace({ spaceType, folderId });
        const typeFilter = [dto.DriveNodeType.DRIVE_DIRECTORY];
        return new DriveNodeSearchAction({ search: { ...content, typeFilter }, skip });
      },
      keyOf: ({ node }) => node.driveNodeId,
    },
    [spaceType, folderId],
  );
  const directory = folder?.name ?? driveSpaceName(spaceType);
  return (
    <PagedList
      list={list}
      emptyText={t("move_to_this_file", "移动到 {{directory}} 文件夹", {
        variables: { directory },
      })}
    >
      {(result) => (
        <TapRow
          onTap={() => onEnter({ id: result.node.driveNodeId, name: driveNodeName(result.node) })}
        >
          <DriveNodeItem {...result} spaceType={spaceType} />
        </TapRow>
      )}
    </PagedList>
  );
}
