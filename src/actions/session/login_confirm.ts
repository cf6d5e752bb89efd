import { defaultApiClient } from "~/api";
import { nav } from "~/base/nav";
import { QuietRefusal } from "~/base/refusal";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** How another client of mine asks to be let in: by a code that I scan, or by a notice to this phone. */
export type LoginConfirmType = "QR_CODE_LOGIN_CONFIRM" | "AUTO_PHONE_LOGIN_CONFIRM";

/** Lets the other client in, or not. */
export class LoginConfirmAction extends action<{
  session: string;
  type: LoginConfirmType;
  confirmLogin: boolean;
  /** From now on it needs no confirmation. */
  isAutoLogin: boolean;
}>() {}

export function loginConfirmOpen(session: string, type: LoginConfirmType): void {
  const again = nav.topPage?.args.session !== session;
  nav.push("/login/confirm", { session, type }, { again });
}

export function loginConfirmReducersRegister() {
  registerReducer(LoginConfirmAction, async ({ session, type, ...answer }) => {
    const sent =
      type === "QR_CODE_LOGIN_CONFIRM"
        ? await defaultApiClient.userLoginQrCodeConfirm({ qrCodeSession: session, ...answer })
        : await defaultApiClient.userLoginAutoPhoneConfirm({
            autoPhoneSession: session,
            ...answer,
          });
    if (!sent) throw new QuietRefusal();
  });
}
