import { nav } from "../base/nav";
import { action } from "../store/event_bus";

/** Opens a chat, or the private one with a user. */
export class GoToChatAction extends action<{
  chatId?: string;
  userId?: string;
  /** Who asks loads the messages. */
  skipLatestPull?: boolean;
  /** The chat rises to the top of the chat list. */
  moveToTop?: boolean;
  /** The chat's page is shown. */
  onSuccess?: () => void;
  onError?: () => void;
}>() {}

/** Brings the current chat to the front. A chat page below others gives way to a fresh one. */
export function openChatPage(): void {
  if (nav.topPage?.name === "/chat") return;
  const below = nav.find("/chat");
  if (below) {
    nav.popUntil("/chat");
    nav.close(below.id);
  }
  nav.push("/chat");
}
