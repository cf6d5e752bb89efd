import { madeOnce } from "~/actions/made_once";
import { throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { DriveSpaceType } from "~/store/records/enums";
import { registerReducer } from "~/store/store";
import { driveFileFind } from "./drive_node_arrival";
import { changing } from "./drive_node_changes";

/** Puts a file that came with a message into a folder as well. */
export class DriveFileSaveAction extends action<{
  file: dto.File;
  /** Empty at the top of the member's own space. */
  folderId: string;
}>() {}

export function driveFileSaveReducersRegister() {
  registerReducer(DriveFileSaveAction, async ({ file, folderId }) => {
    const place = { spaceType: DriveSpaceType.PERSONAL_SPACE, folderId };
    const driveNodeBase = {
      driveParentNodeId: folderId,
      driveNodeType: dto.DriveNodeType.DRIVE_FILE,
      file: { file },
    };
    await changing([place], () =>
      madeOnce(
        `drive file ${folderId} ${file.uri}`,
        async () => (await throwingApiClient.driveNodeCreate({ driveNodeBase })).driveNode,
        (sinceMs) => driveFileFind(place, file, sinceMs),
      ),
    );
  });
}
