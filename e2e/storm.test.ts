/*
 * Lets three phones act at random in the groups they share while the network is disturbed, then
 * checks that each phone shows the messages and unread counts that the server has for its owner.
 * First chatsOf notes where each chat stands; then turns of act and blow alternate by chance until
 * the time is up. After calm, shownBy and heldBy are compared until they agree. All chance comes
 * from one Dice with a printed seed, so the same choices can be drawn again, though the timing may
 * differ.
 */
import { setTimeout as delay } from "node:timers/promises";
import { vi } from "vitest";
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import type { OperationName } from "../server/operation";
import { setClock } from "./clock";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

/** `STORM_SECONDS=60 npm test -- storm` blows longer, `STORM_SEED=7` the same way once more. */
const seconds = Number(process.env.STORM_SECONDS ?? 4);
const seed = Number(process.env.STORM_SEED ?? Date.now() % 1e6);

/**
 * A minute on top of the storm for signing in and settling: 64000 ms for the usual 4 seconds.
 */
const timeout = (seconds + 60) * 1000;

test("whatever the network does, everyone has in the end what the server has", { timeout }, async ({
  server,
  ann,
  bob,
  cat,
}) => {
  console.log(`storm with seed ${seed}`);
  const dice = new Dice(seed);
  const phones = [ann, bob, cat];
  for (const phone of phones) {
    await setClock(phone, { speed: 5 }); // so that it gives up waiting sooner
    await begin(phone);
  }
  const chats = await chatsOf(server, phones);

  const end = Date.now() + seconds * 1000;
  for (let turn = 1; Date.now() < end; turn++) {
    const phone = dice.of(phones);
    // One turn in six disturbs the network, the others are acts of a member.
    if (dice.upTo(6) === 0) await blow(server, phone, dice);
    else await act(phone, dice.of(chats)[0], `${phone.name} ${turn}`, dice);
    // Up to 39 ms, often too short for an answer, so that actions overlap.
    await delay(dice.upTo(40));
  }

  calm(server);
  for (const phone of phones) {
    // Both sides are asked anew at each try, because messages sent again change what the server
    // has as well.
    await vi.waitFor(
      async () => expect(await shownBy(phone, chats)).toEqual(await heldBy(server, phone, chats)),
      { timeout: 30_000, interval: 250 },
    );
  }
});

/** Numbers that come the same way for the same seed. */
class Dice {
  constructor(private state: number) {}

