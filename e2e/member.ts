import type { Phone } from "./phone";

/** Signs a member in and starts the app's session in the lab, on their own phone or another's. */
export const begin = (phone: Phone, member = phone) =>
  phone.lab(({ member }, account) => member.begin(account), member.account);
