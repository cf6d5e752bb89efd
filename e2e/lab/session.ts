import * as api from "~/api";
import { delayMs } from "~/base/delay";
import { passwordHash } from "~/base/digest";
import { Listeners } from "~/base/listeners";
import { nav, type Pages } from "~/base/nav";

/** All that the connection has reported in this page. */
export const updates: api.ApiUpdate[] = [];
const listeners = new Listeners();

/** The server of the test. */
export const { backendUrl } = globalThis as unknown as { backendUrl: string };

/** Starts the connection with nobody signed in, as the login page does. */
export function visit(url = backendUrl) {
  api.resetApiWorker();
  const appInfo = new api.AppInfo({ backendUrl: url });
  return api.initApi({ appInfo, env: "", shouldInit: true }, undefined, hear);
}

/** Signs in with a password, and the connection goes on as the member's own. */
export async function signIn({ handle, password }: { handle: string; password: string }) {
  const server = await visit();
  if (!server) throw new Error("the server didn't take us in");
  const { userLoginPasswordHashAlgorithm: algorithm, userLoginPasswordHashSalt: salt } =
    server.clientInitResp;
  const answer = await api.throwingApiClient.userLoginPasswordConfirm({
    handle,
    passwordHash: await passwordHash(password, algorithm, salt),
    isAutoLogin: true,
  });
  if (!answer) throw new Error("nobody was signed in");
  const { userAuthInfo } = answer;
  await api.initApi({ userAuthInfo, refreshUserAuthInterval: true, connectWs: true });
  return userAuthInfo;
}

/** Starts the connection as the app does for someone who is signed in. */
export function start(params: api.InitApiParams, onError?: api.ApiErrorHandler) {
  api.resetApiWorker();
  const session: api.InitApiParams = {
    appInfo: new api.AppInfo({ backendUrl }),
    env: "",
    refreshUserAuthInterval: true,
    shouldInit: true,
    connectWs: true,
    ...params,
  };
  return api.initApi(session, onError, hear);
}

/** Resolves with a page once it is open. */
export async function opened(name: keyof Pages) {
  for (;;) {
    const page = nav.find(name);
    if (page) return page;
    await delayMs(10);
  }
}

/** Resolves once the connection has reported something of this kind that fits. */
export function reported<T extends api.ApiUpdate["type"]>(
  type: T,
  fits: (update: Extract<api.ApiUpdate, { type: T }>) => boolean = () => true,
) {
  return new Promise<Extract<api.ApiUpdate, { type: T }>>((resolve) => {
    const look = () => {
      const found = updates.find((update) => update.type === type && fits(update as never));
      if (!found) return;
      stop();
      resolve(found as Extract<api.ApiUpdate, { type: T }>);
    };
    const stop = listeners.add(look);
    look();
  });
}

/** Resolves once the main socket has been in this state. */
export async function reached(name: keyof typeof api.ConnectionState): Promise<void> {
  const state = api.ConnectionState[name];
  await reported("ConnectionStateUpdate", (update) => update.connectionState === state);
}

function hear(update: api.ApiUpdate): void {
  updates.push(update);
  listeners.tell();
}
