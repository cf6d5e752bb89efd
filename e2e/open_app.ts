import type { Phone } from "./phone";
import { type Kept, signedInBefore } from "./signed_in_before";

/** Someone who has signed in before opens the app. */
export async function openApp(phone: Phone, kept?: Kept): Promise<void> {
  await signedInBefore(phone, kept);
  await phone.page.goto("/");
}
