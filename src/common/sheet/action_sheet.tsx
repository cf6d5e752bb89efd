import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import styles from "./action_sheet.module.css";
import { showSheet } from "./BottomSheet";

export interface ActionSheetEntry<R = void> {
  readonly label: string;
  readonly icon?: string;
  readonly tone?: "plain" | "quiet" | "primary" | "danger";
  /** Shows that this is the current choice. */
  readonly checked?: boolean;
  /** A tap closes the sheet with what this gives. Without it the entry only informs. */
  readonly onTap?: () => R;
}

/** Offers choices from the bottom of the screen; `undefined` when none was taken. */
export function showActionSheet<R = void>(
  entries: readonly ActionSheetEntry<R>[],
): Promise<R | undefined> {
  return showSheet<R>((close) => <ActionSheet entries={entries} close={close} />);
}

interface ActionSheetProps<R> {
  readonly entries: readonly ActionSheetEntry<R>[];
  readonly close: (result?: R) => void;
}

function ActionSheet<R>({ entries, close }: ActionSheetProps<R>) {
  const { t } = useTranslation("widgets.action_sheet");
  return (
    <>
      {entries.map(({ label, icon, tone = "plain", checked, onTap }) => (
        <button
          key={label}
          type="button"
          className={`${styles.entry} ${styles[tone]}`}
          disabled={!onTap}
          onClick={() => close(onTap?.())}
        >
          {icon && <LmIcon icon={icon} size={scaledFontSize(20)} />}
          <span>{label}</span>
          {checked && (
            <LmIcon icon={iconCheck} size={scaledFontSize(20)} className={styles.check} />
          )}
        </button>
      ))}
      <button type="button" className={styles.cancel} onClick={() => close()}>
        {t("common.cancel", "取消")}
      </button>
    </>
  );
}