  /** From 0 to just below `end`. */
  upTo(end: number): number {
    // The bit operations and Math.imul keep the state within 32 bits, so the sequence is the same
    // on every machine.
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    // The shift by 0 makes the number unsigned, so the quotient stays below 1: with an end of 6
    // the result is 0 to 5.
    return Math.floor((((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32) * end);
  }

  of<T>(items: readonly T[]): T {
    // The list must not be empty. An item that stands in it twice is drawn twice as often.
    return items[this.upTo(items.length)] as T;
  }
}

/** Chats with the sequence id of their last message before the storm. */
type Chats = readonly (readonly [chatId: string, begin: number])[];

/** The groups in which all of them are, known to their phones. */
async function chatsOf(server: LocalServer, phones: readonly Phone[]): Promise<Chats> {
  const chats = [...server.world.chats.values()].filter(({ members }) =>
    phones.every(({ userId }) => members.has(userId)),
  );
  for (const phone of phones) {
    // Each phone has to be up to date before the storm, or it would begin with chats that are
    // still loading.
    await phone.lab(({ member }) => member.until(({ msg }) => msg.maxUserSeqId !== undefined));
    await phone.lab(
      ({ store }, chatIds) => store.entityCache.fetchChats(chatIds),
      chats.map(({ id }) => id),
    );
  }
  // The number of messages serves as the last sequence id, which holds as long as ids count up
  // from 1 without gaps: after 12 messages, the storm's first has id 13.
  return chats.map(({ id, msgs }) => [id, msgs.length]);
}

/** The member says something, or takes back or deletes something that is on the screen. */
function act(phone: Phone, chatId: string, text: string, dice: Dice): Promise<void> {
  // Three times in five something is said. Both numbers are drawn even if one goes unused, so the
  // sequence doesn't depend on what the phone shows.
  const what = dice.of(["say", "say", "say", "recall", "delete"]);
  const pick = dice.upTo(10);
  return phone.lab(
    ({ actions, store }, { chatId, text, what, pick }) => {
      const state = store.currentState();
      if (what === "say")
        return store.emit(new actions.TextMsgSendAction({ target: chatId, text }));
      // Counts from the end: 0 picks the last message, 9 the tenth from last. If the chat has
      // fewer, the turn passes without an act.
      const msgId = store.getChat(state, chatId)?.msgList?.get(-1 - pick)?.msgId;
      if (!msgId) return;
      const msgIds = [msgId];
      if (what === "recall") return store.emit(new actions.MsgRecallAction({ msgIds }));
      // Not awaited, so the storm goes on while the request is under way.
      void store.perform(new actions.MsgDeleteAction({ chatId, msgIds }));
    },
    { chatId, text, what, pick },
  );
}

/**
 * Sending stands here twice to be hit twice as often as each of the others.
 */
const disturbed: readonly OperationName[] = [
  "msgSend",
  "msgSend",
  "msgRecall",
  "msgDelete",
  "msgPullByUser",
  "chatGet",
];

async function blow(server: LocalServer, phone: Phone, dice: Dice): Promise<void> {
  const times = 1 + dice.upTo(3);
  switch (dice.upTo(7)) {
    case 0:
      return server.cutSockets(phone.phoneNumber);
    case 1:
      return server.cutSockets();
    case 2:
      return server.interfere(dice.of(disturbed), { answerDelayMs: dice.upTo(800), times });
    case 3:
      return server.interfere(dice.of(disturbed), { drop: true, times });
    case 4:
      return server.interfere("msgPushByUser", { delayMs: dice.upTo(800), times });
    case 5:
      return server.interfere(dice.of(disturbed), { lose: true, times: 3 * times });
    case 6:
      // Resumes within the same turn, so the storm can't end with the server still suspended.
      await server.suspend();
      await delay(dice.upTo(800));
      await server.resume();
  }
}

function calm(server: LocalServer): void {
  // Replaces what is left of earlier disturbances, whose count may not be used up. Pushes are
  // named separately, since blow disturbs them outside the list.
  for (const method of [...disturbed, "msgPushByUser"] as const) server.interfere(method, {});
}

/** By chat, what was said since the storm began and how much of it is unread. */
type Held = Record<string, { msgs: string[]; unread: number }>;

async function heldBy(server: LocalServer, phone: Phone, chats: Chats): Promise<Held> {
  // Asked as the phone's owner, because deletions and unread counts differ from member to member.
  const me = server.as(phone.phoneNumber);
  const held: Held = {};
  for (const [chatId, begin] of chats) {
    // Has to cover the same messages as shownBy, those after begin; the high limit fetches them in
    // one go.
    const { msgList } = await me.msgPullByChat({
      chatId,
      chatSeqIdBegin: BigInt(begin),
      direction: dto.PullDirection.NEWER,
      limit: 100_000n,
    });
    const { chatList } = await me.chatGet({ itemList: [{ chatId }] });
    const unread = Number(chatList[0]?.chatUnread.chatUnreadCount);
    const msgs = msgList.map(({ msgId, msgBase, msgContent: { body } }) => {
      const isRecalled = msgBase.msgStatus === dto.MsgStatus.RECALLED;
      const text = body.case === "text" ? body.value.content : body.case;
      // The id and text must be put together just as in shownBy, since the lines are compared as
      // strings.
      return `${msgId} ${isRecalled ? "recalled" : text}`;
    });
    held[chatId] = { msgs, unread };
  }
  return held;
}

/** What the phone shows of the same. Before it looks, its owner sends failed messages again. */
function shownBy(phone: Phone, chats: Chats): Promise<Held> {
  return phone.lab(({ actions, dto, store }, chats) => {
    const shown: Held = {};
    for (const [chatId, begin] of chats) {
      const state = store.currentState();
      const chat = store.getChat(state, chatId);
      const msgs: string[] = [];
      for (const { msgId } of chat?.msgList ?? []) {
        const { msgBase, msgContent } = store.getMsg(state, msgId) ?? {};
        // Leaves out messages from before the storm, and those not loaded yet, which keeps the
        // comparison failing until they arrive.
        if (!msgBase || Number(msgBase.chatSeqId) <= begin) continue;
        const isFailed = msgBase.msgStatus === dto.MsgStatus.SENT_FAILED;
        // This look still lists the message from the state taken before; a later try sees what
        // became of it.
        if (isFailed) store.emit(new actions.MsgResendAction({ msgId }));
        const isRecalled = msgBase.msgStatus === dto.MsgStatus.RECALLED;
        const body = msgContent?.body;
        const text = body?.case === "text" ? body.value.content : body?.case;
        msgs.push(`${msgId} ${isRecalled ? "recalled" : text}`);
      }
      shown[chatId] = { msgs, unread: Number(chat?.chatUnread?.chatUnreadCount) };
    }
    return shown;
  }, chats);
}
