/*
 * Shows one found folder or file as a row that can be tapped, and leads to its details page.
 */
import { nav } from "~/base/nav";
import type * as dto from "~/dto";
import { DriveSpaceType } from "~/store/records/enums";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { TapRow } from "~/widgets/TapRow";

interface SearchDriveItemProps {
  readonly found: dto.DriveNodeSearchResp_Result;
  readonly onTap: () => void;
}

/** A folder or file that was found. A tap opens its details. */
export function SearchDriveItem({ found, onTap }: SearchDriveItemProps) {
  const { driveNodeId } = found.node;
  // `onTap` runs before the page is pushed, so the list can note the search while it is still in
  // front.
  const open = () => {
    onTap();
    nav.push("/home/drive/fileDetail", { driveNodeId, source: "SEARCH_GLOBAL_PAGE" });
  };
  return (
    <TapRow onTap={open}>
      <DriveNodeItem {...found} spaceType={DriveSpaceType.PERSONAL_SPACE} />
    </TapRow>
  );
}
