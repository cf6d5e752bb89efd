/*
 * Lays out four sample nodes once for each space type, so the variants of the second line can be
 * compared. The store is filled while the module loads, before any row renders.
 */
import { file, folder, sharedFolder, sharedPicture } from "~/gallery/drive";
import { downloadItemUpdate } from "~/store/entries/download_item";
import { driveDownloadKey } from "~/store/entries/lookup";
import { DriveSpaceType } from "~/store/records/enums";
import { updateState } from "~/store/store";
import { TapRow } from "~/widgets/TapRow";
import { DriveNodeItem } from "./DriveNodeItem";

// Any path other than `undefined` makes useIsDownloaded answer true, so the sample file can show
// its downloaded sign.
updateState((state) =>
  downloadItemUpdate(state, driveDownloadKey(file.node.driveNodeId), { downloadedPath: "/file" }),
);

export const piece = Object.values(DriveSpaceType).map((spaceType) =>
  [folder, sharedFolder, file, sharedPicture].map((result) => (
    <TapRow key={`${spaceType} ${result.node.driveNodeId}`}>
      <DriveNodeItem {...result} spaceType={spaceType} />
    </TapRow>
  )),
);
