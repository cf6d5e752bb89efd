/** Keeps a running session in step with the server, the network and the device. No view asks for it. */

import { UserDeviceInfoUpdateAction, UserDeviceLoadAction } from "~/actions/me/device";
import { UiBackgroundModeSetAction } from "~/actions/ui_global";
import {
  buildClientInfo,
  defaultApiClient,
  initApi,
  reconnectApi,
  updateClientConnectionState,
} from "~/api";
import { serverTimeUpdate } from "~/base/clock";
import { debouncedLeading } from "~/base/debouncer";
import { listenToLanguage } from "~/base/text";
import * as dto from "~/dto";
import { platform } from "~/platform";
import { entityCache } from "~/store/entity_cache";
import { isSessionRunning } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { currentState, emit, perform, updateState } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";

const REFRESH_MS = 60_000;

/** Several things ask for it at the same moment, such as the screen and the network coming back. */
export const reconnectApiDebounced = debouncedLeading(reconnectApi, 300);
const connectionStateDebounced = debouncedLeading(updateClientConnectionState, 300);

export function sessionKeep(): void {
  sessionEffect(isSessionRunning, (isRunning) => (isRunning ? keepInStep() : undefined));
  sessionEffect(ownDevice, deviceRecordUpdate);
}

function keepInStep(): () => void {
  clientDescriptionRefresh();
  if (!platform.isInForeground()) foregroundChange(false); // the user left while it was starting
  const refresh = setInterval(serverDescriptionRefresh, REFRESH_MS);
  const ends = [
    () => clearInterval(refresh),
    listenToLanguage(clientDescriptionRefresh),
    platform.listenToNetwork((online) => online && reconnectApiDebounced()),
    platform.listenToForeground(foregroundChange),
  ];
  return () => {
    for (const end of ends) end();
  };
}

/** This device as the server lists it, and the client that now runs on it. */
function ownDevice(state: VamuxContext) {
  const { profile, clientInfo } = state;
  return isSessionRunning(state)
    ? { userDeviceId: profile.userDevice?.userDeviceId, clientInfo }
    : undefined;
}

function deviceRecordUpdate(device: ReturnType<typeof ownDevice>): undefined {
  if (!device?.userDeviceId) return;
  const { clientInfo } = device;
  const update = (info: dto.UserDeviceInfo) => dto.change(info, { clientInfo });
  // Nobody asked for it, so nobody hears when it fails.
  void perform(new UserDeviceLoadAction()).then(() =>
    perform(new UserDeviceInfoUpdateAction({ update })),
  );
}

/** What an administrator changes about the server reaches the app without a new start. */
async function serverDescriptionRefresh(): Promise<void> {
  const init = await defaultApiClient.clientInit({});
  if (!init || !isSessionRunning(currentState())) return;
  serverTimeUpdate(Number(init.serverTimestamp));
  updateState((state) => state.with({ appInfo: state.appInfo.with({ init }) }));
  if (dto.isSet(init, "org")) entityCache.putOrgs([init.org]);
  await initApi({ appInfo: currentState().appInfo, updateOnly: true });
}

/** The server writes to a client in the language that it speaks. */
function clientDescriptionRefresh(): void {
  const before = currentState();
  const clientInfo = buildClientInfo();
  updateState((state) => state.with({ clientInfo }));
  if (currentState() !== before) void initApi({ clientInfo, updateOnly: true });
}

function foregroundChange(inForeground: boolean): void {
  if (inForeground) reconnectApiDebounced();
  connectionStateDebounced({ offlinePushNewMessage: !inForeground });
  emit(new UiBackgroundModeSetAction({ backgroundMode: !inForeground }));
}
