/*
 * Builds the content of a drive row: an icon, the name and a second line that depends on the space
 * being listed. DriveNodeItem settles the space once and passes an owner down for the shared space
 * alone, so DriveNodeDetail needs no knowledge of spaces. The size of a file is reached from both,
 * directly in the trash and through DriveNodeDetail elsewhere.
 */
import { fileSizeFormat } from "~/base/file_size";
import { formatTimestamp } from "~/base/time_format";
import { HighlightTextView } from "~/common/HighlightTextView";
import { iconCheckCircleFill, iconShareExternal } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import type * as dto from "~/dto";
import { driveNodeName, isDriveFolder } from "~/store/drive/drive_node";
import { userBaseLocalizedName } from "~/store/entries/display_name";
import { DriveSpaceType } from "~/store/records/enums";
import { NameLines } from "~/widgets/NameLines";
import { CornerMark } from "./CornerMark";
import { DriveNodeIcon } from "./DriveNodeIcon";
import styles from "./DriveNodeItem.module.css";
import { useIsDownloaded } from "./useIsDownloaded";

interface DriveNodeItemProps {
  readonly node: dto.DriveNode;
  /** Named in the shared space alone. */
  readonly owner?: dto.User;
  /** Marks in the name what a search has found. */
  readonly highlightText?: dto.HighlightText;
  /** Where it is listed decides what the second line tells. */
  readonly spaceType: DriveSpaceType;
}

/** A folder or file as all lists show it, inside of a row: `<DriveNodeItem {...result} spaceType={…} />`. */
export function DriveNodeItem({ node, owner, highlightText, spaceType }: DriveNodeItemProps) {
  const isFolder = isDriveFolder(node);
  // A highlight without positions counts as none, and the row falls back to the node's own name.
  const isMarked = highlightText && highlightText.positionList.length > 0;
  // In the trash a file shows its size alone and a folder has no second line. Elsewhere the owner
  // is dropped unless this is the shared space, even when the caller passed one.
  const detail =
    spaceType === DriveSpaceType.TRASH ? (
      !isFolder && <FileSize node={node} />
    ) : (
      <DriveNodeDetail
        node={node}
        sharedBy={spaceType === DriveSpaceType.SHARE_SPACE ? owner : undefined}
      />
    );
  // Shared folders get no corner mark, as DriveFolderIcon already gives them an icon of their own.
  return (
    <>
      <CornerMark mark={node.isShare && !isFolder ? iconShareExternal : undefined}>
        <DriveNodeIcon node={node} />
      </CornerMark>
      <NameLines
        name={isMarked ? <HighlightTextView highlight={highlightText} /> : driveNodeName(node)}
        detail={detail}
      />
    </>
  );
}

interface DriveNodeDetailProps {
  readonly node: dto.DriveNode;
  /**
   * When set, the line names this owner beside the time and leaves the size out; the downloaded
   * sign can still follow.
   */
  readonly sharedBy: dto.User | undefined;
}

/** When it was changed last, or whose it is; of a file also its size, and whether it is on this device. */
function DriveNodeDetail({ node, sharedBy }: DriveNodeDetailProps) {
  const { t } = useTranslation("pages.home.drive.normal_space.widgets.drive_file_item");
  const twelveHour = useTwelveHour();
  // Called for folders as well, since hooks have to run on every render; for a folder it starts no
  // look into the storage.
  const isDownloaded = useIsDownloaded(node);
  const { driveNodeUpdatedAt, driveNodeCreatedAt } = node.driveNodeBase;
  // `||` rather than `??`, so an update time of zero also gives way to the time of creation.
  const time = formatTimestamp(driveNodeUpdatedAt || driveNodeCreatedAt, { twelveHour }).full;
  return (
    <span className={styles.detail}>
      <span className={styles.time}>
        {sharedBy
          ? t("shared_by", "{{ownerName}} 共享于 {{data}}", {
              variables: { ownerName: userBaseLocalizedName(sharedBy.userBase), data: time },
            })
          : time}
      </span>
      {!sharedBy && !isDriveFolder(node) && <FileSize node={node} />}
      {isDownloaded && (
        <span className={styles.downloaded}>
          <LmIcon icon={iconCheckCircleFill} size={scaledFontSize(16)} />
          {t("downloaded", "已下载")}
        </span>
      )}
    </span>
  );
}

/**
 * Reads the node's file without a check, so callers rule out folders first.
 */
function FileSize({ node }: { node: dto.DriveNode }) {
  return <span>{fileSizeFormat(node.driveNodeBase.file.file.size)}</span>;
}
