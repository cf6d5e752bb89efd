import type { Person } from "./person";

/** Starts the app's session in the lab for a member, on their own phone or another's. */
export const begin = async (phone: Person, member: Person = phone): Promise<void> =>
  phone.lab(({ member }, credentials) => member.begin(credentials), await member.credentials());
