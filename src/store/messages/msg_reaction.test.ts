/*
 * Checks the toggling of my own reaction, with the reactions before and after written as strings.
 * The same helper builds the starting state and the expected one, so user lists, counts, flags and
 * the order of the emojis are all compared.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { UiProfile, VamuxContext } from "~/store/records";
import { msgReactionToggleLocal } from "./msg_reaction";

/** "smile: ann me, heart: bob": who reacted with what. */
function stateWith(reactions: string) {
  // An empty string yields one piece without names, which is dropped, so "" means no reactions.
  const reactionList = reactions.split(", ").flatMap((text) => {
    const [emojiId, names] = text.split(": ");
    const userIdList = names?.split(" ") ?? [];
    const userTotalCount = BigInt(userIdList.length);
    const isReaction = userIdList.includes("me");
    return names ? [{ emojiId, userIdList, userTotalCount, isReaction }] : [];
  });
  const msgPropReaction = dto.make(dto.MsgPropReactionSchema, { reactionList });
  const state = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });
  return msgUpsert(state, "m1", { msgPropReaction }, { createIfMissing: true });
}

test.each([
  ["", "add", "smile: me"],
  ["smile: ann", "add", "smile: ann me"],
  ["heart: bob", "add", "heart: bob, smile: me"],
  ["smile: me ann", "remove", "smile: ann"],
  ["smile: me, heart: bob", "remove", "heart: bob"],
  ["smile: me", "add", "smile: me"],
  ["smile: ann", "remove", "smile: ann"],
])("[%s], I %s a smile: [%s]", (before, change, after) => {
  const state = stateWith(before);
  const next = msgReactionToggleLocal(state, "m1", "smile", change === "remove");
  const expected = getMsg(stateWith(after), "m1")?.msgPropReaction;
  expect(getMsg(next, "m1")?.msgPropReaction).toEqual(expected);
  if (before === after) expect(next).toBe(state);
});
