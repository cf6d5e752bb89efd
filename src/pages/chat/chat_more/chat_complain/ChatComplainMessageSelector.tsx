/*
 * Shows a chat's messages for ticking and hands the choice over on confirming. It doesn't turn
 * selecting on itself: `ChatComplainPage` does that for as long as it is mounted, and the ticks
 * live in the store. Going back without confirming hands nothing over.
 */
import { ChatComplainMsgIdListFromSelectionAction } from "~/actions/messages/chat_complain";
import { nav } from "~/base/nav";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { ChatContent } from "~/pages/chat/message_list/ChatContent";
import { getChat } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./ChatComplainMessageSelector.module.css";

/** The messages of the open chat, to select those that a complaint is about. */
export function ChatComplainMessageSelector({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.chat_complain_message_selector");
  const entry = useEntry();
  const isMember = useStoreSelector(
    (state) => {
      const chat = getChat(state, chatId);
      // A chat without a group passes, as there is nothing it could have been removed from. A chat
      // that isn't in the store fails, and the hint replaces its messages.
      return chat !== undefined && chat.group?.isRemoved === undefined;
    },
    [chatId],
  );
  const confirm = () => {
    emit(new ChatComplainMsgIdListFromSelectionAction());
    // Closes this very page by its id, not whichever is on top.
    nav.close(entry.id);
  };
  return (
    <PageNavBar
      title={t("select_chat_message", "选择聊天消息")}
      actions={[{ label: t("common.confirm", "确定"), onTap: confirm }]}
      safeArea
    >
      <div className={styles.msgs}>{isMember && <ChatContent chatId={chatId} />}</div>
      <p className={styles.hint}>
        {isMember
          ? t("select_complain_msg", "请在上方勾选举报的聊天记录")
          : t("unable_to_select_complain_msg", "无法在已经退出的群聊中勾选聊天记录")}
      </p>
    </PageNavBar>
  );
}
