import { MsgSelectModeSetAction } from "~/actions/messages/message_page";
import { iconClose, iconDelete } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { UiMsgSelectMode } from "~/store/records/enums";
import { emit } from "~/store/store";
import { SelectionBar } from "~/widgets/SelectionBar";
import { msgsDelete } from "./msgs_delete";

/** What can be done with the selected messages, in the composer's place. */
export function ChatFooterSelect({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_footer_select");
  const msgIds = useStoreSelector((state) => state.uiMessagePage.selectedMsgIdList, []) ?? [];
  const end = () => emit(new MsgSelectModeSetAction({ mode: UiMsgSelectMode.None }));
  const remove = async () => {
    if (await msgsDelete(chatId, msgIds)) end();
  };
  const disabled = msgIds.length === 0;
  return (
    <SelectionBar
      isOpen
      actions={[
        { icon: iconDelete, label: t("common.delete", "删除"), disabled, onTap: remove },
        { icon: iconClose, label: t("common.cancel", "取消"), onTap: end },
      ]}
    />
  );
}
