/** The groups into which I sort my chats. The server keeps all of them as one record with a version. */

import { untilLoaded } from "~/actions/connected";
import { itemChanged, versionedChange } from "~/actions/versioned_change";
import { defaultApiClient, throwingApiClient } from "~/api";
import { newClientId } from "~/base/id";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { chatCustomGroupsTake } from "~/store/chat_list/chat_custom_group";
import { chatCustomGroupSelect } from "~/store/chat_list/chat_list_tabs";
import { action } from "~/store/event_bus";
import { currentState, registerReducer, updateState } from "~/store/store";
import { privateChatId } from "./private_chat";

type ChatCustomGroup = dto.ChatCustomGroupInfo_ChatCustomGroup;

/** Shows one of my custom groups in the group tab, or none. */
export class ChatCustomGroupSelectAction extends action<{ chatGroupId?: string }>() {}
/** Asks the server whether my custom groups have changed. */
export class ChatCustomGroupRefreshAction extends action() {}

export class CreateChatCustomGroupAction extends action<{ name: string }>() {}
export class RenameChatCustomGroupAction extends action<{ groupId: string; name: string }>() {}
export class DeleteChatCustomGroupAction extends action<{ groupId: string }>() {}

/** Puts chats in front, of a user the private one. The reason "exceed" says that they are too many. */
export class AddToChatCustomGroupAction extends action<{
  groupId: string;
  itemList: readonly { id: string; isUser: boolean }[];
}>() {}
export class RemoveFromChatCustomGroupAction extends action<{
  groupId: string;
  chatId: string;
}>() {}

const CHATS_LIMIT = 200;

export function chatCustomGroupReducersRegister() {
  registerReducer(ChatCustomGroupSelectAction, ({ chatGroupId }) => {
    updateState((state) => chatCustomGroupSelect(state, chatGroupId));
  });
  registerReducer(ChatCustomGroupRefreshAction, untilLoaded(groupsRefresh));

  registerReducer(CreateChatCustomGroupAction, ({ name }) => {
    const chatGroupId = newClientId();
    const group = { chatGroupId, chatGroupName: name };
    const created = dto.make(dto.ChatCustomGroupInfo_ChatCustomGroupSchema, group);
    return groupsEdit((groups) => {
      nameCheck(groups, chatGroupId, name);
      return [...groups.filter((each) => each.chatGroupId !== chatGroupId), created];
    });
  });
  registerReducer(RenameChatCustomGroupAction, ({ groupId, name }) =>
    groupEdit(groupId, (_, groups) => {
      nameCheck(groups, groupId, name);
      return { chatGroupName: name };
    }),
  );
  registerReducer(DeleteChatCustomGroupAction, ({ groupId }) =>
    groupsEdit((groups) => groups.filter(({ chatGroupId }) => chatGroupId !== groupId)),
  );

  registerReducer(AddToChatCustomGroupAction, async ({ groupId, itemList }) => {
    const added = await Promise.all(
      itemList.map(({ id, isUser }) => (isUser ? privateChatId(id) : id)),
    );
    await groupEdit(groupId, (group) => {
      const chatIdList = [...new Set([...added, ...group.chatIdList])];
      if (chatIdList.length > CHATS_LIMIT) throw new Refusal("exceed");
      return { chatIdList };
    });
  });
  registerReducer(RemoveFromChatCustomGroupAction, ({ groupId, chatId }) =>
    groupEdit(groupId, ({ chatIdList }) => ({
      chatIdList: chatIdList.filter((id) => id !== chatId),
    })),
  );
}

async function groupsRefresh(): Promise<dto.ChatCustomGroupInfoGetResp | undefined> {
  const { chatCustomGroupInfoVersion } = currentState().chat.chatCustomGroupInfo;
  const answer = await defaultApiClient.chatCustomGroupInfoGet({ chatCustomGroupInfoVersion });
  if (answer && dto.isSet(answer, "chatCustomGroupInfo")) {
    updateState((state) => chatCustomGroupsTake(state, answer.chatCustomGroupInfo));
  }
  return answer;
}

function groupsEdit(
  edit: (groups: readonly ChatCustomGroup[]) => readonly ChatCustomGroup[],
): Promise<void> {
  const send = async () => {
    const before = currentState().chat.chatCustomGroupInfo;
    const chatCustomGroupList = [...edit(before.chatCustomGroupList)];
    const chatCustomGroupInfo = dto.change(before, { chatCustomGroupList });
    await throwingApiClient.chatCustomGroupInfoUpdate({ chatCustomGroupInfo });
    await groupsRefresh();
  };
  return versionedChange("custom groups", send, groupsRefresh);
}

function nameCheck(groups: readonly ChatCustomGroup[], groupId: string, name: string): void {
  if (groups.some((each) => each.chatGroupName === name && each.chatGroupId !== groupId))
    throw new Refusal(translate("common.chat_custom_group_name_is_existed", "分组名称已存在！"));
}

function groupEdit(
  groupId: string,
  edit: (group: ChatCustomGroup, groups: readonly ChatCustomGroup[]) => Partial<ChatCustomGroup>,
): Promise<void> {
  return groupsEdit((groups) =>
    itemChanged(
      groups,
      ({ chatGroupId }) => chatGroupId === groupId,
      (group) => dto.change(group, edit(group, groups)),
    ),
  );
}
