/*
 * Shows the chats from whichever source is ready. Once the store has its lists, there is a panel
 * for every tab; until then the chats kept from before stand in, or grey places if there are none.
 * Taps leave as actions, and what they change comes back through the store's state.
 */
import { ChatListScrollTopAction, ChatListTabSetAction } from "~/actions/chat_list/chat_list";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { keptHome } from "~/api/kept_home";
import { useStoreSelector } from "~/common/useStoreSelector";
import { UiChatListTabType } from "~/store/records/tabs";
import { emit } from "~/store/store";
import { TabPanel } from "~/widgets/TabPanel";
import { ChatList } from "./chat_list/ChatList";
import { GreyChatList } from "./chat_list/GreyChatList";
import { KeptChatList } from "./chat_list/KeptChatList";
import { CustomGroupTab } from "./custom_group/CustomGroupTab";
import { useDeviceBar } from "./login_device/useDeviceBar";
import styles from "./MessagePage.module.css";
import { MessagePageFrame } from "./MessagePageFrame";
import { plusMenuShow } from "./plus_menu";
import { ReconnectAlert } from "./ReconnectAlert";

/** All my chats, in four lists. */
export function MessagePage() {
  const { message } = UiChatListTabType;
  // The store may hold no choice of tab yet, and then the message tab counts as the current one.
  const currentTab = useStoreSelector((state) => state.uiMessagePage.currentChatListTab) ?? message;
  const isLoaded = useStoreSelector((state) => state.uiMessagePage.chatListLoaded);
  // Kept chats can stand in for the message tab only, and only until the lists are loaded. On
  // another tab before that, `kept` is undefined and the grey list shows.
  const kept = isLoaded || currentTab !== message ? undefined : keptHome();
  // `hasChats` turns true as soon as there are rows to see, be they kept or loaded.
  const deviceCount = useDeviceBar({ hasChats: isLoaded || kept !== undefined });

  return (
    <MessagePageFrame
      currentTab={currentTab}
      onSelectTab={(tabType) => emit(new ChatListTabSetAction({ tabType }))}
      onTitleTap={() => emit(new ChatListScrollTopAction())}
      onPlusTap={plusMenuShow}
    >
      {isLoaded && (
        <div className={styles.lists}>
          {Object.values(UiChatListTabType).map((tabType) => (
            <TabPanel key={tabType} isCurrent={tabType === currentTab}>
              {tabType === UiChatListTabType.group ? (
                <CustomGroupTab />
              ) : (
                <ChatList tabType={tabType} deviceCount={deviceCount} />
              )}
            </TabPanel>
          ))}
        </div>
      )}
      {kept && (
        <KeptChatList
          home={kept}
          deviceCount={deviceCount}
          onOpen={(chatId) => emit(new GoToChatAction({ chatId }))}
        />
      )}
      {!isLoaded && !kept && <GreyChatList />}
      <ReconnectAlert />
    </MessagePageFrame>
  );
}
