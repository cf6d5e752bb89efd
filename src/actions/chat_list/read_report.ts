/**
 * What the server, and with it my other devices, is told of my reading. A report that gets lost on its
 * way is made again when the connection is back, as things stand then. A refusal is an answer.
 */

import { CaughtUpAction } from "~/actions/connected";
import { throwingApiClient } from "~/api";
import { grouped } from "~/base/grouped";
import { newClientId } from "~/base/id";
import { refusalOf } from "~/base/refusal";
import { getChat } from "~/store/entries/lookup";
import { currentState, registerReducer } from "~/store/store";

/** Goes with what this device tells the server about reading, so that it knows its own news. */
export const chatUnreadOperationId = newClientId();

/** A server that can't digest a report would be asked for ever. */
const MOST_REPEATS = 5;

/** By the id of a chat or message: the newest report about it that has no answer. */
type Reports = Map<string, { readonly repeats: number; isLost: boolean }>;

let ofChats: Reports = new Map();
let ofMsgs: Reports = new Map();

export function readReportReducersRegister() {
  // Not just cleared: calls of the member before may still fail.
  ofChats = new Map();
  ofMsgs = new Map();
  registerReducer(CaughtUpAction, () => {
    for (const [repeats, chatIds] of lostIn(ofChats)) {
      for (const chatId of chatIds) void chatUnreadReport(chatId, repeats + 1);
    }
    for (const [repeats, msgIds] of lostIn(ofMsgs)) void msgReadReport(msgIds, repeats + 1);
  });
}

/** How far I have read a chat, and what is unread in it. */
export async function chatUnreadReport(chatId: string, repeats = 0): Promise<void> {
  const { chat } = currentState();
  const chatUnread = getChat(currentState(), chatId)?.chatUnread;
  if (!chatUnread) return;
  const operationUniqueId = chatUnreadOperationId;
  const news = { chatId, chatUnread, chatTotalUnread: chat.totalUnread, operationUniqueId };
  await answerAwait(ofChats, [chatId], throwingApiClient.chatUnreadUpdate(news), repeats);
}

/** Made again, it is a report of the counts: the mark would cover what has come in since. */
export async function chatUnreadMarkReport(chatId: string, markUnread: boolean): Promise<void> {
  const mark = { chatId, markUnread, operationUniqueId: chatUnreadOperationId };
  await answerAwait(ofChats, [chatId], throwingApiClient.chatUnreadMark(mark));
}

export async function msgReadReport(msgIds: readonly string[], repeats = 0): Promise<void> {
  await answerAwait(ofMsgs, msgIds, throwingApiClient.msgRead({ msgIdList: [...msgIds] }), repeats);
}

async function answerAwait(
  reports: Reports,
  ids: readonly string[],
  call: Promise<unknown>,
  repeats = 0,
) {
  const report = { repeats, isLost: false };
  for (const id of ids) reports.set(id, report);
  report.isLost = await call.then(
    () => false,
    (error) => refusalOf(error) === undefined,
  );
  if (report.isLost) return;
  for (const id of ids) if (reports.get(id) === report) reports.delete(id);
}

/** Their ids, by how often they have been repeated. */
function lostIn(reports: Reports): Map<number, string[]> {
  const lost = [...reports].filter(([, { isLost, repeats }]) => isLost && repeats < MOST_REPEATS);
  return grouped(lost.map(([id, { repeats }]) => [repeats, id] as const));
}
