import type * as dto from "~/dto";

export interface HighlightSpan {
  readonly text: string;
  readonly matched: boolean;
}

const CONTEXT = 10;

/**
 * Cuts a search hit into matched and other spans. `elide` leaves out what lies far before the first match,
 * so that it shows even on a short line.
 */
export function buildHighlightSpans(
  { text, positionList }: dto.HighlightText,
  elide = false,
): HighlightSpan[] {
  const spans: HighlightSpan[] = [];
  const add = (from: number, to: number, matched: boolean) => {
    if (from < to) spans.push({ text: text.slice(from, to), matched });
  };

  let end = 0;
  const first = Number(positionList[0]?.begin ?? 0);
  if (elide && first > CONTEXT) {
    spans.push({ text: "...", matched: false });
    end = first - CONTEXT;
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
