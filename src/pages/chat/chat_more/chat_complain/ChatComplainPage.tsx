/*
 * Gathers a complaint and sends it. The draft lives in the store: the reason and message pages
 * fill it in, the text box patches it, and this page shows what has come together. While the page
 * is mounted, the message selection belongs to the complaint, so the selector opened from here can
 * tick messages. On leaving, the selection and the messages taken from it are cleared again.
 */
import { useEffect } from "react";
import {
  ChatComplainMsgIdListFromSelectionAction,
  ChatComplainReasonSetAction,
  ChatComplainSubmitAction,
  ChatComplainUpdateAction,
} from "~/actions/messages/chat_complain";
import {
  MsgSelectModeSetAction,
  SelectedMsgIdListSetAction,
} from "~/actions/messages/message_page";
import { nav } from "~/base/nav";
import { showInfoToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isPrivateChat } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { UiMsgSelectMode } from "~/store/records/enums";
import { currentState, emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { TextInputBox } from "~/widgets/field/TextInputBox";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";

/** A complaint about a chat, on its way to the organisation's administrators. */
export function ChatComplainPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.chat_complain");
  const complain = useStoreSelector((state) => state.uiMessagePage.sidebar.chatComplain);
  const entry = useEntry();
  useMsgSelecting();
  // There is nothing to show without a draft. The hooks have to stay above this line.
  if (!complain) return null;
  const { complainReason, complainSpecificReason, complainDescription, msgIdList } = complain;

  const submit = async () => {
    // Reason and messages are required, and the first one missing is told alone. The specific
    // reason and the description may stay empty.
    if (!complainReason) return showInfoToast(t("complain_reason.empty", "请选择投诉理由"));
    if (msgIdList.length === 0) {
      return showInfoToast(t("msg_id_list.empty", "请选择聊天记录的消息"));
    }
    // Sends the draft as it was drawn when confirm was tapped; what is typed during the wait isn't
    // part of it.
    const { ok } = await performAndTell(new ChatComplainSubmitAction({ chatId, complain }), {
      done: t("complain.success", "投诉成功"),
      failed: t("complain.failed", "投诉失败"),
    });
    // A failed complaint keeps the page open, so it can be sent again.
    if (!ok || !nav.entries.includes(entry)) return; // who has gone back already stays there
    // The kind of chat decides which settings page to return to. It is read after the wait, from
    // the state as it is now.
    const isPrivate = isPrivateChat(getChat(currentState(), chatId));
    nav.popUntil(isPrivate ? "/chat/privateSetting" : "/chat/groupSetting");
  };
  const changeKind = () => {
    // Sets the reason on show once more before the page of specific reasons opens.
    emit(new ChatComplainReasonSetAction({ reason: complainReason }));
    nav.push("/chat/complain/specificReason", { chatId });
  };
  const description = t("complain_description", "投诉描述（选填）");
  return (
    <PageNavBar
      title={t("submit", "提交投诉")}
      actions={[{ label: t("common.confirm", "确定"), onTap: submit }]}
      safeArea
    >
      <CellGroup>
        <ListCell
          title={t("select_complain_reason", "投诉理由")}
          value={complainReason || t("select_complain_reason.empty", "请选择投诉理由")}
          onTap={() => nav.push("/chat/complain/reason", { chatId, fromSubmit: true })}
        />
        {complainSpecificReason && (
          <ListCell
            title={t("select_complain_concrete_reason", "具体原因")}
            value={complainSpecificReason}
            onTap={changeKind}
          />
        )}
        <ListCell
          title={t("select_complain_msg", "聊天记录")}
          value={t("selected_msg_number", "已选择 {{msgCount}} 条消息", {
            variables: { msgCount: msgIdList.length },
          })}
          onTap={() => nav.push("/chat/complain/messages", { chatId })}
        />
      </CellGroup>
      <CellGroup title={description}>
        <TextInputBox
          label={description}
          placeholder={t("describe_complain", "请详细描述投诉理由")}
          value={complainDescription}
          onChanged={(text) =>
            emit(new ChatComplainUpdateAction({ patch: { complainDescription: text } }))
          }
          minLines={4}
          maxLines={10}
          maxLength={1000}
        />
      </CellGroup>
    </PageNavBar>
  );
}

/** For as long as the complaint is being written, messages of the chat can be selected for it. */
function useMsgSelecting(): void {
  // Runs once on mounting, and its cleanup on leaving. Ticks left from an earlier selection go
  // first, so that complaining begins with none. The pages opened from here rely on this one
  // staying mounted beneath them.
  useEffect(() => {
    emit(new SelectedMsgIdListSetAction({ msgIds: [] }));
    emit(new MsgSelectModeSetAction({ mode: UiMsgSelectMode.Complain }));
    return () => {
      // Must come before the last step, which takes over whatever is selected: with the ids still
      // there, they would end up in the draft.
      emit(new SelectedMsgIdListSetAction({ msgIds: [] }));
      emit(new MsgSelectModeSetAction({ mode: UiMsgSelectMode.None }));
      emit(new ChatComplainMsgIdListFromSelectionAction()); // the next complaint begins without any
    };
  }, []);
}
