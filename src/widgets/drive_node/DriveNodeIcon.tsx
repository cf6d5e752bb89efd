/*
 * Chooses between three pictures of a drive node: the folder icon, the image preview, or an icon
 * by mime type and name. Folders are ruled out first, since the steps after that read the node's
 * file.
 */
import { AvatarImage } from "~/common/AvatarImage";
import { FileTypeIcon } from "~/common/FileTypeIcon";
import { scaledFontSize } from "~/common/scale";
import * as dto from "~/dto";
import { driveNodeName, isDriveFolder } from "~/store/drive/drive_node";
import { DriveFolderIcon } from "./DriveFolderIcon";

interface DriveNodeIconProps {
  readonly node: dto.DriveNode;
  readonly size?: number;
}

/** A folder, the picture that a file is, or else its type. */
export function DriveNodeIcon({ node, size = 48 }: DriveNodeIconProps) {
  // The size goes on unscaled because DriveFolderIcon scales it itself; scaling here too would
  // apply it twice.
  if (isDriveFolder(node)) return <DriveFolderIcon folder={node} size={size} />;
  const { file, filePreview } = node.driveNodeBase.file;
  if (dto.isSet(filePreview, "image")) {
    return <AvatarImage image={filePreview} size={scaledFontSize(size)} radius={4} fit="cover" />;
  }
  const fileName = driveNodeName(node);
  return <FileTypeIcon mimeType={file.mime} fileName={fileName} size={scaledFontSize(size)} />;
}
