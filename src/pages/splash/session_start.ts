/** Everything that knows the protocol comes with this file. The first screen does without it. */
import { ClientInitAction } from "~/actions/session/client_init";
import { resetLocalState } from "~/actions/session/logout";
import { emojiPreload } from "~/pages/layout/emoji_preload";
import { outsideWatch } from "~/pages/layout/outside_watch";
import { sessionWatch } from "~/pages/layout/session_watch";
import { callPlacesKeep } from "~/pages/meeting/overlay/call_places";
import { emit } from "~/store/store";

export { loginCodeSend, passwordLogin, phoneCodeLogin, visitServer } from "~/actions/session/login";

export async function sessionServicesStart(): Promise<void> {
  await resetLocalState();
  sessionWatch();
  outsideWatch();
  emojiPreload();
  callPlacesKeep();
}

/** Goes on with the sign-in that the device has kept. Whether it still holds, the server will tell. */
export function sessionResume(): void {
  emit(new ClientInitAction());
}
