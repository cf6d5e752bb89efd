import { useCallback, useEffect, useMemo, useState } from "react";
import { UserFetchAction } from "~/actions/records";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { recentChats } from "~/store/chat_list/recent_chats";
import type { VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { AwaitedView } from "~/widgets/AwaitedView";
import { EmptyHint } from "~/widgets/EmptyHint";
import { type ChatSelectorItem, itemKey } from "~/widgets/item_cell/item";
import { chatItem } from "~/widgets/item_cell/item_facts";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import { ChatSelectorRow } from "./ChatSelectorRow";
import type { ChatSelectorOptions } from "./chat_select";
import { useChatSelector } from "./chat_selector_controller";

/** My recent chats, in the order of the chat list. */
export function ChatSelectorRecentList() {
  const isLoaded = useStoreSelector((state) => state.uiMessagePage.chatListLoaded);
  return isLoaded ? <RecentItems /> : <AwaitedView />;
}

function RecentItems() {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { options } = useChatSelector();
  const items = useRecentItems(options);
  const keyAt = useCallback((index: number) => itemKey(items[index] as ChatSelectorItem), [items]);
  if (items.length === 0) {
    return <EmptyHint text={options.emptyText || t("emptyContact", "未找到最近联系人")} />;
  }
  return (
    <VirtualList count={items.length} keyOf={keyAt} rowHeight={68}>
      {(index) => <RecentRow item={items[index] as ChatSelectorItem} />}
    </VirtualList>
  );
}

function RecentRow({ item: { type, id } }: { item: ChatSelectorItem }) {
  const { checkInside } = useChatSelector().options;
  // Whether someone can be chosen may have changed since the chats were loaded.
  useEffect(() => {
    if (type !== "USER") return;
    const chatIdsByUser = new Map([[id, checkInside ? [checkInside] : []]]);
    emit(new UserFetchAction({ userIds: [id], chatIdsByUser }));
  }, [type, id, checkInside]);
  return <ChatSelectorRow item={{ type, id }} />;
}

/**
 * News reorder the chats, but no row may move from under a finger: those that are there keep their places,
 * and chats that are loaded later follow.
 */
function useRecentItems({ types }: ChatSelectorOptions): readonly ChatSelectorItem[] {
  const tabs = useStoreSelector((state) => state.uiMessagePage.tabs);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tabs say when there are other chats
  const latest = useMemo(() => recentItems(currentState(), types), [tabs, types]);
  const [first] = useState(latest);
  return useMemo(() => {
    const known = new Set(first.map(itemKey));
    const others = latest.filter((item) => !known.has(itemKey(item)));
    return others.length > 0 ? [...first, ...others] : first;
  }, [first, latest]);
}

function recentItems(
  state: VamuxContext,
  types: ChatSelectorOptions["types"],
): readonly ChatSelectorItem[] {
  const items = recentChats(state).map((chat) => chatItem(state, chat));
  return items.filter(({ type }) => types.includes(type));
}
