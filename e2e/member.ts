import type { Person } from "./person";
import type { Phone } from "./phone";

/** Starts the app's session in the lab for a member, on their own phone or another's. */
export const begin = async (phone: Person, member: Person = phone): Promise<void> =>
  phone.lab(({ member }, credentials) => member.begin(credentials), await member.credentials());

/** The same on a phone whose screen shows the app's pages. */
export const open = async (phone: Phone, member?: Phone): Promise<void> => {
  await begin(phone, member);
  await phone.lab(async ({ screens }) => void (await screens.show()));
};
