/*
 * Turns the server's record of requests into a flat list of ids, and asks the server for the
 * unread count it holds for someone.
 */
import type * as dto from "~/dto";
import type { LocalServer } from "../server";
import type { Person } from "./person";

/** What the server was told about reading, by chat or by message. */
export const readReports = (server: LocalServer): string[] =>
  server.requests.flatMap(({ method, content }) => {
    // A single request can name several messages, and each becomes an entry of its own.
    if (method === "msgRead") return (content as dto.MsgReadReq).msgIdList;
    const isAboutChat = method === "chatUnreadMark" || method === "chatUnreadUpdate";
    return isAboutChat ? [(content as dto.ChatUnreadUpdateReq).chatId] : [];
  });

export async function unreadAtServer(server: LocalServer, owner: Person, chatId: string) {
  const { chatList } = await server.as(owner.phoneNumber).chatGet({ itemList: [{ chatId }] });
  // A chat that the server doesn't give becomes NaN, which equals no expected count, not even 0.
  return Number(chatList[0]?.chatUnread.chatUnreadCount);
}
