import type { ApiCall } from "~/api/messages";
import type { RemoteProcedure } from "~/api/procedures";
import { accepted, type OpenedResponse } from "~/api/response";
import type { Bytes } from "~/base/bytes";
import { logInfo } from "~/base/log";
import { oneByOne } from "~/base/ordered";
import { apiContext, initialised } from "./context";
import { postToGateway } from "./gateway";
import { ensureUserAuth, userAuthExpiresSoon } from "./user_auth";

/** These make the session that all others wait for. */
const setUpCalls: readonly RemoteProcedure[] = ["transportInit", "clientInit", "userTokenRefresh"];

/** Gives the encoded `Response`. */
export async function callApiInWorker({ method, content }: ApiCall) {
  return (await answerTo(method, content)).bytes;
}

async function answerTo(method: RemoteProcedure, content: Bytes): Promise<OpenedResponse> {
  if (setUpCalls.includes(method)) return postToGateway(method, content);
  await initialised;
  return method === "msgSend" ? sendMessage(content) : postWithToken(method, content);
}

async function postWithToken(method: RemoteProcedure, content: Bytes) {
  if (userAuthExpiresSoon()) await ensureUserAuth();
  return postToGateway(method, content);
}

const inTurn = oneByOne();
let overdue = 0;

/**
 * Messages go by the socket, and only when it fails by HTTP. While some are on their way there, those
 * after them follow, so that none overtakes another.
 */
async function sendMessage(content: Bytes): Promise<OpenedResponse> {
  const answer = overdue === 0 && (await sendBySocket(content));
  if (answer) return accepted(answer);
  overdue++;
  try {
    return await inTurn(() => postWithToken("msgSend", content));
  } finally {
    overdue--;
  }
}

async function sendBySocket(content: Bytes): Promise<OpenedResponse | undefined> {
  try {
    return await apiContext().mainWs?.send("msgSend", content);
  } catch (error) {
    logInfo(`[WebSocket] a message goes by HTTP: ${error}`);
    return undefined;
  }
}
