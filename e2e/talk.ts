import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { textMsg, textOfMsg } from "../server/testing/messages";
import type { Person } from "./person";

/** The private chat of two people. The first one writes in it, without their phone. */
export async function talk(server: LocalServer, writer: Person, reader: Person) {
  const me = server.as(writer.phoneNumber);
  const { chatId } = (await me.privateCreateOrGet({ userId: reader.userId })).chat;
  return {
    id: chatId,
    /** Gives the ids of the messages. */
    async say(...texts: readonly string[]): Promise<string[]> {
      const msgIds: string[] = [];
      for (const text of texts) {
        const { msgId } = await me.msgSend({ chatId, ...textMsg(text) });
        msgIds.push(msgId);
      }
      return msgIds;
    },
    /** All that was said, the first thing first. */
    async texts(): Promise<string[]> {
      const pull = { chatId, direction: dto.PullDirection.OLDER, limit: 10_000n };
      return (await me.msgPullByChat(pull)).msgList.map((msg) => textOfMsg(msg) ?? "").reverse();
    },
  };
}

/** "3", "4" and "5": texts that tell their order. */
export const numbers = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => String(first + index));
