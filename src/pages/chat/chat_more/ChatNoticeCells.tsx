/*
 * Shows three switches for one's own settings in a chat. They read from the store and write
 * through one action, keeping no state of their own, so a switch moves when the store does.
 */
import { UpdateChatUserAction } from "~/actions/chat_list/chat_update";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { getChat } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { SwitchCell } from "~/widgets/cell/SwitchCell";

/** How a chat makes itself heard, and where it stands in the chat list. */
export function ChatNoticeCells({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // Undefined until the chat is in the store; the switches then stand at off.
  const mine = useStoreSelector((state) => getChat(state, chatId)?.chatUserInfo, [chatId]);
  const set = (change: Partial<dto.ChatUserInfo>) =>
    emit(
      new UpdateChatUserAction({
        chatId,
        // The change is applied to the info handed in here, not to `mine`, which may be older by
        // then.
        chatUserInfoUpdate: (info) => dto.change(info, change),
      }),
    );
  return (
    <>
      <SwitchCell
        title={t("is_mute_notification", "消息免打扰")}
        isOn={mine?.isMuteNotification ?? false}
        onChanged={(isMuteNotification) => set({ isMuteNotification })}
      />
      <SwitchCell
        title={t("stick_on_top", "置顶")}
        isOn={mine?.isStickOnTop ?? false}
        onChanged={(isStickOnTop) => set({ isStickOnTop })}
      />
      <SwitchCell
        title={t("minimize", "折叠")}
        subtitle={t("minimize.hint", "启用后，聊天将移至“折叠”标签内，消息不再提醒。")}
        isOn={mine?.isMinimize ?? false}
        onChanged={(isMinimize) => set({ isMinimize })}
      />
    </>
  );
}
