import { type ChangeEvent, useState } from "react";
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
}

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
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
      setText(event.target.value),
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
