/*
 * Shows a dialog with the drive nodes that went to the personal space because their old folder is
 * missing or closed to the member. It keeps no state and moves nothing itself: the nodes come from
 * the caller, and the single button calls onClose.
 */
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { DriveSpaceType } from "~/store/records/enums";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { DialogButtons, DialogFrame } from "~/widgets/lm_dialog/DialogFrame";
import styles from "./TrashFileConfirmDialog.module.css";

interface TrashFileConfirmDialogProps {
  /**
   * The rows are keyed by driveNodeId, so a node should be in here once.
   */
  readonly nodes: readonly dto.DriveNode[];
  /**
   * There is no button to cancel, as the text speaks of a move already made.
   */
  readonly onClose: () => void;
}

/** Says what has come to the top of one's own space when it left the trash. */
export function TrashFileConfirmDialog({ nodes, onClose }: TrashFileConfirmDialogProps) {
  const { t } = useTranslation("pages.home.drive.normal_space.widgets.trash_file_confirm_dialog");
  const label = t("common.confirm", "确定");
  return (
    <DialogFrame
      title={t("tips", "温馨提示")}
      buttons={<DialogButtons buttons={[{ label, tone: "primary", onTap: onClose }]} />}
    >
      {t("move_to_person_space_info", '由于原目录不存在或缺少权限，以下项目已移动到"个人空间"：')}
      <ul className={styles.nodes}>
        {nodes.map((node) => (
          <li key={node.driveNodeId} className={styles.node}>
            <DriveNodeItem node={node} spaceType={DriveSpaceType.TRASH} />
          </li>
        ))}
      </ul>
    </DialogFrame>
  );
}
