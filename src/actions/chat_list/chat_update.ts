/**
 * What I change about a chat on the server: my own settings for it, my place in a group, and the group
 * itself. Each change is a function of the stored record, which follows when the server tells of it.
 */

import { versionedChange } from "~/actions/versioned_change";
import { type RequestOf, throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getChat } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import type { UiChat } from "~/store/records";
import { currentState, registerReducer } from "~/store/store";

type Change<R> = (record: R) => R;

export class UpdateChatUserAction extends action<{
  chatId: string;
  chatUserInfoUpdate: Change<dto.ChatUserInfo>;
}>() {}

export class UpdateChatUserGroupAction extends action<{
  chatId: string;
  groupUserBaseUpdate?: Change<dto.ChatUserBase_GroupUserBase>;
  groupUserInfoUpdate?: Change<dto.ChatUserInfo_GroupUserInfo>;
}>() {}

export class UpdateChatAction extends action<{
  chatId: string;
  groupBaseUpdate?: Change<dto.ChatBase_GroupBase>;
  groupInfoUpdate?: Change<dto.ChatInfo_GroupInfo>;
}>() {}

export class UpdateGroupAvatarAction extends action<{
  request: RequestOf<"groupAvatarUpdate">;
}>() {}

export function chatUpdateReducersRegister() {
  registerReducer(UpdateChatUserAction, ({ chatId, chatUserInfoUpdate }) =>
    chatChange(chatId, ({ chatUserInfo }) =>
      throwingApiClient.chatUserUpdate({
        chatId,
        chatUserInfo: chatUserInfo && chatUserInfoUpdate(chatUserInfo),
      }),
    ),
  );

  registerReducer(UpdateChatUserGroupAction, (action) => {
    const { chatId, groupUserBaseUpdate, groupUserInfoUpdate } = action;
    return chatChange(chatId, ({ chatUserBase, chatUserInfo }) =>
      throwingApiClient.chatUserUpdate({
        chatId,
        chatUserBase:
          chatUserBase &&
          groupUserBaseUpdate &&
          dto.change(chatUserBase, {
            groupUserBase: groupUserBaseUpdate(chatUserBase.groupUserBase),
          }),
        chatUserInfo:
          chatUserInfo &&
          groupUserInfoUpdate &&
          dto.change(chatUserInfo, {
            groupUserInfo: groupUserInfoUpdate(chatUserInfo.groupUserInfo),
          }),
      }),
    );
  });

  registerReducer(UpdateChatAction, ({ chatId, groupBaseUpdate, groupInfoUpdate }) =>
    chatChange(chatId, ({ chatBase, chatInfo }) =>
      throwingApiClient.chatUpdate({
        chatId,
        chatBase:
          chatBase &&
          groupBaseUpdate &&
          dto.change(chatBase, { groupBase: groupBaseUpdate(chatBase.groupBase) }),
        chatInfo:
          chatInfo &&
          groupInfoUpdate &&
          dto.change(chatInfo, { groupInfo: groupInfoUpdate(chatInfo.groupInfo) }),
      }),
    ),
  );

  registerReducer(UpdateGroupAvatarAction, ({ request }) =>
    chatChange(request.chatId ?? "", () => throwingApiClient.groupAvatarUpdate(request)),
  );
}

function chatChange(chatId: string, send: (chat: UiChat) => Promise<unknown>): Promise<void> {
  const sendNow = async () => {
    const chat = getChat(currentState(), chatId);
    if (chat) await send(chat);
  };
  const reload = () => entityCache.fetchChats([chatId], { force: true, fullInfo: true });
  return versionedChange(`chat ${chatId}`, sendNow, reload);
}
