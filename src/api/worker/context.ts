import { SecureInfo } from "~/api/context";
import { type ChangesOf, optional, record } from "~/base/record";
import * as dto from "~/dto";
import type { WebSocketClient } from "./web_socket_client";

/** What the worker knows of the session. Read it again after every wait: it may have changed. */
export class ApiContext extends record("ApiContext", {
  backendUrl: "",
  secureInfo: new SecureInfo(),
  userAuthInfo: dto.emptyOf(dto.UserAuthInfoSchema),
  deviceInfo: optional<dto.DeviceInfo>(),
  clientInfo: optional<dto.ClientInfo>(),
  env: optional<string>(),
  refreshUserAuthInterval: false,
  shouldInit: false,
  relayPosts: false,
  /** What the server was last told of the app's place on the device; each new socket repeats it. */
  clientConnectionState: optional<dto.ClientConnectionState>(),
  mainWs: optional<WebSocketClient>(),
}) {}

let context = new ApiContext();

export function apiContext(): ApiContext {
  return context;
}

export function updateApiContext(changes: ChangesOf<ApiContext>): void {
  context = context.with(changes);
}

export let markInitialised: () => void;
/** Resolved by the first session that has started. All calls but those that start it wait for this. */
export const initialised = new Promise<void>((resolve) => {
  markInitialised = resolve;
});

/** The server's address, checked: with an empty one the browser would post to its own origin. */
export function serverAddress(): string {
  const { backendUrl } = context;
  if (!/^https?:\/\//i.test(backendUrl)) throw new Error("the server address isn't one of http");
  return backendUrl;
}
