import { useTranslation } from "~/common/useTranslation";
import { ChatSelectorRow } from "./ChatSelectorRow";
import styles from "./MentionAllRow.module.css";

/** Everybody in the chat. */
export function MentionAllRow({ onTap }: { onTap: () => void }) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  return (
    <ChatSelectorRow onTap={onTap}>
      <span className={styles.sign}>@</span>
      <span className={styles.text}>
        {t("common.mention_all_members", "所有人")}
        <span className={styles.hint}>{t("mention_all_members", "提示所有成员")}</span>
      </span>
    </ChatSelectorRow>
  );
}
