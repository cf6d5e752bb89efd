/*
 * Draws one list of chats from the store, as a virtual list of rows of equal height. A bar about
 * other devices may take the first row, so indexes of chats and of rows can differ by one, and
 * both the keys and the scrolling allow for that. A request to scroll is read from the store,
 * carried out in an effect and then cleared.
 */
import { type ComponentProps, useCallback, useEffect, useRef } from "react";
import { JumpToChatClearAction } from "~/actions/chat_list/chat_list";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { DeviceBarItem } from "~/pages/home/message/login_device/DeviceBarItem";
import type { VamuxContext } from "~/store/records";
import type { UiChatListTabType } from "~/store/records/tabs";
import { emit } from "~/store/store";
import { EmptyHint } from "~/widgets/EmptyHint";
import { VirtualList, type VirtualListHandle } from "~/widgets/row_list/VirtualList";
import { ChatListRow } from "./ChatListRow";

/**
 * This one height is given for all rows, so the device bar has to be as tall as a chat.
 */
const ROW_HEIGHT = 68;

interface ChatListProps {
  readonly tabType: UiChatListTabType;
  /** The custom group whose chats these are. */
  readonly customGroupId?: string;
  readonly emptyText?: string;
  /** What can be done about there being no chats. */
  readonly emptyButton?: ComponentProps<typeof EmptyHint>["button"];
  /** What a first row tells of my other devices, which scrolls with the chats; none for 0. */
  readonly deviceCount?: number;
}

/** The chats of one tab, the latest on top. */
export function ChatList(props: ChatListProps) {
  const { tabType, customGroupId, emptyText, emptyButton, deviceCount = 0 } = props;
  const { t } = useTranslation("pages.home.message.widget.chat_list");
  const chats = useStoreSelector(
    (state) => state.uiMessagePage.tabs.get(tabType)?.chatList,
    [tabType],
  );
  // With a device bar, chat 0 stands in row 1 and the list counts one row more than there are
  // chats.
  const headRows = deviceCount > 0 ? 1 : 0;
  // Serves both as the key of a row and to find its chat. With one head row, index 0 gives the
  // empty key of the device bar and index 1 the first chat.
  const chatIdAt = useCallback(
    (index: number) => (index < headRows ? "" : (chats?.get(index - headRows)?.chatId ?? "")),
    [chats, headRows],
  );

  const list = useRef<VirtualListHandle>(null);
  const jump = useStoreSelector((state) => jumpIn(state, tabType), [tabType]);
  // Index 0 stays 0, so that a jump to the first chat brings the device bar into view too; index 3
  // becomes 4 when there is a bar. The request is cleared even if there is no index to go to.
  useEffect(() => {
    if (!jump) return;
    const { index } = jump;
    if (index !== undefined) list.current?.scrollToIndex(index && index + headRows);
    emit(new JumpToChatClearAction());
  }, [jump, headRows]);

  // Covers a tab that the store does not have yet as well as one without chats. It must stay below
  // the hooks, which have to run in every render.
  if (!chats?.size) {
    return (
      <>
        {headRows > 0 && <DeviceBarItem count={deviceCount} />}
        <EmptyHint text={emptyText ?? t("empty", "暂无聊天")} button={emptyButton} />
      </>
    );
  }
  return (
    <VirtualList ref={list} count={chats.size + headRows} keyOf={chatIdAt} rowHeight={ROW_HEIGHT}>
      {(index) =>
        index < headRows ? (
          <DeviceBarItem count={deviceCount} />
        ) : (
          <ChatListRow chatId={chatIdAt(index)} customGroupId={customGroupId} />
        )
      }
    </VirtualList>
  );
}

/** Where this list is asked to scroll. */
function jumpIn({ uiMessagePage }: VamuxContext, tabType: UiChatListTabType) {
  // The lists of several tabs are mounted at the same time, so only the one in view may answer the
  // request and clear it.
  const { currentChatListTab, jumpToChat, tabs } = uiMessagePage;
  if (!jumpToChat || currentChatListTab !== tabType) return undefined;
  return { index: tabs.get(tabType)?.unreadScrollToIndex };
}
