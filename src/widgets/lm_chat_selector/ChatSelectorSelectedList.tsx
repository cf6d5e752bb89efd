import { useCallback } from "react";
import { iconClose } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { TapRow } from "~/widgets/TapRow";
import { VirtualList } from "~/widgets/VirtualList";
import { ChatSelectorCell } from "./ChatSelectorCell";
import styles from "./ChatSelectorSelectedList.module.css";
import { type ChatSelectorItem, itemKey } from "./chat_select";

interface ChatSelectorSelectedListProps {
  readonly items: readonly ChatSelectorItem[];
  /** For one that may be taken back. */
  readonly onRemove?: (item: ChatSelectorItem) => (() => void) | undefined;
}

/** All that were chosen, one below the other. */
export function ChatSelectorSelectedList({ items, onRemove }: ChatSelectorSelectedListProps) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const keyAt = useCallback((index: number) => itemKey(items[index] as ChatSelectorItem), [items]);
  return (
    <VirtualList count={items.length} keyOf={keyAt} rowHeight={68}>
      {(index) => {
        const item = items[index] as ChatSelectorItem;
        const remove = onRemove?.(item);
        return (
          <TapRow>
            <ChatSelectorCell item={item} />
            {remove && (
              <button
                type="button"
                className={styles.remove}
                aria-label={t("common.remove", "移除")}
                onClick={remove}
              >
                <LmIcon icon={iconClose} size={10} />
              </button>
            )}
          </TapRow>
        );
      }}
    </VirtualList>
  );
}
