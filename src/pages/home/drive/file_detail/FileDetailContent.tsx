/*
 * Shows a node's details in groups of cells: icon, name and size first, then owner, times and
 * location, then sharing and ways to open it. Which cells appear follows from the node's kind, the
 * member's access, the page from which one came and whether the file is downloaded. It loads
 * nothing about the node itself: the caller passes the answer of the access request, and taps go
 * on to pages, actions or helpers.
 */
import { DownloadedFileOpenAction } from "~/actions/media/file_downloads";
import { ImagePreviewOpenAction } from "~/actions/media/media_gallery";
import { fileSizeFormat } from "~/base/file_size";
import { nav } from "~/base/nav";
import { formatTimestamp } from "~/base/time_format";
import { iconEye } from "~/common/icons";
import { openUserCard } from "~/common/UserCardTap";
import { UserNameText } from "~/common/UserNameText";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import * as dto from "~/dto";
import { driveNodeRename } from "~/pages/home/drive/name_edit";
import { driveNodeName, isDriveFolder } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { driveDownloadKey } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { NavCell } from "~/widgets/cell/NavCell";
import { CornerMark } from "~/widgets/drive_node/CornerMark";
import { DriveNodeIcon } from "~/widgets/drive_node/DriveNodeIcon";
import { useIsDownloaded } from "~/widgets/drive_node/useIsDownloaded";
import { useEntry } from "~/widgets/navigator/entry";
import styles from "./FileDetailContent.module.css";
import type { FileDetailSource } from "./FileDetailPage";
import {
  driveLocationPath,
  driveLocationText,
  nodeLocationOpen,
  ownLocationOpen,
} from "./node_location";
import { ShareListCell } from "./ShareListCell";

interface FileDetailContentProps {
  readonly driveNode: dto.DriveNode;
  readonly owner: dto.User;
  /**
   * The sharing group is left out when this is empty. Its cell gets the access entries without the
   * rest of each result.
   */
  readonly resultList: readonly dto.DriveNodeAccessGetResp_Result[];
  /**
   * Decides about the cell that opens the node's location, which is left out for NORMAL_SPACE_PAGE
   * because that listing lies right behind this page.
   */
  readonly source: FileDetailSource;
  /**
   * Set when a listing has the node. It enables renaming and makes the folder link go back to that
   * listing.
   */
  readonly place: DrivePlace | undefined;
}

