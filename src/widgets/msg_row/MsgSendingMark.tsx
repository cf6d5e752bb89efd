import { IconButton } from "~/common/IconButton";
import { iconExclamationCircle } from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import styles from "./MsgSendingMark.module.css";

interface MsgSendingMarkProps {
  readonly status?: dto.MsgStatus;
  readonly onResend: () => void;
}

/** Beside a message of mine that the server hasn't yet: it is on its way, or a tap sends it again. */
export function MsgSendingMark({ status, onResend }: MsgSendingMarkProps) {
  const { t } = useTranslation("main.pages.MessagePage.ChatPanel.Content.MsgItem");
  if (status === dto.MsgStatus.SENDING) return <LoadingIcon size={18} />;
  return (
    <IconButton
      className={styles.failed}
      icon={iconExclamationCircle}
      size={scaledFontSize(18)}
      label={t("resend", "重新发送")}
      onTap={onResend}
    />
  );
}

export function isUnsent(status: dto.MsgStatus | undefined): boolean {
  return status === dto.MsgStatus.SENDING || status === dto.MsgStatus.SENT_FAILED;
}
