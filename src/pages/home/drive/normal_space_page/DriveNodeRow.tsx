/*
 * Draws one node of a listing and passes taps, long presses and the menu button on to its owner
 * together with the node. What the row offers depends on which callbacks and which `checked` value
 * it gets, so it holds no state of its own.
 */
import { memo } from "react";
import { IconButton } from "~/common/IconButton";
import { iconMore } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useLongPress } from "~/common/useLongPress";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import type { DriveSpaceType } from "~/store/records/enums";
import { CheckMark } from "~/widgets/CheckMark";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { TapRow } from "~/widgets/TapRow";
import styles from "./DriveNodeRow.module.css";

interface DriveNodeRowProps {
  readonly result: dto.DriveNodeSearchResp_Result;
  readonly spaceType: DriveSpaceType;
  /** Absent while nothing is being selected. */
  readonly checked: boolean | undefined;
  /** Absent where it would do nothing. */
  readonly onTap: ((node: dto.DriveNode) => void) | undefined;
  /**
   * Given in the trash as well, where a plain tap does nothing: a long press is the way to begin
   * selecting there.
   */
  readonly onPress: (node: dto.DriveNode) => void;
  /** Absent where a node has no menu. */
  readonly onMenu: ((node: dto.DriveNode, button: HTMLElement) => void) | undefined;
}

/** A folder or file of a listing. */
export const DriveNodeRow = memo(function DriveNodeRow(props: DriveNodeRowProps) {
  // The callbacks take the node as an argument, so one function serves all rows and `memo` can
  // skip those whose props stay the same.
  const { result, spaceType, checked, onTap, onPress, onMenu } = props;
  const { t } = useTranslation("common");
  const { node } = result;
  // `checked` has three states: undefined hides the mark, while false shows an empty one.
  return (
    <TapRow
      checked={checked}
      press={useLongPress(() => onPress(node))}
      onTap={onTap && (() => onTap(node))}
      buttons={
        onMenu && (
          <IconButton
            className={styles.more}
            icon={iconMore}
            size={scaledFontSize(24)}
            label={t("common.more", "更多")}
            onTap={(button) => onMenu(node, button)}
          />
        )
      }
    >
      {checked !== undefined && <CheckMark checked={checked} />}
      <DriveNodeItem {...result} spaceType={spaceType} />
    </TapRow>
  );
});
