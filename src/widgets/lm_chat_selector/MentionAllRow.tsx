/*
 * Shows the "@" row and hands a tap to the selector's controller, which confirms it at once when a
 * tap is the choice.
 */
import { useTranslation } from "~/common/useTranslation";
import { mentionAllId } from "~/store/messages/mention";
import { TapRow } from "~/widgets/TapRow";
import { useChatSelector } from "./chat_selector_controller";
import styles from "./MentionAllRow.module.css";

/** Everybody in the chat. */
export function MentionAllRow() {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { controller } = useChatSelector();
  // `mentionAllId` takes the place of a user id, so this entry passes through the controller like
  // a person.
  const choose = () =>
    controller.choose({ type: "MENTION_ALL_USER", id: mentionAllId, isInChat: true });
  return (
    <TapRow onTap={choose}>
      <span className={styles.sign}>@</span>
      <span className={styles.text}>
        {t("common.mention_all_members", "所有人")}
        <span className={styles.hint}>{t("mention_all_members", "提示所有成员")}</span>
      </span>
    </TapRow>
  );
}
