/*
 * Puts the chat page together from the id of the open chat and a view model read from the store.
 * Notices stand above the messages, and the footer gets the same view model, so both judge by the
 * same state. Opening a panel in the footer reaches the message list through a ref. Without an id,
 * the bare frame is left.
 */
import { useRef, useState } from "react";
import { nav } from "~/base/nav";
import { iconMore } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ChatFooter } from "./ChatFooter";
import styles from "./ChatPage.module.css";
import { chatPageVm } from "./chat_page_vm";
import { useFooterPanelBack } from "./footer_panel";
import { useGroupRemovedDialog } from "./group_removed_dialog";
import { ChatHeader } from "./header/ChatHeader";
import { ChatContent, type ChatContentHandle } from "./message_list/ChatContent";

/** The open chat: who it is with, what was said, and where one writes. */
export function ChatPage() {
  const { t } = useTranslation("pages.chat.chat_page");
  const chatId = useOpenChatId();
  // May be undefined, hence the optional chaining below. The id is a dependency, so that another
  // chat is looked up when it changes.
  const chat = useStoreSelector((state) => chatPageVm(state, chatId), [chatId]);
  useFooterPanelBack();
  useGroupRemovedDialog(chatId);
  // Empty while the chat isn't known, since the list isn't drawn then; the footer's call is
  // skipped in that case.
  const content = useRef<ChatContentHandle>(null);
  const settings = (openId: string) => ({
    icon: iconMore,
    label: t("settings", "聊天设置"),
    // A chat counts as a group unless it is known to be private.
    onTap: () =>
      nav.push(chat?.isPrivate ? "/chat/privateSetting" : "/chat/groupSetting", { chatId: openId }),
  });

  return (
    <PageNavBar
      titleView={chatId && <ChatHeader chatId={chatId} />}
      actions={chatId && chat?.hasSettings ? [settings(chatId)] : []}
    >
      {chat?.isChatBanned && (
        <p className={styles.notice}>{t("chat_banned", "该聊天已禁用，请联系管理员")}</p>
      )}
      {chatId && chat?.hasJoinRequest && (
        <button
          type="button"
          className={styles.notice}
          onClick={() => nav.push("/chat/joinGroupRequestList", { chatId })}
        >
          {t("new_join_request", "收到新的进群申请，")}
          <span className={styles.link}>{t("click_to_handle", "点击处理")}</span>
        </button>
      )}
      {chat?.isPeerSilenced && (
        <button
          type="button"
          className={styles.notice}
          onClick={() => nav.push("/home/profile/setting/privacy")}
        >
          {t("no_permission_to_send_msg_to_me", "对方没有权限向您发送消息，")}
          <span className={styles.link}>{t("click_to_open_setting", "点击设置")}</span>
        </button>
      )}
      {chatId && chat?.isKnown && <ChatContent key={chatId} chatId={chatId} ref={content} />}
      {chatId && chat && (
        <ChatFooter chatId={chatId} chat={chat} onPanelOpen={() => content.current?.latestShow()} />
      )}
    </PageNavBar>
  );
}

/** On its way out the page goes on showing the chat, though none is open any more. */
function useOpenChatId(): string | undefined {
  const openId = useStoreSelector((state) => state.uiMessagePage.currentChatId);
  const [shownId, setShownId] = useState(openId);
  // Setting state while rendering makes React render again at once, before children are drawn. The
  // comparison stops this from looping: after "a" gives way to "b", the second pass finds them
  // equal.
  if (openId && openId !== shownId) setShownId(openId);
  // When "b" is closed and the store holds no id, "b" is still returned. Undefined comes out only
  // if no chat was open since the page was mounted.
  return openId ?? shownId;
}
