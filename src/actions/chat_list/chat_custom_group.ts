/** The groups into which I sort my chats. The server keeps all of them as one record with a version. */

import { showOperationError } from "~/actions/operation_error";
import { versionedChange } from "~/actions/versioned_change";
import { defaultApiClient as api, refusalOf, throwingApiClient } from "~/api";
import { newClientId } from "~/base/id";
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { chatCustomGroupsTake } from "~/store/chat_list/chat_custom_group";
import { chatCustomGroupSelect } from "~/store/chat_list/chat_list_tabs";
import { action } from "~/store/event_bus";
import { currentState, registerReducer, updateState } from "~/store/store";
import { privateChatId } from "./private_chat";

type ChatCustomGroup = dto.ChatCustomGroupInfo_ChatCustomGroup;

interface Outcome {
  readonly onSuccess: () => void;
  /** With a text for the member, unless there is nothing particular to say. */
  readonly onError: (reason?: string) => void;
}

/** Shows one of my custom groups in the group tab, or none. */
export class ChatCustomGroupSelectAction extends action<{ chatGroupId?: string }>() {}
/** Asks the server whether my custom groups have changed. */
export class ChatCustomGroupRefreshAction extends action() {}

export class CreateChatCustomGroupAction extends action<Outcome & { name: string }>() {}
export class RenameChatCustomGroupAction extends action<
  Outcome & { groupId: string; name: string }
>() {}
export class DeleteChatCustomGroupAction extends action<{ groupId: string }>() {}

/** Puts chats in front, of a user the private one. The reason "exceed" says that they are too many. */
export class AddToChatCustomGroupAction extends action<
  Outcome & { groupId: string; itemList: readonly { id: string; isUser: boolean }[] }
>() {}
export class RemoveFromChatCustomGroupAction extends action<{
  groupId: string;
  chatId: string;
}>() {}

const CHATS_LIMIT = 200;

export function chatCustomGroupReducersRegister() {
  registerReducer(ChatCustomGroupSelectAction, ({ chatGroupId }) => {
    updateState((state) => chatCustomGroupSelect(state, chatGroupId));
  });
  registerReducer(ChatCustomGroupRefreshAction, groupsRefresh);

  registerReducer(CreateChatCustomGroupAction, ({ name, ...outcome }) =>
    groupsEdit((groups) => {
      const group = { chatGroupId: newClientId(), chatGroupName: name };
      const created = dto.make(dto.ChatCustomGroupInfo_ChatCustomGroupSchema, group);
      return nameTaken(groups, name) ?? [...groups, created];
    }, outcome),
  );
  registerReducer(RenameChatCustomGroupAction, ({ groupId, name, ...outcome }) =>
    groupsEdit(
      (groups) =>
        nameTaken(groups, name) ??
        groupChange(groups, groupId, (group) => dto.change(group, { chatGroupName: name })),
      outcome,
    ),
  );
  registerReducer(DeleteChatCustomGroupAction, ({ groupId }) =>
    groupsEdit((groups) => groups.filter(({ chatGroupId }) => chatGroupId !== groupId)),
  );

  registerReducer(AddToChatCustomGroupAction, async ({ groupId, itemList, ...outcome }) => {
    let added: readonly string[];
    try {
      added = await Promise.all(
        itemList.map(({ id, isUser }) => (isUser ? privateChatId(id) : id)),
      );
    } catch (error) {
      return outcome.onError(refusalOf(error));
    }
    await groupsEdit((groups) => {
      const held = groups.find(({ chatGroupId }) => chatGroupId === groupId)?.chatIdList ?? [];
      const chatIdList = [...new Set([...added, ...held])];
      return chatIdList.length > CHATS_LIMIT
        ? "exceed"
        : groupChange(groups, groupId, (group) => dto.change(group, { chatIdList }));
    }, outcome);
  });
  registerReducer(RemoveFromChatCustomGroupAction, ({ groupId, chatId }) =>
    groupsEdit((groups) =>
      groupChange(groups, groupId, (group) =>
        dto.change(group, { chatIdList: group.chatIdList.filter((id) => id !== chatId) }),
      ),
    ),
  );
}

async function groupsRefresh(): Promise<void> {
  const { chatCustomGroupInfoVersion } = currentState().chat.chatCustomGroupInfo;
  const answer = await api.chatCustomGroupInfoGet({ chatCustomGroupInfoVersion });
  if (!answer || !dto.isSet(answer, "chatCustomGroupInfo")) return;
  updateState((state) => chatCustomGroupsTake(state, answer.chatCustomGroupInfo));
}

/** The groups as they shall be, or the reason why they stay as they are. */
type Edit = (groups: readonly ChatCustomGroup[]) => readonly ChatCustomGroup[] | string;

const shownHere: Outcome = { onSuccess() {}, onError: showOperationError };

async function groupsEdit(edit: Edit, { onSuccess, onError } = shownHere): Promise<void> {
  let reason: string | undefined;
  try {
    reason = await versionedChange(() => editSend(edit), groupsRefresh);
  } catch (error) {
    return onError(refusalOf(error));
  }
  if (reason) onError(reason);
  else onSuccess();
}

async function editSend(edit: Edit): Promise<string | undefined> {
  const before = currentState().chat.chatCustomGroupInfo;
  const edited = edit(before.chatCustomGroupList);
  if (typeof edited === "string") return edited;
  const chatCustomGroupInfo = dto.change(before, { chatCustomGroupList: [...edited] });
  const answer = await throwingApiClient.chatCustomGroupInfoUpdate({ chatCustomGroupInfo });
  if (!answer) throw new Error("no connection");
  await groupsRefresh();
  return undefined;
}

/** The reason why no group can get this name. */
function nameTaken(groups: readonly ChatCustomGroup[], name: string): string | undefined {
  return groups.some(({ chatGroupName }) => chatGroupName === name)
    ? translate("common.chat_custom_group_name_is_existed", "分组名称已存在！")
    : undefined;
}

function groupChange(
  groups: readonly ChatCustomGroup[],
  groupId: string,
  change: (group: ChatCustomGroup) => ChatCustomGroup,
): readonly ChatCustomGroup[] {
  return groups.map((group) => (group.chatGroupId === groupId ? change(group) : group));
}
