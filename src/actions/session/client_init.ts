/** Turns a stored sign-in into a running session. */

import { ChatCustomGroupRefreshAction } from "~/actions/chat_list/chat_custom_group";
import { ChatListLoadAction } from "~/actions/chat_list/chat_list_load";
import { OnlineDeviceListRefreshAction } from "~/actions/me/device";
import { deviceSettingsRestore } from "~/actions/me/settings";
import { UserProfileLoadAction, UserStatusDefaultListLoadAction } from "~/actions/me/user";
import { EmojiInfoLoadAction, EmojiInitListLoadAction } from "~/actions/messages/emoji";
import { StickerInfoLoadAction } from "~/actions/messages/sticker";
import { OrgFetchAction } from "~/actions/records";
import {
  AppInfo,
  apiErrorHandler,
  buildClientInfo,
  buildDeviceInfo,
  ConnectionState,
  defaultApiClient,
  type InitApiResult,
  initApi,
  resetApiWorker,
} from "~/api";
import { loadLoginInfo } from "~/api/login_info";
import { setUserLocalStorageCipher } from "~/api/secure_storage";
import { serverTimeUpdate } from "~/base/clock";
import { delayMs } from "~/base/delay";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { UiProfile, VamuxContext } from "~/store/records";
import { AuthStatus } from "~/store/records/enums";
import {
  currentState,
  emit,
  onStoreReset,
  registerReducer,
  setState,
  updateState,
} from "~/store/store";
import { apiUpdateHandle } from "./api_update";

/** While the server can't be reached, it is tried again every 3 to 10 seconds. */
export class ClientInitAction extends action() {}

export function clientInitReducersRegister() {
  // A later start takes the place of this one, and signing out ends it.
  let start = new AbortController();
  // Looks up `start` when the reset happens, so it ends the newest start and not the one that was
  // there at registration.
  onStoreReset(() => start.abort());

  registerReducer(ClientInitAction, async () => {
    start.abort();
    start = new AbortController();
    // Each run keeps its own signal. Reading `start.signal` after an await could give the signal
    // of a later run, and the older one would carry on beside it.
    const { signal } = start;

    const state = await storedSession();
    // A start that was overtaken while the login was loading must not write its state over the
    // newer one.
    if (signal.aborted) return;
    setState(state);
    if (state.profile.authStatus !== AuthStatus.success) return;

    let server = await connect();
    // The first attempt has been made without waiting. The signal is checked again after the
    // pause, so an ended start doesn't connect once more, and after the loop, so a connection that
    // came too late begins no session.
    while (!server && !signal.aborted) {
      updateState((now) => now.with({ connectionState: ConnectionState.Connecting }));
      // The random part keeps clients from all returning at the same moment: a draw of 0.5 waits
      // 6500 ms.
      await delayMs(3000 + Math.random() * 7000);
      if (!signal.aborted) server = await connect();
    }
    if (server && !signal.aborted) await sessionBegin(server, signal);
  });
}

/**
 * Makes a whole new state and leaves setting it to the caller. A stored login without a token
 * keeps its userId but gets the status `error`, which ends the start before any connection.
 */
async function storedSession(): Promise<VamuxContext> {
  const { backendUrl, userAuthInfo } = await loadLoginInfo();
  const isSignedIn = Boolean(userAuthInfo?.userAuthToken);
  return new VamuxContext({
    appInfo: new AppInfo({ backendUrl: backendUrl || import.meta.env.VITE_BACKEND_URL }),
    deviceInfo: await buildDeviceInfo(),
    clientInfo: buildClientInfo(),
    profile: new UiProfile({
      userId: userAuthInfo?.userId ?? "",
      userAuthInfo: userAuthInfo ?? dto.emptyOf(dto.UserAuthInfoSchema),
      authStatus: isSignedIn ? AuthStatus.success : AuthStatus.error,
    }),
  });
}

/**
 * Takes all it sends from the current state, so the stored session has to be set first. An
 * undefined result makes the caller try again.
 */
function connect(): Promise<InitApiResult | undefined> {
  const { appInfo, profile, deviceInfo, clientInfo } = currentState();
  const { userAuthInfo } = profile;
  resetApiWorker();
  return initApi(
    {
      appInfo,
      userAuthInfo,
      deviceInfo,
      clientInfo,
      env: "",
      refreshUserAuthInterval: true,
      shouldInit: true,
      connectWs: true,
    },
    apiErrorHandler(() => authStatusSet(AuthStatus.expired)),
    apiUpdateHandle,
  );
}

/**
 * Brings the connected client to a usable state, then starts the loading of records. It returns
 * early when the server needs setup, the start was ended, or this platform is disabled.
 */
async function sessionBegin(
  { clientInitResp, secureInfo }: InitApiResult,
  signal: AbortSignal,
): Promise<void> {
  const isWhole = dto.isSet(clientInitResp, "org");
  // Asks again only if the first response came without `org`. If that brings nothing either, the
  // first response is used.
  const init = (!isWhole && (await defaultApiClient.clientInit({}))) || clientInitResp;
  if (init.serverNeedSetup) return authStatusSet(AuthStatus.error);

  serverTimeUpdate(Number(init.serverTimestamp));
  setUserLocalStorageCipher(init.userClientLocalStorageEncryption);
  await deviceSettingsRestore();
  // The last await is behind this line: from here on everything runs in one go, and no further
  // check of the signal is needed.
  if (signal.aborted) return;

  // Set before the loads are emitted, so that their handlers find `init` and `secureInfo` in the
  // state. It also comes before the platform check, because the layout has to see that flag.
  updateState((state) => state.with({ appInfo: state.appInfo.with({ init, secureInfo }) }));
  if (init.disableClientPlatform) return; // the layout tells so and signs out
  // An org that came with the response goes straight into the cache and saves a request.
  if (dto.isSet(init, "org")) entityCache.putOrgs([init.org]);
  else emit(new OrgFetchAction({ orgIds: ["0"] }));

  // None of these is awaited, so the session counts as begun before their records are there.
  emit(new UserProfileLoadAction());
  emit(new StickerInfoLoadAction());
  emit(new EmojiInitListLoadAction());
  emit(new EmojiInfoLoadAction());
  emit(new UserStatusDefaultListLoadAction());
  emit(new OnlineDeviceListRefreshAction());
  emit(new ChatCustomGroupRefreshAction());
  emit(new ChatListLoadAction());
}

/**
 * Changes the status alone: userId and the stored login stay in the profile.
 */
function authStatusSet(authStatus: AuthStatus): void {
  updateState((state) => state.with({ profile: state.profile.with({ authStatus }) }));
}
