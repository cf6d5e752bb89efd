/*
 * Shows the name by which the current user goes in a group, and opens a text editor to change it.
 * What is shown and what is edited can differ: the row may fall back to the user's own name, while
 * the editor starts from the stored alias.
 */
import { UpdateChatUserGroupAction } from "~/actions/chat_list/chat_update";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { getChat, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { ListCell } from "~/widgets/cell/ListCell";
import { groupTextEdit } from "./group_text_edit";

/** What the members of the group call me. */
export function GroupAliasCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  const { alias = "", shownName } =
    useStoreSelector((state) => groupAliasVm(state, chatId), [chatId]) ?? {};
  const title = t("alias", "我在本群的昵称");
  const subtitle = t("alias.hint", "群成员可见");
  const edit = () =>
    groupTextEdit({
      title,
      subtitle,
      placeholder: t("alias.placeholder", "添加我在本群中的昵称"),
      initText: alias,
      // Changes the alias within the base it is handed, so the other fields stay as they are.
      change: (groupAlias) =>
        new UpdateChatUserGroupAction({
          chatId,
          groupUserBaseUpdate: (base) => dto.change(base, { groupAlias }),
        }),
    });
  return <ListCell title={title} subtitle={subtitle} value={shownName} onTap={edit} />;
}

function groupAliasVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  const alias = chat?.chatUserBase?.groupUserBase.groupAlias ?? "";
  const myName = getUser(state, state.profile.userId)?.userBase?.userName ?? "";
  // A group that has no aliases keeps those that were given before.
  const hasAliases = chat?.chatBase?.groupBase.groupAllowCustomAlias;
  // An empty alias falls through to the user name as well. With the alias "Bo" and aliases turned
  // off, the row shows the user name, yet the editor still opens with "Bo".
  return { alias, shownName: (hasAliases && alias) || myName };
}
