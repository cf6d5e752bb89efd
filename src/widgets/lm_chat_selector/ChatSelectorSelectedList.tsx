import { useCallback } from "react";
import { RemoveButton } from "~/widgets/RemoveButton";
import { TapRow } from "~/widgets/TapRow";
import { VirtualList } from "~/widgets/VirtualList";
import { ChatSelectorCell } from "./ChatSelectorCell";
import { type ChatSelectorItem, itemKey } from "./chat_select";

interface ChatSelectorSelectedListProps {
  readonly items: readonly ChatSelectorItem[];
  /** For one that may be taken back. */
  readonly onRemove?: (item: ChatSelectorItem) => (() => void) | undefined;
}

/** All that were chosen, one below the other. */
export function ChatSelectorSelectedList({ items, onRemove }: ChatSelectorSelectedListProps) {
  const keyAt = useCallback((index: number) => itemKey(items[index] as ChatSelectorItem), [items]);
  return (
    <VirtualList count={items.length} keyOf={keyAt} rowHeight={68}>
      {(index) => {
        const item = items[index] as ChatSelectorItem;
        const remove = onRemove?.(item);
        return (
          <TapRow>
            <ChatSelectorCell item={item} />
            {remove && <RemoveButton onTap={remove} />}
          </TapRow>
        );
      }}
    </VirtualList>
  );
}
