import { ChatListScrollTopAction, ChatListTabSetAction } from "../../../actions/chat_list";
import { appName } from "../../../base/text";
import { useStoreSelector } from "../../../common/useStoreSelector";
import { UiChatListTabType } from "../../../store/enums";
import { emit } from "../../../store/store";
import { PageNavBar } from "../../../widgets/page_frame/PageNavBar";
import { TabPanel } from "../../../widgets/TabPanel";
import { ChatListTabBar } from "./ChatListTabBar";
import { ChatList } from "./chat_list/ChatList";
import styles from "./MessagePage.module.css";
import { ReconnectAlert } from "./ReconnectAlert";

/** All my chats, in four lists. */
export function MessagePage() {
  const currentTab =
    useStoreSelector((state) => state.uiMessagePage.currentChatListTab) ??
    UiChatListTabType.message;
  const isLoaded = useStoreSelector(
    ({ profile, uiMessagePage }) => profile.userId !== "" && uiMessagePage.chatListLoaded,
  );

  return (
    <PageNavBar
      background="var(--lm-color-bg-1)"
      backButton={null}
      titleView={
        <h1 className={styles.title}>
          <button type="button" onClick={() => emit(new ChatListScrollTopAction())}>
            {appName}
          </button>
        </h1>
      }
      bottom={
        <ChatListTabBar
          currentTab={currentTab}
          onSelect={(tabType) => emit(new ChatListTabSetAction({ tabType }))}
        />
      }
    >
      <ReconnectAlert />
      <div className={isLoaded ? styles.lists : styles.loading}>
        {Object.values(UiChatListTabType).map((tabType) => (
          <TabPanel key={tabType} isCurrent={tabType === currentTab}>
            <ChatList tabType={tabType} />
          </TabPanel>
        ))}
      </div>
    </PageNavBar>
  );
}
