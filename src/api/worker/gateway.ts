/** Calls by HTTP, each one POST with its own key. */

import { ApiError, unknownError } from "~/api/api_error";
import type { SecureInfo } from "~/api/context";
import { RequestEnvelope } from "~/api/envelope";
import {
  encodeRequestContent,
  type RemoteProcedure,
  type RequestOf,
  type ResponseOf,
  responseOf,
} from "~/api/procedures";
import { encodeRequest } from "~/api/request";
import { accepted, type OpenedResponse, readResponse } from "~/api/response";
import type { Bytes } from "~/base/bytes";
import { logInfo } from "~/base/log";
import * as dto from "~/dto";
import { apiContext, serverAddress } from "./context";
import { post } from "./post";

const TIMEOUT_MS = 15_000;
const TRANSPORT_INIT_TIMEOUT_MS = 5_000;

/** Fails with an `ApiError`: the server's, or the unknown one when no proper answer came. */
export async function postToGateway(
  method: RemoteProcedure,
  content: Bytes,
  secureInfo: SecureInfo = apiContext().secureInfo,
): Promise<OpenedResponse> {
  const { userAuthInfo, deviceInfo, clientInfo, env, mainWs } = apiContext();
  // What is under the built-in key can be read by any server, also by one that only poses as ours.
  const hasProvedItself = secureInfo.transportAlgorithm !== "i1";
  const userAuthToken = hasProvedItself ? userAuthInfo.userAuthToken : undefined;
  const sender = { userAuthToken, deviceInfo, clientInfo, env };
  const timeoutMs = method === "transportInit" ? TRANSPORT_INIT_TIMEOUT_MS : TIMEOUT_MS;
  try {
    const envelope = new RequestEnvelope(secureInfo);
    const request = await envelope.sealRequest(encodeRequest(method, content, sender));
    const answer = await post(`${serverAddress()}/api/v1/gateway`, request, timeoutMs);
    const secureResponse = dto.decode(dto.SecureResponseSchema, answer);
    return accepted(readResponse(await envelope.openResponse(secureResponse)));
  } catch (error) {
    if (error instanceof ApiError) throw error;
    logInfo(`${method} got no answer: ${error}`);
    mainWs?.reconnect();
    throw unknownError();
  }
}

/** What the worker asks for itself. */
export async function callGateway<P extends RemoteProcedure>(
  method: P,
  request: RequestOf<P>,
  secureInfo?: SecureInfo,
): Promise<ResponseOf<P> | undefined> {
  const content = encodeRequestContent(method, request);
  const { bytes } = await postToGateway(method, content, secureInfo);
  return responseOf(method, dto.decode(dto.ResponseSchema, bytes));
}
