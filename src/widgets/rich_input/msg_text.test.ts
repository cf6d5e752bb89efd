/*
 * Checks the way from a message's text into the content of a rich input and back. `written` makes
 * a document from a text, with one known user in the store, and the tests turn it into a message
 * again or build the document by hand.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { userUpsert } from "~/store/entries/user_upsert";
import { mentionAllId } from "~/store/messages/mention";
import { VamuxContext } from "~/store/records";
import { documentToMsgText, mentionNode, msgTextToContent } from "./msg_text";
import { richInputSchema } from "./schema";

const ann = {
  userBase: dto.make(dto.UserBaseSchema, { userName: "Ann" }),
  friendBase: dto.make(dto.FriendBaseSchema, { friendRemark: "slow Ann" }),
};
const state = userUpsert(new VamuxContext(), "ann", ann, { createIfMissing: true });

const written = (content: string) => {
  const text = dto.make(dto.MsgTextSchema, { content });
  return richInputSchema.node("doc", null, msgTextToContent(state, text, "c1"));
};

test.each([
  "US$00.50 {a}  $012",
  " {{mention:ann}}{{mention:ann}} \n",
  "{{emoji:e1}}a{{emoji:}}{{mention:all}}",
])("%j comes back as it was written", (content) => {
  expect(documentToMsgText(state, written(content))?.content).toBe(content);
});

test.each(["", " \n "])("%j is no text", (content) => {
  expect(documentToMsgText(state, written(content))).toBeUndefined();
});

test("only the picker mentions people, not what looks like a mention", () => {
  const typed = richInputSchema.text("{{a}} {{mention:all}}");
  const document = richInputSchema.node("doc", null, typed);
  // The second one went in as plain text, so a word joiner, U+2060, splits its opening braces and
  // it no longer reads as a token.
  expect(documentToMsgText(state, document)?.content).toBe("{{a}} {\u2060{mention:all}}");
});

test("what I call someone is for my eyes only", () => {
  const people = ["ann", mentionAllId, "ann"].map((id) => mentionNode(state, "c1", id));
  const document = richInputSchema.node("doc", null, people);
  expect(document.textContent).toBe("@slow Ann@所有人@slow Ann");
  // Two mentions of Ann make one entry, the one of everybody makes none, and the name isn't the
  // remark.
  expect(documentToMsgText(state, document)?.mentionUserList).toMatchObject([
    { userId: "ann", userName: "Ann" },
  ]);
});
