import { legalUrl } from "../../base/website";
import { openWebView } from "../lm_webview/open_web_view";
import styles from "./LegalText.module.css";

type LegalDocument = "terms" | "privacy";

/** What the links say. */
export type LegalLabels = Readonly<Partial<Record<LegalDocument, string>>>;

/** Stands for a link in the variables of a text, until `LegalText` draws it. */
export const legalLink = { terms: "\0terms\0", privacy: "\0privacy\0" } as const;

interface LegalTextProps {
  /** A translated text whose variables were filled with `legalLink`. */
  readonly text: string;
  readonly labels: LegalLabels;
}

/** A text with links to the full documents. */
export function LegalText({ text, labels }: LegalTextProps) {
  const pieces = text.split("\0");
  return (
    <p className={styles.text}>
      {pieces.map((piece, index) => {
        const label = labels[piece as LegalDocument];
        if (index % 2 === 0 || !label) return piece;
        const open = () => openWebView(legalUrl(piece as LegalDocument), label);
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
