import type { LocalServer } from "../server";
import { textMsg, textOfMsg } from "../server/testing/messages";
import * as dto from "../src/dto";
import { begin } from "./member";
import type { Phone } from "./phone";

/** The private chat of two people, on the first one's phone, which has received all there was. */
export class PrivateChat {
  private constructor(
    readonly id: string,
    private readonly phone: Phone,
    private readonly me: ReturnType<LocalServer["as"]>,
    private readonly peer: ReturnType<LocalServer["as"]>,
    private readonly formerSeqId: bigint,
  ) {}

  static async of(server: LocalServer, phone: Phone, { phoneNumber }: Phone) {
    await begin(phone);
    const userId = await phone.lab(async ({ member, store }) => {
      await member.until(({ msg }) => msg.maxUserSeqId !== undefined);
      return store.currentState().profile.userId;
    });
    const peer = server.as(phoneNumber);
    const { chat } = await peer.privateCreateOrGet({ userId });
    await phone.lab(({ store }, chatId) => store.entityCache.fetchChats([chatId]), chat.chatId);
    const { chatSeqId } = chat.chatLatestMsg.msg.msgBase;
    return new PrivateChat(chat.chatId, phone, server.as(phone.phoneNumber), peer, chatSeqId);
  }

  /** The other one writes. Gives the ids of the messages. */
  async hear(...texts: readonly string[]): Promise<string[]> {
    const msgIds: string[] = [];
    for (const text of texts) {
      const { msgId } = await this.peer.msgSend({ chatId: this.id, ...textMsg(text) });
      msgIds.push(msgId);
    }
    return msgIds;
  }

  /** The texts that the server has for the phone's owner since the beginning. */
  async held(): Promise<(string | undefined)[]> {
    const direction = dto.PullDirection.NEWER;
    const request = {
      chatId: this.id,
      chatSeqIdBegin: this.formerSeqId,
      direction,
      limit: 10_000n,
    };
    return (await this.me.msgPullByChat(request)).msgList.map(textOfMsg);
  }

  /** The texts that the phone has, those of them that its page shows, and how many are unread. */
  shown() {
    return this.phone.lab(({ store }, chatId) => {
      const state = store.currentState();
      const { msgList, msgListViewport, chatUnread } = store.getChat(state, chatId) ?? {};
      const texts = (list = msgList) =>
        Array.from(list ?? [], ({ msgId }) => {
          const { body } = store.getMsg(state, msgId)?.msgContent ?? {};
          return body?.case === "text" ? body.value.content : "";
        });
      const unread = Number(chatUnread?.chatUnreadCount);
      return { list: texts(), page: texts(msgListViewport), unread };
    }, this.id);
  }
}

/** "3", "4" and "5": texts that tell their order. */
export const numbers = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => String(first + index));
