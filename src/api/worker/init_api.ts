import { SecureInfo } from "~/api/context";
import {
  decoded,
  encoded,
  type InitApiParams,
  type InitApiResult,
  type SessionParams,
} from "~/api/messages";
import { serverTimeUpdate } from "~/base/clock";
import * as dto from "~/dto";
import { apiContext, markInitialised, updateApiContext } from "./context";
import { callGateway } from "./gateway";
import { postWorkerUpdate } from "./port";
import { secureInfoFromTransportInit } from "./secure_info";
import { ensureUserAuth } from "./user_auth";
import { WebSocketClient } from "./web_socket_client";

type SessionFields = Omit<InitApiParams, "appInfo" | "connectWs" | "updateOnly">;

/** Takes over what is given and, unless that was all, starts the session with it. */
export async function initApiInWorker(params: SessionParams): Promise<InitApiResult | undefined> {
  const { server, connectWs, updateOnly, ...session } = params;
  updateApiContext(decoded<SessionFields>(session));
  if (server) {
    const { backendUrl, serverTimestamp, secureInfo } = server;
    updateApiContext({ backendUrl, secureInfo: new SecureInfo(secureInfo) });
    if (serverTimestamp) serverTimeUpdate(Number(serverTimestamp));
  }
  if (session.userAuthInfo) {
    // Not the bytes it came in: fields that we don't know still lie there, and what is sent is gone.
    const { userAuthInfo } = apiContext();
    postWorkerUpdate(encoded({ type: "UserAuthUpdate", userAuthInfo }));
  }
  if (updateOnly) {
    // A socket tells who we are only when it opens.
    if (session.clientInfo || session.deviceInfo) apiContext().mainWs?.reconnect({ atOnce: true });
    return undefined;
  }

  const result = apiContext().shouldInit ? await agreeWithServer() : undefined;
  if (apiContext().shouldInit && !result) return undefined;
  markInitialised();
  if (connectWs) {
    const mainWs = apiContext().mainWs ?? new WebSocketClient();
    updateApiContext({ mainWs });
    void mainWs.connect();
  }
  if (apiContext().refreshUserAuthInterval) await ensureUserAuth();
  return result;
}

/** Nothing when the server gave no answer that we may go by, or is no longer the one we want. */
async function agreeWithServer(): Promise<InitApiResult | undefined> {
  const { backendUrl } = apiContext();
  const transport = await callGateway("transportInit", {});
  if (!transport) return undefined;

  const secureInfo = await secureInfoFromTransportInit(transport);
  const clientInitResp = await callGateway("clientInit", {}, secureInfo);
  if (!clientInitResp || apiContext().backendUrl !== backendUrl) return undefined;
  // Anyone can have the built-in key, so it only serves to set up a new server.
  if (secureInfo.transportAlgorithm === "i1" && !clientInitResp.serverNeedSetup) return undefined;

  updateApiContext({ secureInfo });
  // It has no members yet, so nobody's token is for it.
  if (clientInitResp.serverNeedSetup) {
    updateApiContext({ userAuthInfo: dto.emptyOf(dto.UserAuthInfoSchema) });
  }
  serverTimeUpdate(Number(clientInitResp.serverTimestamp));
  return { clientInitResp, secureInfo };
}
