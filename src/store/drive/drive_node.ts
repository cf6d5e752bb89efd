import { plainName } from "~/base/plain_name";
import * as dto from "~/dto";

export const isDriveFolder = ({ driveNodeBase }: dto.DriveNode) =>
  driveNodeBase.driveNodeType === dto.DriveNodeType.DRIVE_DIRECTORY;

/** As it shows. To write it elsewhere take the name as it is stored. */
export function driveNodeName(node: dto.DriveNode): string {
  const { directory, file } = node.driveNodeBase;
  return plainName(isDriveFolder(node) ? directory.directoryName : file.file.filename);
}

/** Managing includes sharing, moving, renaming and deleting. */
export const canManageNode = ({ userAccess }: Pick<dto.DriveNode, "userAccess">) =>
  userAccess >= dto.DriveAccess.DRIVE_ACCESS_MANAGE;
