import { memo } from "react";
import type * as dto from "~/dto";
import type { DriveSpaceType } from "~/store/records/enums";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { TapRow } from "~/widgets/TapRow";

interface DriveNodeRowProps {
  readonly result: dto.DriveNodeSearchResp_Result;
  readonly spaceType: DriveSpaceType;
  readonly onOpen: (node: dto.DriveNode) => void;
}

/** A folder or file of a listing. */
export const DriveNodeRow = memo(function DriveNodeRow(props: DriveNodeRowProps) {
  const { result, spaceType, onOpen } = props;
  return (
    <TapRow onTap={() => onOpen(result.node)}>
      <DriveNodeItem result={result} spaceType={spaceType} />
    </TapRow>
  );
});
