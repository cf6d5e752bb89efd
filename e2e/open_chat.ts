import type { Phone } from "./phone";
import { signedInBefore } from "./signed_in_before";

/** Someone opens the app, and in it one of their chats. */
export async function openChat(phone: Phone, chatName: string): Promise<void> {
  await signedInBefore(phone);
  await phone.page.goto("/");
  await phone.page.getByRole("button", { name: chatName, exact: true }).click();
  await phone.page.locator("[data-page='/chat']:not([data-moving])").waitFor();
}
