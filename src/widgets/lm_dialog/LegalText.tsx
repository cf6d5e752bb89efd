import { legalUrl } from "~/base/website";
import { useTranslation } from "~/common/useTranslation";
import { openWebView } from "~/widgets/lm_webview/open_web_view";
import styles from "./LegalText.module.css";

/** Stands for a link in the variables of a text, until `LegalText` draws it. */
export const legalLink = { terms: "\0terms\0", privacy: "\0privacy\0" } as const;

interface LegalTextProps {
  /** A translated text whose variables were filled with `legalLink`. */
  readonly text: string;
  /** What the link to the privacy policy says instead of its name. */
  readonly privacyLabel?: string;
}

/** A text with links to the full documents. */
export function LegalText({ text, privacyLabel }: LegalTextProps) {
  const { t } = useTranslation("common");
  const labels = {
    terms: t("common.legal.terms", "服务协议"),
    privacy: privacyLabel ?? t("common.legal.privacy", "隐私政策"),
  };
  return (
    <p className={styles.text}>
      {text.split("\0").map((piece, index) => {
        if (index % 2 === 0) return piece;
        const name = piece as keyof typeof labels;
        const label = labels[name];
        const open = () => openWebView(legalUrl(name), label);
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a text may name a document twice
          <button key={index} type="button" className={styles.link} onClick={open}>
            {label}
          </button>
        );
      })}
    </p>
  );
}
