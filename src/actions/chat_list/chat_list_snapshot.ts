/** The server remembers which chats stood at the top of my lists, so that the next start shows them at once. */
import { defaultApiClient } from "~/api";
import { oneByOne } from "~/base/ordered";
import { sameValue } from "~/base/value";
import { ChatsChangedAction, entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { UiChatListSnapshot, type VamuxContext } from "~/store/records";
import { UiChatListTabType } from "~/store/records/tabs";
import { currentState, emit, registerReducer, updateState } from "~/store/store";

/** Tells the server when other chats have come to the top. */
export class ChatListSnapshotSyncAction extends action() {}

const DEPTH = 50;
const { message, later, minimize } = UiChatListTabType;

export function chatListSnapshotReducersRegister() {
  // Whoever asks while one waits for its turn is served by that one.
  const inTurn = oneByOne();
  let isWaiting = false;
  registerReducer(ChatListSnapshotSyncAction, async () => {
    if (isWaiting) return;
    isWaiting = true;
    await inTurn(() => {
      isWaiting = false;
      return snapshotSync();
    });
  });
  registerReducer(ChatsChangedAction, () => emit(new ChatListSnapshotSyncAction()));
}

/** False when it can't be had. */
export async function chatListSnapshotLoad(): Promise<boolean> {
  const answer = await defaultApiClient.chatListSnapshotGet({});
  if (!answer) return false;
  const { chatListSnapshotVersion: version, chatList } = answer;
  snapshotSet(version, chatList.map(({ chatId }) => chatId).sort());
  entityCache.putChats(chatList);
  return true;
}

async function snapshotSync(): Promise<void> {
  const { uiMessagePage, chat } = currentState();
  const { version, chatIdList: before } = chat.listSnapshot;
  const chatIdList = chatsOnTop(currentState());
  // Before the last one has been loaded, there is nothing better to put in its place.
  if (!uiMessagePage.chatListLoaded || sameValue(chatIdList, before)) return;
  const answer = await defaultApiClient.chatListSnapshotUpdate({
    chatListSnapshotVersion: version,
    chatIdList,
  });
  if (answer) snapshotSet(answer.chatListSnapshotVersion, chatIdList);
}

function chatsOnTop({ uiMessagePage }: VamuxContext): string[] {
  const items = [message, later, minimize].flatMap(
    (tab) => uiMessagePage.tabs.get(tab)?.chatList?.take(DEPTH).toArray() ?? [],
  );
  return [...new Set(items.map(({ chatId }) => chatId))].sort();
}

function snapshotSet(version: bigint, chatIdList: readonly string[]): void {
  const listSnapshot = new UiChatListSnapshot({ version, chatIdList });
  updateState((state) => state.with({ chat: state.chat.with({ listSnapshot }) }));
}
