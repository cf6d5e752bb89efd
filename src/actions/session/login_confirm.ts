import { nav } from "~/base/nav";

/** How another client of mine asks to be let in: by a code that I scan, or by a notice to this phone. */
export type LoginConfirmType = "QR_CODE_LOGIN_CONFIRM" | "AUTO_PHONE_LOGIN_CONFIRM";

export function loginConfirmOpen(session: string, type: LoginConfirmType): void {
  const again = nav.topPage?.args.session !== session;
  nav.push("/login/confirm", { session, type }, { again });
}
