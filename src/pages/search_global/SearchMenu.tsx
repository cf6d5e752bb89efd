import type { ReactNode } from "react";
import { useTranslation } from "~/common/useTranslation";
import styles from "./SearchMenu.module.css";

interface SearchMenuProps {
  /** Chips, in a row that scrolls. */
  readonly children: ReactNode;
  /** Takes back all that is chosen. Absent while nothing is. */
  readonly onReset?: () => void;
}

/** The ways to narrow a search. */
export function SearchMenu({ children, onReset }: SearchMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_reset_button");
  return (
    <div className={styles.menu}>
      <div className={styles.chips}>{children}</div>
      {onReset && (
        <button type="button" className={styles.reset} onClick={onReset}>
          {t("reset", "重置")}
        </button>
      )}
    </div>
  );
}
