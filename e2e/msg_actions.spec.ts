/*
 * Taps the same reaction three times and compares the number of reactions in Ann's store before,
 * right after and at the end of each tap. The first tap is refused by the server, the second adds
 * the reaction and the third removes it. The action reports its outcome through callbacks, which
 * `tap` turns into a promise.
 */
import { MsgType } from "../src/dto";
import { expect, test } from "./fixtures";
import { begin } from "./member";

test("a reaction shows at once, and goes back when the server refuses it", async ({
  server,
  ann,
  bob,
}) => {
  await begin(ann);
  const userId = await ann.lab(({ store }) => store.currentState().profile.userId);
  const { chat } = await server.as(bob.phoneNumber).privateCreateOrGet({ userId });
  const { msgId } = await server.as(bob.phoneNumber).msgSend({
    chatId: chat.chatId,
    msgType: MsgType.TEXT,
    msgContent: { body: { case: "text", value: { content: "Lunch?" } } },
  });

  /** How many reactions Ann sees: before she taps, right after and in the end. */
  const tap = () =>
    ann.lab(async ({ actions, store }, msgId) => {
      // The message has to be in the store first, or the counts would be 0 for want of it.
      await store.entityCache.fetchMsgs([msgId]);
      const reactions = () =>
        store.getMsg(store.currentState(), msgId)?.msgPropReaction?.reactionList.length ?? 0;
      const seen = [reactions()];
      const outcome = await new Promise<string>((done) => {
        const onSuccess = () => done("taken");
        const onError = () => done("refused");
        store.emit(new actions.MsgReactionAction({ msgId, emojiId: "ok", onSuccess, onError }));
        // The function given to a promise runs at once, so this counts straight after `emit`,
        // without waiting for the answer.
        seen.push(reactions());
      });
      return [...seen, reactions(), outcome];
    }, msgId);

  server.interfere("msgReaction", { fail: 500, times: 1 });
  expect(await tap()).toEqual([0, 1, 0, "refused"]);
  expect(await tap()).toEqual([0, 1, 1, "taken"]);
  expect(await tap()).toEqual([1, 0, 0, "taken"]);
});
