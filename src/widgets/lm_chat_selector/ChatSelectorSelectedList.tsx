/*
 * Lists items in a virtual list, each with a remove button if the caller allows it. It holds no
 * state: the items come from the caller, and a removal shows once the caller passes a new array.
 */
import { useCallback } from "react";
import { ItemCell } from "~/widgets/item_cell/ItemCell";
import { type ChatSelectorItem, itemKey } from "~/widgets/item_cell/item";
import { RemoveButton } from "~/widgets/RemoveButton";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import { TapRow } from "~/widgets/TapRow";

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
        // Asked for each row as it is drawn. Without `onRemove`, or when it returns undefined, the
        // row has no button.
        const remove = onRemove?.(item);
        return (
          <TapRow>
            <ItemCell item={item} />
            {remove && <RemoveButton onTap={remove} />}
          </TapRow>
        );
      }}
    </VirtualList>
  );
}
