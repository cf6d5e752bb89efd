/** The same messages for several chats and people. */

import { privateChatId } from "~/actions/chat_list/private_chat";
import { refusalOf } from "~/base/refusal";
import { getMsg } from "~/store/entries/lookup";
import { isMsgDeleted } from "~/store/entries/msg_predicates";
import { currentState, type Outcome, perform } from "~/store/store";
import {
  MsgOrder,
  MsgResendAction,
  MsgSendAction,
  type MsgTarget,
  type MsgToSend,
  textMsg,
} from "./msg_send";

/** What came of it for one target. */
export type Delivery = Outcome & {
  /** Everything has arrived but the note. */
  readonly isNoteLost?: boolean;
};

/** One message in one chat. */
interface Copy {
  /** Under which it stands there. */
  msgId?: string;
  /** Each call tries to get it there, until it has arrived. */
  send(order: MsgOrder): Promise<Outcome>;
}

const done: Outcome = { ok: true, value: undefined };

/**
 * Sends messages to several targets, and then a note to each whom they have reached. Those whom not all has
 * reached may be tried again: they get what is missing, nothing twice, and what stands in their chats as
 * failed goes from there.
 */
export class MsgFanOut {
  /** By chat, and there by the message or the note's text. */
  private readonly underway = new Map<string, Map<MsgToSend | string, Copy>>();

  constructor(
    private readonly msgs: readonly MsgToSend[],
    /** With it, `send` doesn't wait for files, and this tells when one of them hasn't arrived. */
    private readonly onLateFailure?: () => void,
  ) {}

  /** Gives what came of it for each target, in their order. */
  send(targets: readonly MsgTarget[], note = ""): Promise<Delivery[]> {
    return Promise.all(targets.map((target) => this.sendTo(target, note)));
  }

  private async sendTo({ target, targetIsUser }: MsgTarget, note: string): Promise<Delivery> {
    let chatId = target;
    try {
      if (targetIsUser) chatId = await privateChatId(target);
    } catch (error) {
      return { ok: false, reason: refusalOf(error) };
    }

    const delivery = this.deliver(chatId, note);
    const { onLateFailure } = this;
    if (!this.hasFiles || !onLateFailure) return delivery;
    // Files take their time. They stand in the chat by now, which shows how they get on.
    void delivery.then(({ ok }) => ok || onLateFailure());
    return done;
  }

  private async deliver(chatId: string, note: string): Promise<Delivery> {
    const copies = this.underway.get(chatId) ?? new Map<MsgToSend | string, Copy>();
    this.underway.set(chatId, copies);
    const order = new MsgOrder();
    const send = (key: MsgToSend | string, msg: MsgToSend) => {
      const copy = copies.get(key) ?? copyFor(chatId, msg);
      copies.set(key, copy);
      return copy.send(order);
    };
    const outcomes = await Promise.all(this.msgs.map((msg) => send(msg, msg)));
    const failure = outcomes.find(({ ok }) => !ok);
    if (failure && !this.hasFiles) return failure; // the note goes with the next try
    const noted = note ? await send(note, textMsg(note)) : done;
    if (failure) return failure;
    if (!noted.ok) return { ...noted, isNoteLost: true };

    this.underway.delete(chatId); // whoever is chosen again gets it again
    return done;
  }

  private get hasFiles(): boolean {
    return this.msgs.some(({ uploadList }) => uploadList);
  }
}

function copyFor(chatId: string, msg: MsgToSend): Copy {
  let outcome: Outcome | undefined;
  const copy: Copy = {
    async send(order) {
      if (outcome?.ok) return outcome;
      const failed = getMsg(currentState(), copy.msgId);
      // Its answer got lost, but not the message: the server's own copy has taken its place.
      if (copy.msgId && !failed) outcome = done;
      else if (failed && !isMsgDeleted(failed)) {
        outcome = await perform(new MsgResendAction({ msgId: failed.msgId, order }));
      } else {
        const onQueued = (msgId: string) => {
          copy.msgId = msgId;
        };
        outcome = await perform(new MsgSendAction({ ...msg, target: chatId, order, onQueued }));
      }
      return outcome;
    },
  };
  return copy;
}
