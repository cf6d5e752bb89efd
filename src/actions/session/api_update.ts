import { ConnectedAction } from "~/actions/connected";
import { type ApiUpdate, ConnectionState } from "~/api";
import { serverTimeUpdate } from "~/base/clock";
import { logError } from "~/base/log";
import type * as dto from "~/dto";
import type { VamuxContext } from "~/store/records";
import { AuthStatus } from "~/store/records/enums";
import { emit, updateState } from "~/store/store";
import { connectionChange, pushTake } from "./inbox";

/** What the connection tells by itself. */
export function apiUpdateHandle(update: ApiUpdate): void {
  switch (update.type) {
    case "ServerClockUpdate":
      serverTimeUpdate(Number(update.serverTimestamp));
      break;
    case "UserAuthUpdate":
      updateState((state) => userAuthChange(state, update.userAuthInfo));
      break;
    case "ConnectionStateUpdate":
      updateState((state) => state.with({ connectionState: update.connectionState }));
      if (update.connectionState === ConnectionState.Connected) emit(new ConnectedAction());
      connectionChange(update).catch((error) => logError("missed messages not received", error));
      break;
    case "PushUpdate":
      pushTake(update);
  }
}

/**
 * Without a token the session is over, and the app asks to sign in again. Which login it was stays known
 * until then.
 */
function userAuthChange(state: VamuxContext, userAuthInfo: dto.UserAuthInfo): VamuxContext {
  const { userAuthToken } = userAuthInfo;
  const change = userAuthToken ? { userAuthInfo } : { authStatus: AuthStatus.expired };
  return state.with({ profile: state.profile.with(change) });
}
