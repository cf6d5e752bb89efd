/*
 * A switch for whether the names of members are shown in the group. It keeps no state of its own:
 * a turn sends an update, and the switch follows the store.
 */
import { UpdateChatUserGroupAction } from "~/actions/chat_list/chat_update";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { isGroupShowAlias } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { SwitchCell } from "~/widgets/cell/SwitchCell";

export function ShowAliasCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // Can be undefined, which the switch below takes as off.
  const isOn = useStoreSelector((state) => isGroupShowAlias(getChat(state, chatId)), [chatId]);
  const set = (groupShowAlias: boolean) =>
    emit(
      new UpdateChatUserGroupAction({
        chatId,
        // Touches this one field of the user's own info about the group.
        groupUserInfoUpdate: (info) => dto.change(info, { groupShowAlias }),
      }),
    );
  return (
    <SwitchCell title={t("show_alias", "显示群成员昵称")} isOn={isOn ?? false} onChanged={set} />
  );
}
