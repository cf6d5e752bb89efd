/** A member with the app's own session: the store with all its handlers, and no screens. */
import { ClientInitAction } from "~/actions/session/client_init";
import { resetLocalState } from "~/actions/session/logout";
import { changeLoginInfo, type LoginInfo } from "~/api/login_info";
import type { ChangesOf } from "~/base/record";
import * as dto from "~/dto";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { currentState, emit, listenToStore } from "~/store/store";
import { backendUrl } from "./session";

/** Keeps a sign-in on the device, with what else the login page keeps there. */
export async function keep(credentials: Uint8Array, others?: ChangesOf<LoginInfo>): Promise<void> {
  const userAuthInfo = dto.decode(dto.UserAuthInfoSchema, credentials);
  await changeLoginInfo((info) => info.with({ backendUrl, userAuthInfo, ...others }));
}

export async function begin(credentials: Uint8Array): Promise<void> {
  await keep(credentials);
  await resetLocalState();
  emit(new ClientInitAction());
  await until((state) => getUser(state, state.profile.userId)?.userBase !== undefined);
}

/** Resolves once the state is like this. */
export function until(test: (state: VamuxContext) => boolean): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (!test(currentState())) return;
      stop();
      resolve();
    };
    const stop = listenToStore(look);
    look();
  });
}
