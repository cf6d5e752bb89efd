import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { textOfMsg } from "../server/testing/messages";
import { begin } from "./member";
import type { Person } from "./person";
import { talk } from "./talk";

/** The private chat of two people, on the first one's phone, which has received all there was. */
export class PrivateChat {
  private constructor(
    readonly id: string,
    private readonly phone: Person,
    private readonly me: ReturnType<LocalServer["as"]>,
    /** The other one writes. Gives the ids of the messages. */
    readonly hear: (...texts: readonly string[]) => Promise<string[]>,
    private readonly formerSeqId: bigint,
  ) {}

  static async of(server: LocalServer, phone: Person, peer: Person) {
    await begin(phone);
    await phone.lab(({ member }) => member.until(({ msg }) => msg.maxUserSeqId !== undefined));
    const me = server.as(phone.phoneNumber);
    const { chat } = await me.privateCreateOrGet({ userId: peer.userId });
    await phone.lab(({ store }, chatId) => store.entityCache.fetchChats([chatId]), chat.chatId);
    const { say } = await talk(server, peer, phone);
    const { chatSeqId } = chat.chatLatestMsg.msg.msgBase;
    return new PrivateChat(chat.chatId, phone, me, say, chatSeqId);
  }

  /** The phone's owner writes. Resolves when the server has it, or it has failed. */
  say(text: string) {
    return this.phone.lab(
      ({ actions, store }, msg) => store.perform(new actions.TextMsgSendAction(msg)),
      { target: this.id, text },
    );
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
