/*
 * Draws a quiet cancel button and a primary confirm button, and reports a tap as false or true
 * through `onAnswer`; closing is left to the caller.
 */
import { useTranslation } from "~/common/useTranslation";
import { DialogButtons } from "~/widgets/lm_dialog/DialogFrame";

interface MessageConfirmButtonsProps {
  readonly confirmLabel?: string;
  readonly onAnswer: (confirmed: boolean) => void;
}

/** "取消" and "发送", below all dialogs that ask before something is sent. */
export function MessageConfirmButtons({ confirmLabel, onAnswer }: MessageConfirmButtonsProps) {
  const { t } = useTranslation("common");
  // Only a missing label gives way to the default; an empty one would stay empty.
  const label = confirmLabel ?? t("common.send", "发送");
  return (
    <DialogButtons
      buttons={[
        { label: t("common.cancel", "取消"), tone: "quiet", onTap: () => onAnswer(false) },
        { label, tone: "primary", onTap: () => onAnswer(true) },
      ]}
    />
  );
}
