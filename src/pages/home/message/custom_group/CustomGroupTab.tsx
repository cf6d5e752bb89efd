/*
 * Shows the bar and the chats of the current custom group, or a hint with a button to create one
 * while there are none. The group is worked out from the store on every change, and its id is then
 * written back as the choice, so the store and the screen agree.
 */
import { useEffect } from "react";
import { ChatCustomGroupSelectAction } from "~/actions/chat_list/chat_custom_group";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { ChatList } from "~/pages/home/message/chat_list/ChatList";
import type { VamuxContext } from "~/store/records";
import { UiChatListTabType } from "~/store/records/tabs";
import { emit } from "~/store/store";
import { EmptyHint } from "~/widgets/EmptyHint";
import { CustomGroupBar } from "./CustomGroupBar";
import { customGroupAddChats } from "./custom_group_add_chats";
import { customGroupCreate } from "./custom_group_create";

/** The chats of one of my custom groups. */
export function CustomGroupTab() {
  const { t } = useTranslation("pages.home.message.widgets.chat_custom_group_list");
  const group = useStoreSelector(groupShown);

  // Once there are groups, one of them shows.
  const groupId = group?.chatGroupId;
  // This matters when the stored id matches no group: with A and B listed and a stored id of
  // neither, A shows and A's id is emitted. It depends on the id alone, so a new name emits
  // nothing. As a hook it must stay above the early return below.
  useEffect(() => {
    if (groupId) emit(new ChatCustomGroupSelectAction({ chatGroupId: groupId }));
  }, [groupId]);

  if (!group) {
    return (
      <EmptyHint
        text={t("empty_chat_group", "您未创建任何分组")}
        detail={t("chat_could_be_add_in_chat_group", "聊天可以自由放到不同的分组里")}
        button={{
          label: t("create_new_chat_group_empty_button", "新建分组"),
          onTap: customGroupCreate,
        }}
      />
    );
  }
  return (
    <>
      <CustomGroupBar group={group} />
      <ChatList
        tabType={UiChatListTabType.group}
        customGroupId={group.chatGroupId}
        emptyText={t("empty_chat", "未添加任何聊天到该分组")}
        emptyButton={{
          label: t("add_chat", "添加聊天"),
          onTap: () => void customGroupAddChats(group.chatGroupId),
        }}
      />
    </>
  );
}

/** The chosen one, or else the first. */
function groupShown({ chat, uiMessagePage }: VamuxContext) {
  const groups = chat.chatCustomGroupInfo.chatCustomGroupList;
  const { currentChatCustomGroupId } = uiMessagePage;
  // With an empty list this is undefined, which brings up the empty hint.
  return groups.find(({ chatGroupId }) => chatGroupId === currentChatCustomGroupId) ?? groups[0];
}
