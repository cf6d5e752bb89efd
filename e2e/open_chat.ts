import { openApp } from "./open_app";
import type { Phone } from "./phone";

/** Someone opens the app, and in it one of their chats. */
export async function openChat(phone: Phone, chatName: string): Promise<void> {
  await openApp(phone);
  await phone.page.getByRole("button", { name: chatName, exact: true }).click();
  await phone.page.locator("[data-page='/chat']:not([data-moving])").waitFor();
}
