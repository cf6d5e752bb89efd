/*
 * Runs actions against Ann's store without going through the screen and compares what the store
 * holds with what the server was asked and what it answers. `PrivateChat` sets up the chat with
 * Bob, and `ann.lab` runs a function with the store and the actions at hand. The tests cover
 * reactions, including lost answers and double taps, and then pinning, recall and deletion.
 */
import { PullDirection } from "~/dto";
import { PrivateChat } from "./private_chat";
import { expect, type Phone, test } from "./screenless";

test("a reaction shows at once, and goes back when the server hasn't taken it", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const [msgId = ""] = await chat.hear("Lunch?");
  /** How many reactions Ann sees: before she taps, right after and in the end. */
  const tap = () =>
    ann.lab(async ({ actions, store }, msgId) => {
      await store.entityCache.fetchMsgs([msgId]);
      const reactions = () =>
        store.getMsg(store.currentState(), msgId)?.msgPropReaction?.reactionList.length ?? 0;
      const seen = [reactions()];
      const outcome = store.perform(new actions.MsgReactionAction({ msgId, emojiId: "ok" }));
      // The promise isn't awaited yet, so this count shows what the action changed on its own,
      // before its outcome is known.
      seen.push(reactions());
      const { ok } = await outcome;
      return [...seen, reactions(), ok ? "taken" : "refused"];
    }, msgId);

  server.interfere("msgReaction", { fail: 500, times: 1 });
  expect(await tap()).toEqual([0, 1, 0, "refused"]);
  expect(await tap()).toEqual([0, 1, 1, "taken"]);
  const reactedBefore = await server.as(ann.phoneNumber).msgGet({ msgIdList: [msgId] });
  const version = reactedBefore.msgList[0]?.msgPropReaction.msgPropReactionVersion;
  // Waits until Ann's store has the version the server holds, so the next tap starts from the
  // settled state and no late news of the previous one disturbs its counts.
  await expect
    .poll(() =>
      ann.lab(({ store }, msgId) => {
        const { msgPropReaction } = store.getMsg(store.currentState(), msgId) ?? {};
        return msgPropReaction?.msgPropReactionVersion;
      }, msgId),
    )
    .toBe(version);
  expect(await tap()).toEqual([1, 0, 0, "taken"]);
  server.interfere("msgReaction", { answerDelayMs: 3000, drop: true });
  // The answer is dropped, so the action reports a failure, yet the reaction stays at 1 because
  // the server did carry it out and word of that arrives separately.
  expect(await tap(), "no answer comes, but the news of it").toEqual([0, 1, 1, "refused"]);
});

test("a reaction on its way takes no second tap, which could overtake the first", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const [msgId = ""] = await chat.hear("Lunch?");
  const shown = await ann.lab(async ({ actions, store }, msgId) => {
    await store.entityCache.fetchMsgs([msgId]);
    const tap = () => store.perform(new actions.MsgReactionAction({ msgId, emojiId: "ok" }));
    // Both start before either is answered. Had the second been taken as a tap of its own, it
    // would have removed the reaction and left 0.
    await Promise.all([tap(), tap()]);
    return store.getMsg(store.currentState(), msgId)?.msgPropReaction?.reactionList.length;
  }, msgId);
  expect(shown).toBe(1);
  // Matching against an array also fixes its length, so exactly one request went out.
  expect(server.asked("msgReaction")).toMatchObject([{ isRemove: false }]);
});

test("what I do to a message reaches everyone, and what I delete is gone for me alone", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const [msgId = ""] = await chat.hear("Lunch?");
  // Asks the server as that phone's owner, so it tells what the account can still get, whatever
  // the phone's store holds.
  const seenBy = async (phone: Phone) => {
    const latest = { chatId: chat.id, direction: PullDirection.LATEST, limit: 10n };
    const { msgList } = await server.as(phone.phoneNumber).msgPullByChat(latest);
    return msgList.some((msg) => msg.msgId === msgId);
  };
  const shown = () =>
    ann.lab(({ dto, store }, msgId) => {
      // The status is turned into its name through the enum. A message missing from the store
      // counts as status 0 and unpinned.
      const { msgBase, msgPropPin } = store.getMsg(store.currentState(), msgId) ?? {};
      return [dto.MsgStatus[msgBase?.msgStatus ?? 0], msgPropPin?.isPin ?? false];
    }, msgId);
  const pin = (isUnpin: boolean) =>
    ann.lab(({ actions, store }, pin) => store.emit(new actions.MsgPinAction(pin)), {
      msgId,
      isUnpin,
    });

  await expect.poll(shown).toEqual(["VISIBLE", false]);
  await pin(false);
  await expect.poll(shown).toEqual(["VISIBLE", true]);
  await pin(true);
  await expect.poll(shown).toEqual(["VISIBLE", false]);
  await server.as(bob.phoneNumber).msgRecall({ msgIdList: [msgId] });
  await expect.poll(shown).toEqual(["RECALLED", false]);

  // One that never reached the server goes without it.
  server.interfere("msgSend", { fail: 500 });
  const outcome = await ann.lab(
    async ({ actions, store }, { chatId, msgId }) => {
      const target = { target: chatId, text: "Where?" };
      await store.perform(new actions.TextMsgSendAction(target));
      // The message that failed to go out is the newest in the chat, so its id is read from the
      // end of the list.
      const failed = store.getChat(store.currentState(), chatId)?.msgList?.last()?.msgId ?? "";
      return store.perform(new actions.MsgDeleteAction({ chatId, msgIds: [failed, msgId] }));
    },
    { chatId: chat.id, msgId },
  );
  expect(outcome).toMatchObject({ ok: true });
  await expect.poll(async () => (await chat.shown()).list.slice(-2)).not.toContain("Where?");
  await expect.poll(shown).toEqual(["DELETED", false]);
  expect([await seenBy(ann), await seenBy(bob)]).toEqual([false, true]);
  // The action was given two ids, but only the one the server knows was passed on.
  expect(server.asked("msgDelete")).toMatchObject([{ msgIdList: [msgId] }]);
});
