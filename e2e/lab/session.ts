import * as api from "../../src/api";
import { passwordHash } from "../../src/base/digest";

/** All that the connection reported since the page was opened. */
export const updates: api.ApiUpdate[] = [];

/** Starts the connection without anyone being signed in, as the login page does. */
export async function visit(backendUrl: string) {
  api.resetApiWorker();
  const appInfo = new api.AppInfo({ backendUrl });
  return api.initApi({ appInfo, env: "", shouldInit: true });
}

/** Signs in with the password and starts the member's own connection. */
export async function signIn(backendUrl: string, handle: string, password: string) {
  const server = await visit(backendUrl);
  if (!server) throw new Error("the server didn't take us in");
  const { userLoginPasswordHashAlgorithm, userLoginPasswordHashSalt } = server.clientInitResp;
  const answer = await api.throwingApiClient.userLoginPasswordConfirm({
    handle,
    passwordHash: await passwordHash(
      password,
      userLoginPasswordHashAlgorithm,
      userLoginPasswordHashSalt,
    ),
    isAutoLogin: true,
  });
  if (!answer) throw new Error("nobody was signed in");
  await start(backendUrl, answer.userAuthInfo);
  return answer.userAuthInfo;
}

/** Starts the connection of someone who is signed in. */
export async function start(
  backendUrl: string,
  userAuthInfo: NonNullable<api.InitApiParams["userAuthInfo"]>,
  onError?: api.ApiErrorHandler,
) {
  api.resetApiWorker();
  const params = {
    appInfo: new api.AppInfo({ backendUrl }),
    userAuthInfo,
    env: "",
    refreshUserAuthInterval: true,
    shouldInit: true,
    connectWs: true,
  };
  return api.initApi(params, onError, (update) => updates.push(update));
}
