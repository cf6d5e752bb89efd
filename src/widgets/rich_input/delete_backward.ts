import type { Command } from "prosemirror-state";

const graphemes = new Intl.Segmenter();

/** Deletes what is selected, or else the one thing before the caret: an embed, or what looks like one character. */
export const deleteBackward: Command = (state, dispatch) => {
  const { from, to, empty, $from } = state.selection;
  const before = $from.nodeBefore;
  if (empty && !before) return false;
  const text = before?.text;
  const length = text
    ? (graphemes.segment(text).containing(text.length - 1)?.segment.length ?? 1)
    : 1;
  dispatch?.(state.tr.delete(empty ? from - length : from, to).scrollIntoView());
  return true;
};
