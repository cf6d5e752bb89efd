/*
 * Shows a match at 61, far past the 10 characters of context that `HighlightSpans` allows by
 * default.
 */
import * as dto from "~/dto";
import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { HighlightTextView } from "./HighlightTextView";

export const piece = row(
  <HighlightTextView
    highlight={dto.make(dto.HighlightTextSchema, {
      text: `${longName}，找到了`,
      positionList: [{ begin: 61n, length: 2n }],
    })}
  />,
);
