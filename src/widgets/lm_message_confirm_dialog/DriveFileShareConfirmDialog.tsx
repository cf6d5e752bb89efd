/*
 * Asks for an access level and whether to notify, before files of the drive are shared.
 * `openDriveShareConfirm` shows the dialog and hands its closing function on as `onDecision`, so
 * the decision given there becomes the result of the promise. Until then both settings live only
 * in the dialog's state.
 */
import { useState } from "react";
import { accessLevelText } from "~/common/access_level";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useTranslation } from "~/common/useTranslation";
import { DriveAccess } from "~/dto";
import { ListCell } from "~/widgets/cell/ListCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import styles from "./DriveFileShareConfirmDialog.module.css";
import { MessageConfirmFrame } from "./MessageConfirmFrame";

export interface DriveShareDecision {
  /** What they may do with the files. */
  readonly access: DriveAccess;
  /** Whether each chat gets a message about it. */
  readonly sendMessageNotification: boolean;
}

/**
 * Asks what those may do with whom files of the drive are shared. Nothing when they aren't to be shared. Another
 * try begins with what was decided before.
 */
export function openDriveShareConfirm(
  chats: readonly ChatSelectorItem[],
  before?: DriveShareDecision,
): Promise<DriveShareDecision | undefined> {
  // Cancelling closes without a value, as the back key does, so the caller sees `undefined` in
  // both cases.
  return showAppDialog<DriveShareDecision>((close) => (
    <DriveFileShareConfirmDialog chats={chats} before={before} onDecision={close} />
  ));
}

interface DriveFileShareConfirmDialogProps {
  readonly chats: readonly ChatSelectorItem[];
  readonly before: DriveShareDecision | undefined;
  readonly onDecision: (decision?: DriveShareDecision) => void;
}

function DriveFileShareConfirmDialog(props: DriveFileShareConfirmDialogProps) {
  const { chats, before, onDecision } = props;
  const { t } = useTranslation("widgets.lm_dialog.drive_file_share_confirm_dialog");
  // Starts from the earlier decision or, without one, from reading only. State takes its first
  // value just once, so a later change of `before` would not show.
  const [access, setAccess] = useState(before?.access ?? DriveAccess.DRIVE_ACCESS_READ);
  const [sendMessageNotification, setNotification] = useState(
    before?.sendMessageNotification ?? false,
  );
  // If `before` holds a level that isn't listed here, the cell still shows its text, but no entry
  // in the sheet is checked.
  const choices = [
    DriveAccess.DRIVE_ACCESS_MANAGE,
    DriveAccess.DRIVE_ACCESS_WRITE,
    DriveAccess.DRIVE_ACCESS_READ,
  ];
  // The entries are built anew at each tap, so the check mark follows the present choice. With
  // reading chosen, only the third entry is checked and "primary".
  const choose = () =>
    showActionSheet(
      choices.map((choice) => ({
        label: accessLevelText(choice),
        checked: choice === access,
        tone: choice === access ? "primary" : "plain",
        // Changes only the draft: the dialog stays open, and closing the sheet without a tap on an
        // entry keeps the level as it was.
        onTap: () => setAccess(choice),
      })),
    );
  return (
    <MessageConfirmFrame
      title={t("share_drive_file_to", "分享云盘文件给:")}
      chats={chats}
      confirmLabel={t("common.confirm", "确定")}
      onAnswer={(isSure) => onDecision(isSure ? { access, sendMessageNotification } : undefined)}
    >
      <div className={styles.cells}>
        <ListCell
          title={t("share_access", "共享权限")}
          value={accessLevelText(access)}
          valueWhole
          onTap={() => void choose()}
        />
        <SwitchCell
          title={t("send_msg_info", "发送消息通知")}
          isOn={sendMessageNotification}
          onChanged={setNotification}
        />
      </div>
    </MessageConfirmFrame>
  );
}
