/*
 * Draws one cell for a drive space, with icon and colour class picked by space type and the tap
 * left to the caller.
 */
import { iconDelete, iconUser, iconUserGroup } from "~/common/icons";
import { DriveSpaceType } from "~/store/records/enums";
import { ListCell } from "~/widgets/cell/ListCell";
import styles from "./DriveSpaceCell.module.css";
import { driveSpaceName } from "./space_names";

/**
 * Spread into ListCell as its props. A space type without an entry here would give a cell with
 * neither icon nor class.
 */
const looks = {
  [DriveSpaceType.PERSONAL_SPACE]: { icon: iconUser, className: styles.personal },
  [DriveSpaceType.SHARE_SPACE]: { icon: iconUserGroup, className: styles.shared },
  [DriveSpaceType.TRASH]: { icon: iconDelete, className: styles.trash },
};

interface DriveSpaceCellProps {
  readonly spaceType: DriveSpaceType;
  readonly onTap: () => void;
}

/** The way into a space of the drive. */
export function DriveSpaceCell({ spaceType, onTap }: DriveSpaceCellProps) {
  return <ListCell {...looks[spaceType]} title={driveSpaceName(spaceType)} onTap={onTap} />;
}
