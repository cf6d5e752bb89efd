/*
 * Asks a yes-or-no question and reports the answer as a boolean. It keeps no state and doesn't
 * close itself: both buttons just call `onAnswer`.
 */
import type { ReactNode } from "react";
import { useTranslation } from "~/common/useTranslation";
import { DialogButtons, DialogFrame } from "./DialogFrame";

export interface CommonConfirmDialogProps {
  readonly title: string;
  /** A text or a view below the title. */
  readonly content?: ReactNode;
  readonly confirmText?: string;
  readonly cancelText?: string;
  readonly onAnswer: (confirmed: boolean) => void;
}

export function CommonConfirmDialog({
  title,
  content,
  confirmText,
  cancelText,
  onAnswer,
}: CommonConfirmDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.common_confirm_dialog");
  // `||` replaces empty labels by the translated ones too. `DialogButtons` uses labels as React
  // keys, so the two must differ.
  const buttons = (
    <DialogButtons
      buttons={[
        {
          label: cancelText || t("common.cancel", "取消"),
          tone: "plain",
          onTap: () => onAnswer(false),
        },
        {
          label: confirmText || t("common.confirm", "确定"),
          tone: "primary",
          onTap: () => onAnswer(true),
        },
      ]}
    />
  );
  return (
    <DialogFrame title={title} buttons={buttons}>
      {content}
    </DialogFrame>
  );
}
