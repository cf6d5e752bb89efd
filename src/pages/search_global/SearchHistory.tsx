/*
 * Lists earlier searches as buttons and lets me clear them all after a confirmation. The entries
 * come from the caller and nothing is removed here: once the clearing has succeeded, `onCleared`
 * has the caller load them anew.
 */
import { SearchHistoryClearAction } from "~/actions/me/search_history";
import { showErrorToast } from "~/base/toast";
import { IconButton } from "~/common/IconButton";
import { iconDelete } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import styles from "./SearchHistory.module.css";

interface SearchHistoryProps {
  readonly history: readonly string[];
  /** Looks for the same again. */
  readonly onTap: (search: string) => void;
  /**
   * Must lead to a fresh `history`, or the cleared entries stay on the screen.
   */
  readonly onCleared: () => void;
}

/** What I looked for lately. */
export function SearchHistory({ history, onTap, onCleared }: SearchHistoryProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_tab_comprehensive");
  const clear = async () => {
    // The clearing takes the whole history at once, so it waits for a yes. Any other answer leaves
    // it untouched.
    const isConfirmed = await showConfirmDialog({
      title: t("clear_search_history", "清空搜索历史"),
      content: t("confirm_to_clear_search_history", "你确定要清空搜索历史吗？"),
    });
    if (!isConfirmed) return;
    const { ok } = await perform(new SearchHistoryClearAction());
    // Only a success is reported upwards. After a failure the list stays as it is, with a toast to
    // say so.
    if (ok) onCleared();
    else showErrorToast(t("history_clear_failed", "清空失败"));
  };
  // Each entry's text serves as its React key, so the history is expected to hold no text twice.
  return (
    <section className={styles.history}>
      <div className={styles.head}>
        <h2>{t("search_history", "搜索历史")}</h2>
        <IconButton
          className={styles.clear}
          icon={iconDelete}
          size={scaledFontSize(20)}
          label={t("clear_search_history", "清空搜索历史")}
          onTap={clear}
        />
      </div>
      <ul className={styles.entries}>
        {history.map((entry) => (
          <li key={entry}>
            <button type="button" className={styles.entry} onClick={() => onTap(entry)}>
              <span>{entry}</span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
