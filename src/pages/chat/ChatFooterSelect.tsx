/*
 * Offers forwarding, deleting and cancelling for the selected messages. Forwarding and deleting
 * work on the ids from the render in which they were tapped and, once they succeed, end the
 * selecting if it is still the same one. Cancelling ends it without asking.
 */
import { MsgSelectModeSetAction } from "~/actions/messages/message_page";
import { iconClose, iconDelete, iconPopupMenuForward } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { msgTurnedTo } from "~/store/messages/msg_pending";
import { UiMsgSelectMode } from "~/store/records/enums";
import { currentState, emit } from "~/store/store";
import { SelectionBar } from "~/widgets/SelectionBar";
import { msgsDelete } from "./msgs_delete";
import { msgsForward } from "./msgs_forward";

/** What can be done with the selected messages, in the composer's place. */
export function ChatFooterSelect({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_footer_select");
  const msgIds = useStoreSelector((state) => state.uiMessagePage.selectedMsgIdList, []) ?? [];
  const end = () => emit(new MsgSelectModeSetAction({ mode: UiMsgSelectMode.None }));
  /** Whoever doesn't wait for what was tapped may be selecting others by now, or messages for a complaint. */
  const endSameSelecting = () => {
    // Read anew, because the selection may have changed during the wait.
    const state = currentState();
    const { selectMode, selectedMsgIdList } = state.uiMessagePage;
    // A message may go by another id by now. If a and b were sent off and b has turned into c, a
    // selection of a and c still counts as the same, while a and d doesn't. An empty selection
    // passes too, which leaves the mode to decide.
    const doneIds = msgIds.map((msgId) => msgTurnedTo(state, msgId)?.msgId);
    const isSame = selectedMsgIdList.every((msgId) => doneIds.includes(msgId));
    if (isSame && selectMode === UiMsgSelectMode.Forward) end();
  };
  const remove = async () => {
    if (await msgsDelete(chatId, msgIds)) endSameSelecting();
  };
  const forward = async () => {
    const isMerge = await showActionSheet([
      { label: t("forward_merge", "合并转发"), onTap: () => true },
      { label: t("forward_single", "逐条转发"), onTap: () => false },
    ]);
    // False is a real choice, one by one, so only undefined means that nothing was chosen.
    if (isMerge !== undefined && (await msgsForward(msgIds, { isMerge }))) endSameSelecting();
  };
  const disabled = msgIds.length === 0;
  return (
    <SelectionBar
      isOpen
      actions={[
        {
          icon: iconPopupMenuForward,
          label: t("common.forward", "转发"),
          disabled,
          onTap: () => void forward(), // while it goes out one may select others
        },
        { icon: iconDelete, label: t("common.delete", "删除"), disabled, onTap: remove },
        { icon: iconClose, label: t("common.cancel", "取消"), onTap: end },
      ]}
    />
  );
}
