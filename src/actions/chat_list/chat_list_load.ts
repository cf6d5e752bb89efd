import { untilLoaded } from "~/actions/connected";
import { defaultApiClient } from "~/api";
import { entityCache } from "~/store/entity_cache";
import { getChat } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import { currentState, onStoreReset, registerReducer, updateState } from "~/store/store";
import { chatListSnapshotLoad } from "./chat_list_snapshot";

/** Gets all my chats: first those that stood at the top last time, so that there is a list at once. */
export class ChatListLoadAction extends action() {}

const PAGE_SIZE = 10_000n;
/** So many are on their way at a time. */
const SLICE_SIZE = 150;

export function chatListLoadReducersRegister() {
  const session = new AbortController();
  onStoreReset(() => session.abort());

  const othersLoad = untilLoaded(() => allChatsLoad(session.signal));
  registerReducer(ChatListLoadAction, async () => {
    if (await chatListSnapshotLoad()) chatListShow();
    await othersLoad();
  });
}

/** Before anything has come, an empty list would say that I have no chats. */
function chatListShow(): void {
  updateState((state) => messagePageChange(state, { chatListLoaded: true }));
}

/** False when some of them are missing. */
async function allChatsLoad(signal: AbortSignal): Promise<boolean> {
  const isLoaded = (chatId: string) => getChat(currentState(), chatId)?.chatBase !== undefined;
  let isWhole = true;
  for (let skip = 0n; !signal.aborted; skip += PAGE_SIZE) {
    const page = await defaultApiClient.chatListGet({ skip, limit: PAGE_SIZE });
    if (!page) return false;
    for (let start = 0; start < page.chatIdList.length && !signal.aborted; start += SLICE_SIZE) {
      const slice = page.chatIdList.slice(start, start + SLICE_SIZE);
      await entityCache.fetchChats(slice.filter((chatId) => !isLoaded(chatId)));
      if (slice.some(isLoaded)) chatListShow();
      if (!slice.every(isLoaded)) isWhole = false;
    }
    if (!page.hasMore) break;
  }
  if (isWhole && !signal.aborted) chatListShow();
  return isWhole;
}
