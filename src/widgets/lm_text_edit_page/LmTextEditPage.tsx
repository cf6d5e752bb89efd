import { type ChangeEvent, type KeyboardEvent, useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./LmTextEditPage.module.css";

interface LmTextEditPageProps {
  readonly title: string;
  /** Gets the text at a tap on save. Whoever opened the page closes it when content. Absent to read it only. */
  readonly onSave?: (text: string) => void | Promise<void>;
  readonly subtitle?: string;
  readonly initText?: string;
  readonly placeholder?: string;
  /** Explains above the input what the text is for. */
  readonly hint?: string;
  readonly saveText?: string;
  readonly maxLength?: number;
  readonly maxLines?: number;
  /** It may show on several lines, and is one. */
  readonly isName?: boolean;
}

type Field = HTMLInputElement | HTMLTextAreaElement;

/** A whole page for one piece of text. */
export function LmTextEditPage({
  title,
  onSave,
  subtitle,
  initText = "",
  placeholder,
  hint,
  saveText,
  maxLength,
  maxLines,
  isName,
}: LmTextEditPageProps) {
  const { t } = useTranslation("widgets.lm_text_edit_page");
  const [text, setText] = useState(initText);

  const input = {
    className: styles.input,
    value: text,
    placeholder,
    maxLength,
    readOnly: !onSave,
    autoFocus: onSave !== undefined,
    "aria-label": title,
    onChange: ({ target }: ChangeEvent<Field>) => {
      if (isName) linesJoin(target);
      setText(target.value);
    },
    onKeyDown: (event: KeyboardEvent<Field>) => {
      if (isName && event.key === "Enter") event.preventDefault();
    },
  };
  return (
    <PageNavBar
      title={title}
      subtitle={subtitle}
      actions={
        onSave && [{ label: saveText || t("common.save", "保存"), onTap: () => onSave(text) }]
      }
      safeArea
    >
      {hint && <p className={styles.hint}>{hint}</p>}
      <div className={styles.field}>
        {maxLines === 1 ? (
          <input {...input} />
        ) : (
          <textarea
            {...input}
            rows={1}
            style={{ maxHeight: maxLines && `calc(${maxLines * 1.4}em + 10px)` }}
          />
        )}
        {onSave && maxLength !== undefined && (
          <span className={styles.counter}>
            {text.length}/{maxLength}
          </span>
        )}
      </div>
    </PageNavBar>
  );
}

/** As a field of a single line takes in what is pasted. */
function linesJoin(field: Field): void {
  if (!field.value.includes("\n")) return;
  const caret = field.selectionStart;
  field.value = field.value.replace(/\n+$/, "").replaceAll("\n", " ");
  field.setSelectionRange(caret, caret);
}
