/** Everything that knows the protocol comes with this file. The first screen does without it. */
import { ClientInitAction } from "../../actions/client_init";
import { resetLocalState } from "../../actions/logout";
import { emit } from "../../store/store";
import { sessionWatch } from "../layout/session_watch";

export { passwordLogin, visitServer } from "../../actions/login";

export async function sessionServicesStart(): Promise<void> {
  await resetLocalState();
  sessionWatch();
}

/** Goes on with the sign-in that the device has kept. Whether it still holds, the server will tell. */
export function sessionResume(): void {
  emit(new ClientInitAction());
}
