/*
 * Draws the line under a marked message: a pin, the name of the person who marked it, and a text
 * that depends on whether the chat is a group.
 */
import { iconMessagePin } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { UserNameText } from "~/common/UserNameText";
import { useTranslation } from "~/common/useTranslation";
import styles from "./MsgPinLine.module.css";
import type { MessageRowVm } from "./message_row_vm";

interface MsgPinLineProps {
  readonly row: MessageRowVm;
  readonly chatId: string;
}

/** Who marked a message as important. */
export function MsgPinLine({ row: { msg, isGroup }, chatId }: MsgPinLineProps) {
  const { t } = useTranslation("main.pages.MessagePage.ChatPanel.Content.MsgItem");
  const { userId = "" } = msg.msgPropPin ?? {};
  // The sentence begins with the name, so without a user id the whole line is left out, even if
  // the message is marked.
  if (!userId) return null;
  return (
    <p className={styles.line}>
      <LmIcon icon={iconMessagePin} size={scaledFontSize(12)} />{" "}
      <UserNameText userId={userId} chatId={chatId} />{" "}
      {isGroup
        ? t("pin_prefix.group", "将其标为重要消息，所有群成员可见")
        : t("pin_prefix.private", "将其标为重要消息，双方可见")}
    </p>
  );
}
