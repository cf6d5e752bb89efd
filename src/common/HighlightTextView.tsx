import type * as dto from "~/dto";
import styles from "./HighlightTextView.module.css";
import { buildHighlightSpans } from "./highlight";
import { TextLines } from "./TextLines";

interface HighlightProps {
  readonly highlight: dto.HighlightText;
}

/** One line of a search hit, in the colour and size of the text around it, with the matches marked. */
export function HighlightTextView({ highlight }: HighlightProps) {
  return (
    <TextLines maxLines={1}>
      <HighlightSpans highlight={highlight} />
    </TextLines>
  );
}

interface HighlightSpansProps extends HighlightProps {
  /** How many characters before the first match there is room for. */
  readonly context?: number;
}

/** The same as a part of a line. */
export function HighlightSpans({ highlight, context = 10 }: HighlightSpansProps) {
  return buildHighlightSpans(highlight, context).map(({ text, matched }, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the same text may stand there twice
    <span key={index} className={matched ? styles.match : ""}>
      {text}
    </span>
  ));
}
