/** A member with the app's own session: the store with all its handlers, and no screens. */
import { ClientInitAction } from "~/actions/session/client_init";
import { resetLocalState } from "~/actions/session/logout";
import { changeLoginInfo } from "~/api/login_info";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { currentState, emit, listenToStore } from "~/store/store";
import { backendUrl, signIn } from "./session";

export async function begin(account: { handle: string; password: string }): Promise<void> {
  const userAuthInfo = await signIn(account);
  await changeLoginInfo((info) => info.with({ backendUrl, userAuthInfo }));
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
