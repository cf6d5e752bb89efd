/*
 * Checks that deleting backward at the end of a text removes one mention or one visible character,
 * even one made of several code points.
 */
import { EditorState, Selection } from "prosemirror-state";
import { expect, test } from "vitest";
import { deleteBackward } from "./delete_backward";
import { richInputSchema } from "./schema";

// "@" stands for a mention.
function stateWith(text: string) {
  // The split leaves empty strings around an "@", which are dropped because a text node can't be
  // empty.
  const content = text
    .split(/(@)/)
    .filter(Boolean)
    .map((part) =>
      part === "@"
        ? richInputSchema.node("mention", { userId: "u1", userName: "Ann" })
        : richInputSchema.text(part),
    );
  const doc = richInputSchema.node("doc", null, content);
  return EditorState.create({ doc, selection: Selection.atEnd(doc) });
}

test.each([
  ["ab", "a"],
  ["a👍🏽", "a"],
  ["👍👨‍👩‍👧", "👍"],
  ["@🇨🇳🇩🇪", "@🇨🇳"],
  ["a@", "a"],
  ["@\n", "@"],
  ["", ""],
])("%j becomes %j", (text, rest) => {
  let state = stateWith(text);
  deleteBackward(state, (transaction) => {
    state = state.apply(transaction);
  });
  expect(state.doc).toEqual(stateWith(rest).doc);
});
