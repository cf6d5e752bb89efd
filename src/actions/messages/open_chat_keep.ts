/** What follows from the chat that lies open. The stack of pages says which that is, not a flag. */
import { defaultApiClient } from "~/api";
import { nav } from "~/base/nav";
import { platform } from "~/platform";
import { chatClose } from "~/store/chat_list/chat_remove";
import { canTakeScreenshots } from "~/store/entries/chat_predicates";
import { getCurrentChat } from "~/store/entries/lookup";
import { Selection, subscribe } from "~/store/selection";
import { currentState, onStoreReset, updateState } from "~/store/store";

/** A chat that is closed and opened again at once never stops being the current one. */
const CLOSE_DELAY_MS = 200;

export function openChatKeep(): void {
  const mayTakeScreenshots = new Selection((state) => canTakeScreenshots(getCurrentChat(state)));
  const screenshotsFollow = () =>
    platform.screenshotsAllow(!isChatInView() || mayTakeScreenshots.read() === true);

  let isOpen = false;
  let closing: ReturnType<typeof setTimeout> | undefined;
  const currentChatFollow = () => {
    const wasOpen = isOpen;
    isOpen = Boolean(nav.find("/chat"));
    if (isOpen) clearTimeout(closing);
    else if (wasOpen) closing = setTimeout(currentChatClear, CLOSE_DELAY_MS);
  };

  onStoreReset(subscribe(mayTakeScreenshots, screenshotsFollow));
  onStoreReset(nav.listen(screenshotsFollow));
  onStoreReset(nav.listen(currentChatFollow));
  onStoreReset(() => clearTimeout(closing));
}

/** Its pages, and pictures opened from them. */
function isChatInView(): boolean {
  const name = nav.topPage?.name ?? "";
  return name.startsWith("/chat") || (name === "/media/gallery" && Boolean(nav.find("/chat")));
}

function currentChatClear(): void {
  const { currentChatId } = currentState().uiMessagePage;
  if (!currentChatId) return;
  updateState((state) => chatClose(state, currentChatId));
  void defaultApiClient.chatLeave({ chatId: currentChatId });
}
