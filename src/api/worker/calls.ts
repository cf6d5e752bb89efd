import { logInfo } from "../../base/log";
import type { ApiCall } from "../messages";
import type { RemoteProcedure } from "../procedures";
import { apiContext, initialised } from "./context";
import { postToGateway } from "./gateway";
import { accepted, type OpenedResponse } from "./response";
import { ensureUserAuth, userAuthExpiresSoon } from "./user_auth";

/** These make the session that all others wait for. */
const setUpCalls: readonly RemoteProcedure[] = ["transportInit", "clientInit", "userTokenRefresh"];

/** Gives the encoded `Response`. Messages go by the socket, and only when it fails by HTTP. */
export async function callApiInWorker({ method, content }: ApiCall) {
  if (!setUpCalls.includes(method)) {
    await initialised;
    const answer = method === "msgSend" && (await sendBySocket(content));
    if (answer) return accepted(answer).bytes;
    if (userAuthExpiresSoon()) await ensureUserAuth();
  }
  return (await postToGateway(method, content)).bytes;
}

async function sendBySocket(content: ApiCall["content"]): Promise<OpenedResponse | undefined> {
  try {
    return await apiContext().mainWs?.send("msgSend", content);
  } catch (error) {
    logInfo(`[WebSocket] a message goes by HTTP: ${error}`);
    return undefined;
  }
}