/** The details in their groups. What can be changed here is left to who may change it. */
export function FileDetailContent(props: FileDetailContentProps) {
  const { driveNode: node, owner, resultList, source, place } = props;
  const { t } = useTranslation("pages.home.drive.file_detail_page.widgets.file_detail_content");
  const isFolder = isDriveFolder(node);
  // Read for folders as well, though size and preview are used for files alone.
  const { file, filePreview } = node.driveNodeBase.file;
  // A preview can hold something other than an image. With an image the icon gets the eye mark and
  // a tap opens the picture; otherwise the cell has no tap.
  const hasPicture = !isFolder && dto.isSet(filePreview, "image");
  // Renaming needs this and a place. If either is lacking, the name cell still reacts to a tap,
  // but driveNodeRename gets undefined as the place.
  const mayRename = node.userAccess >= dto.DriveAccess.DRIVE_ACCESS_WRITE;
  const isDownloaded = useIsDownloaded(node);
  // Downloads are found by a key made from the node's id, and the open action below gets that key
  // instead of the node.
  const downloadKey = driveDownloadKey(node.driveNodeId);
  return (
    <>
      <CellGroup>
        <ListCell
          title={isFolder ? t("directory_icon", "文件夹图标") : t("file_icon", "文件图标")}
          value={
            <CornerMark mark={hasPicture ? iconEye : undefined}>
              <DriveNodeIcon node={node} />
            </CornerMark>
          }
          valueWhole
          showArrow={false}
          onTap={
            hasPicture ? () => emit(new ImagePreviewOpenAction({ image: filePreview })) : undefined
          }
        />
        <ListCell
          title={isFolder ? t("directory_name", "文件夹名称") : t("file_name", "文件名称")}
          value={driveNodeName(node)}
          valueSelectable
          valueMaxLines={3}
          onTap={() => driveNodeRename(node, mayRename ? place : undefined)}
        />
        {!isFolder && (
          <ListCell title={t("file_size", "文件大小")} value={fileSizeFormat(file.size)} />
        )}
      </CellGroup>
      <FactsGroup node={node} owner={owner} isFromListing={place !== undefined} />
      {resultList.length > 0 && (
        <CellGroup>
          <ShareListCell
            entries={resultList.map(({ access }) => access)}
            onTap={() => nav.push("/home/drive/accessUpdate", { driveNodeId: node.driveNodeId })}
          />
        </CellGroup>
      )}
      {source !== "NORMAL_SPACE_PAGE" && (
        <CellGroup>
          <NavCell
            title={
              isFolder
                ? t("open_directory_location", "打开文件夹所在目录")
                : t("open_file_location", "打开文件所在目录")
            }
            tone="primary"
            onTap={() => void nodeLocationOpen(node)}
          />
        </CellGroup>
      )}
      {isDownloaded && (
        <CellGroup>
          <NavCell
            title={t("open_file", "打开文件")}
            tone="primary"
            onTap={() => emit(new DownloadedFileOpenAction({ downloadKey }))}
          />
        </CellGroup>
      )}
    </>
  );
}

interface FactsGroupProps {
  readonly node: dto.DriveNode;
  readonly owner: dto.User;
  /**
   * Derived from whether a place was given, not from source.
   */
  readonly isFromListing: boolean;
}

/** Whose it is, since when, and where it lies. */
function FactsGroup({ node, owner: { userId }, isFromListing }: FactsGroupProps) {
  const { t } = useTranslation("pages.home.drive.file_detail_page.widgets.file_detail_content");
  const twelveHour = useTwelveHour();
  // Takes the bigint timestamps as they are in the node and follows the member's choice of a 12 or
  // 24 hour clock.
  const time = (at: bigint) => formatTimestamp(at, { twelveHour }).full;
  const { driveNodeUpdatedAt, driveNodeCreatedAt } = node.driveNodeBase;
  // The id of this page's own entry, so that closing it doesn't depend on what is on top.
  const { id } = useEntry();
  // Coming from a listing, closing this page is enough to be back in the folder. Otherwise the
  // folder has to be opened.
  const openLocation = () => (isFromListing ? nav.close(id) : ownLocationOpen(node));
  // An empty userId leaves out the owner cell. The location shows just for a node in the member's
  // own space with at least one folder on its path; there the text opens the folder, while the
  // cell's own tap pushes a page with the whole path.
  return (
    <CellGroup>
      {userId && (
        <ListCell
          title={t("owner", "所有者")}
          value={
            <span className={styles.owner}>
              <UserNameText userId={userId} />
            </span>
          }
          showArrow={false}
          onTap={() => openUserCard(userId)}
        />
      )}
      <ListCell
        title={t("update_time", "更新时间")}
        value={time(driveNodeUpdatedAt)}
        valueMaxLines={2}
      />
      <ListCell
        title={t("create_time", "创建时间")}
        value={time(driveNodeCreatedAt)}
        valueMaxLines={2}
      />
      {node.isInMySpace && node.pathNodeList.length > 0 && (
        <ListCell
          title={t("in_directory", "所在目录")}
          value={
            <button type="button" className={styles.folder} onClick={openLocation}>
              {driveLocationText(node)}
            </button>
          }
          showArrow={false}
          className={styles.location}
          onTap={() => nav.push("/home/drive/fileLocation", { location: driveLocationPath(node) })}
        />
      )}
    </CellGroup>
  );
}
