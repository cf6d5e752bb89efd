import { unturnedText } from "~/base/plain_name";
import type * as dto from "~/dto";

export interface HighlightSpan {
  readonly text: string;
  readonly matched: boolean;
}

const graphemes = new Intl.Segmenter();

/**
 * Cuts a search hit into matched and other spans. Of what stands before the first match only about as many
 * characters as `context` says are left, so that it shows even on a short line.
 */
export function buildHighlightSpans(
  { text, positionList }: dto.HighlightText,
  context = Number.POSITIVE_INFINITY,
): HighlightSpan[] {
  const spans: HighlightSpan[] = [];
  const add = (from: number, to: number, matched: boolean) => {
    if (from < to) spans.push({ text: unturnedText(text.slice(from, to)), matched });
  };

  let end = 0;
  const first = Number(positionList[0]?.begin ?? 0);
  if (first > context) {
    end = graphemes.segment(text).containing(first - context)?.index ?? first; // an emoji stays whole
    if (end > 0) spans.push({ text: "...", matched: false });
  }
  for (const { begin, length } of positionList) {
    const start = Number(begin);
    add(end, start, false);
    end = start + Number(length);
    add(start, end, true);
  }
  add(end, text.length, false);
  return spans;
}
