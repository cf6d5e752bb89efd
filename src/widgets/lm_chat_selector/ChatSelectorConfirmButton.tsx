import { useTranslation } from "~/common/useTranslation";
import styles from "./ChatSelectorConfirmButton.module.css";
import { useChatSelector } from "./chat_selector_controller";
import { WaitingMark } from "./WaitingMark";

/** "确定 (3)", in the bars of the selector's pages. */
export function ChatSelectorConfirmButton() {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { controller, chosen, isWaiting } = useChatSelector();
  return (
    <button
      type="button"
      className={styles.button}
      aria-busy={isWaiting}
      onClick={() => void controller.confirm()}
    >
      <span className={styles.label}>
        {t("common.confirm_with_count", "确定 ({{count}})", { count: chosen.length })}
        {isWaiting && <WaitingMark />}
      </span>
    </button>
  );
}
