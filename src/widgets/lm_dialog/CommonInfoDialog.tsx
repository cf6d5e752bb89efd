/*
 * Tells something in a dialog with a single button, and leaves the closing to `onClose`, which
 * that button calls.
 */
import { useTranslation } from "~/common/useTranslation";
import { DialogButtons, DialogFrame } from "./DialogFrame";

interface CommonInfoDialogProps {
  readonly title: string;
  readonly message: string;
  readonly onClose: () => void;
}

export function CommonInfoDialog({ title, message, onClose }: CommonInfoDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.common_info_dialog");
  const label = t("common.confirm", "确定");
  return (
    <DialogFrame
      title={title}
      buttons={<DialogButtons buttons={[{ label, tone: "primary", onTap: onClose }]} />}
    >
      {message}
    </DialogFrame>
  );
}
