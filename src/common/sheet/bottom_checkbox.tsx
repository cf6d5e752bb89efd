/*
 * Shows a sheet with a single choice that can be cleared again. The choice lives in the sheet's
 * own state while it is open and reaches the caller only by the confirm button, which closes the
 * sheet with it.
 */
import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { showSheet } from "./BottomSheet";
import styles from "./bottom_checkbox.module.css";

interface BottomCheckboxOptions<Value> {
  readonly title: string;
  /**
   * Values serve as React keys and decide which row is checked, so each may occur only once.
   */
  readonly options: readonly { readonly label: string; readonly value: Value }[];
  readonly selected?: Value;
}

/** Offers a choice that can also be none. `undefined` when the member left without confirming. */
export function showBottomCheckbox<Value extends string | number>(
  options: BottomCheckboxOptions<Value>,
): Promise<{ readonly value?: Value } | undefined> {
  // Confirming closes with an object even when nothing is chosen, so `{ value: undefined }` means
  // none, while a bare `undefined` means the sheet was left.
  return showSheet((close) => <BottomCheckboxSheet {...options} onConfirm={close} />);
}

interface BottomCheckboxSheetProps<Value> extends BottomCheckboxOptions<Value> {
  readonly onConfirm: (choice: { readonly value?: Value }) => void;
}

function BottomCheckboxSheet<Value extends string | number>(
  props: BottomCheckboxSheetProps<Value>,
) {
  const { title, options, selected, onConfirm } = props;
  const { t } = useTranslation("widgets.lm_bottom_checkbox");
  // `selected` is only where it starts; `undefined` stands for no choice and disables the button
  // that clears.
  const [value, setValue] = useState(selected);
  return (
    <>
      <header className={styles.header}>
        <button
          type="button"
          className={styles.button}
          disabled={value === undefined}
          onClick={() => setValue(undefined)}
        >
          {t("reset", "清空")}
        </button>
        <h2 className={styles.title}>{title}</h2>
        <button type="button" className={styles.button} onClick={() => onConfirm({ value })}>
          {t("common.confirm", "确定")}
        </button>
      </header>
      {options.map((option) => (
        <label key={option.value} className={styles.option}>
          <input
            type="radio"
            className={styles.radio}
            checked={option.value === value}
            onChange={() => setValue(option.value)}
          />
          {option.label}
        </label>
      ))}
    </>
  );
}
