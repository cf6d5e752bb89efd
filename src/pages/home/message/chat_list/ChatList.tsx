import { useCallback, useEffect, useRef } from "react";
import { JumpToChatClearAction } from "../../../../actions/chat_list";
import { useStoreSelector } from "../../../../common/useStoreSelector";
import { useTranslation } from "../../../../common/useTranslation";
import type { UiChatListTabType } from "../../../../store/enums";
import type { VamuxContext } from "../../../../store/records";
import { emit } from "../../../../store/store";
import { EmptyHint } from "../../../../widgets/EmptyHint";
import { VirtualList, type VirtualListHandle } from "../../../../widgets/VirtualList";
import styles from "./ChatList.module.css";
import { ChatListRow } from "./ChatListRow";

const ROW_HEIGHT = 68;

interface ChatListProps {
  readonly tabType: UiChatListTabType;
  /** The custom group whose chats these are. */
  readonly customGroupId?: string;
  readonly emptyText?: string;
}

/** The chats of one tab, the latest on top. */
export function ChatList({ tabType, customGroupId, emptyText }: ChatListProps) {
  const { t } = useTranslation("pages.home.message.widget.chat_list");
  const chats = useStoreSelector(
    (state) => state.uiMessagePage.tabs.get(tabType)?.chatList,
    [tabType],
  );
  const keyOf = useCallback((index: number) => chats?.get(index)?.chatId ?? index, [chats]);

  const list = useRef<VirtualListHandle>(null);
  const jump = useStoreSelector((state) => jumpIn(state, tabType), [tabType]);
  useEffect(() => {
    if (!jump) return;
    if (jump.index !== undefined) list.current?.scrollToIndex(jump.index);
    emit(new JumpToChatClearAction());
  }, [jump]);

  if (!chats?.size) {
    return (
      <div className={styles.empty}>
        <EmptyHint text={emptyText ?? t("empty", "暂无聊天")} />
      </div>
    );
  }
  return (
    <VirtualList ref={list} count={chats.size} keyOf={keyOf} rowHeight={ROW_HEIGHT}>
      {(index) => (
        <ChatListRow chatId={chats.get(index)?.chatId ?? ""} customGroupId={customGroupId} />
      )}
    </VirtualList>
  );
}

/** Where this list is asked to scroll. */
function jumpIn({ uiMessagePage }: VamuxContext, tabType: UiChatListTabType) {
  const { currentChatListTab, jumpToChat, tabs } = uiMessagePage;
  if (!jumpToChat || currentChatListTab !== tabType) return undefined;
  return { index: tabs.get(tabType)?.unreadScrollToIndex };
}
