/** The connection as the interface thread starts, changes and ends it. */
import { logError } from "~/base/log";
import { optional, record } from "~/base/record";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { toApiError } from "./api_error";
import { runningApiWorker, startApiWorker, stopApiWorker } from "./api_worker";
import { type ApiErrorHandler, setStandardErrorHandler } from "./client";
import { AppInfo } from "./context";
import {
  type ApiUpdate,
  type ClientConnectionStateChange,
  encoded,
  type InitApiParams,
  type InitApiResult,
} from "./messages";

/** What the connection was last given, with the transport and description agreed since. */
export class SharedApiContext extends record("SharedApiContext", {
  appInfo: new AppInfo(),
  userAuthInfo: optional<dto.UserAuthInfo>(),
  deviceInfo: optional<dto.DeviceInfo>(),
  clientInfo: optional<dto.ClientInfo>(),
  env: optional<string>(),
}) {}

let shared = new SharedApiContext();

export function sharedApiContext(): SharedApiContext {
  return shared;
}

/**
 * Starts the connection worker when none runs, and gives it the session. The answer is the server's
 * description with the agreed transport; nothing when that failed or only values were updated. An
 * error handler given here is the standard one of all calls from now on.
 */
export async function initApi(
  params: InitApiParams,
  onError?: ApiErrorHandler,
  onUpdate?: (update: ApiUpdate) => void,
): Promise<InitApiResult | undefined> {
  const worker = runningApiWorker() ?? startApiWorker(onUpdate);
  if (onError) setStandardErrorHandler(onError);

  const { appInfo, ...given } = withoutUndefined(params);
  const { userAuthInfo, deviceInfo, clientInfo, env } = given;
  const { backendUrl } = appInfo ?? shared.appInfo;
  shared = shared.with(withoutUndefined({ appInfo, userAuthInfo, deviceInfo, clientInfo, env }));
  try {
    const result = await worker.initApi({
      ...encoded(given),
      server: appInfo && {
        backendUrl,
        serverTimestamp: appInfo.init.serverTimestamp,
        secureInfo: { ...appInfo.secureInfo },
      },
      relayPosts: platform.post !== undefined,
    });
    // The user may have turned to another server meanwhile.
    if (!result || shared.appInfo.backendUrl !== backendUrl) return undefined;
    const { clientInitResp: init, secureInfo } = result;
    shared = shared.with({ appInfo: new AppInfo({ backendUrl, init, secureInfo }) });
    return result;
  } catch (error) {
    logError("the session didn't start", error);
    await onError?.(toApiError(error));
    return undefined;
  }
}

/** Ends the connection and forgets the session. Calls that still wait fail. */
export function resetApiWorker(): void {
  stopApiWorker();
  setStandardErrorHandler(undefined);
  shared = new SharedApiContext();
}

/** Makes sure of the main socket, when the network may have changed. */
export function reconnectApi(): void {
  runningApiWorker()?.tell({ fn: "reconnectApi" });
}

export function updateClientConnectionState(change: ClientConnectionStateChange): void {
  runningApiWorker()?.tell({ fn: "updateClientConnectionState", data: change });
}

function withoutUndefined<T extends object>(fields: T): Partial<T> {
  const entries = Object.entries(fields).filter(([, value]) => value !== undefined);
  return Object.fromEntries(entries) as Partial<T>;
}
