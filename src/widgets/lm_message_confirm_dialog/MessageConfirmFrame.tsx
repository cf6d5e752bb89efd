/*
 * The common shell of the dialogs that ask before something goes out. It stacks the recipients
 * above whatever the caller passes as children, and puts cancel and confirm below. It holds no
 * state: the caller keeps what is entered and turns the boolean of `onAnswer` into its own result.
 */
import type { ReactNode } from "react";
import { useTranslation } from "~/common/useTranslation";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { DialogButtons, DialogFrame } from "~/widgets/lm_dialog/DialogFrame";
import styles from "./MessageConfirmFrame.module.css";
import { MessageConfirmRecipients } from "./MessageConfirmRecipients";

interface MessageConfirmFrameProps {
  readonly title: string;
  readonly chats: readonly ChatSelectorItem[];
  /** "发送" unless told otherwise. */
  readonly confirmLabel?: string;
  /**
   * Gets false from cancel and true from confirm. The back key doesn't come through here, as
   * `showAppDialog` deals with it.
   */
  readonly onAnswer: (confirmed: boolean) => void;
  readonly children: ReactNode;
}

/** What all dialogs share that ask before something goes out: to whom, and the buttons. */
export function MessageConfirmFrame(props: MessageConfirmFrameProps) {
  const { title, chats, confirmLabel, onAnswer, children } = props;
  const { t } = useTranslation("common");
  // `??` keeps any label that is given, so only a missing one becomes "发送".
  const label = confirmLabel ?? t("common.send", "发送");
  const buttons = (
    <DialogButtons
      buttons={[
        { label: t("common.cancel", "取消"), tone: "quiet", onTap: () => onAnswer(false) },
        { label, tone: "primary", onTap: () => onAnswer(true) },
      ]}
    />
  );
  return (
    <DialogFrame title={title} align="start" buttons={buttons}>
      <div className={styles.form}>
        <MessageConfirmRecipients chats={chats} />
        {children}
      </div>
    </DialogFrame>
  );
}
