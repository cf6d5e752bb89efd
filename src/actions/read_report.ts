/**
 * What the server, and with it my other devices, is told of my reading. A report that gets lost on its
 * way is made again when the connection is back, as things stand then. A refusal is an answer.
 */
import { throwingApiClient as api, refusalOf } from "../api";
import { newClientId } from "../base/id";
import { getChat } from "../store/lookup";
import { currentState, registerReducer } from "../store/store";
import { CaughtUpAction } from "./connected";

/** Goes with what this device tells the server about reading, so that it knows its own news. */
export const chatUnreadOperationId = newClientId();

/** By the id of a chat or message: the newest report about it that has no answer. */
type Reports = Map<string, { isLost: boolean }>;

let ofChats: Reports = new Map();
let ofMsgs: Reports = new Map();

export function readReportReducersRegister() {
  // Not just cleared: calls of the member before may still fail.
  ofChats = new Map();
  ofMsgs = new Map();
  registerReducer(CaughtUpAction, () => {
    for (const chatId of lostIn(ofChats)) void chatUnreadReport(chatId);
    const msgIds = lostIn(ofMsgs);
    if (msgIds.length > 0) void msgReadReport(msgIds);
  });
}

/** How far I have read a chat, and what is unread in it. */
export async function chatUnreadReport(chatId: string): Promise<void> {
  const { chat } = currentState();
  const chatUnread = getChat(currentState(), chatId)?.chatUnread;
  if (!chatUnread) return;
  const operationUniqueId = chatUnreadOperationId;
  const news = { chatId, chatUnread, chatTotalUnread: chat.totalUnread, operationUniqueId };
  await answerAwait(ofChats, [chatId], api.chatUnreadUpdate(news));
}

/** Made again, it is a report of the counts: the mark would cover what has come in since. */
export async function chatUnreadMarkReport(chatId: string, markUnread: boolean): Promise<void> {
  const mark = { chatId, markUnread, operationUniqueId: chatUnreadOperationId };
  await answerAwait(ofChats, [chatId], api.chatUnreadMark(mark));
}

export async function msgReadReport(msgIds: readonly string[]): Promise<void> {
  await answerAwait(ofMsgs, msgIds, api.msgRead({ msgIdList: [...msgIds] }));
}

async function answerAwait(reports: Reports, ids: readonly string[], call: Promise<unknown>) {
  const report = { isLost: false };
  for (const id of ids) reports.set(id, report);
  report.isLost = await call.then(
    () => false,
    (error) => refusalOf(error) === undefined,
  );
  if (report.isLost) return;
  for (const id of ids) if (reports.get(id) === report) reports.delete(id);
}

function lostIn(reports: Reports): string[] {
  return [...reports].flatMap(([id, { isLost }]) => (isLost ? id : []));
}
