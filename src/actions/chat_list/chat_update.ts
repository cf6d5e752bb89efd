/**
 * What I change about a chat on the server: my own settings for it, my place in a group, and the group
 * itself. Each change is a function of the stored record, which follows when the server tells of it.
 */

import { versionedChange } from "~/actions/versioned_change";
import { type RequestOf, throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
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
    chatChange(chatId, (chat) =>
      throwingApiClient.chatUserUpdate({
        chatId,
        chatUserInfo: chatUserInfoUpdate(known(chat.chatUserInfo)),
      }),
    ),
  );

  registerReducer(UpdateChatUserGroupAction, (action) => {
    const { chatId, groupUserBaseUpdate, groupUserInfoUpdate } = action;
    return chatChange(chatId, (chat) => {
      const base = groupUserBaseUpdate && known(chat.chatUserBase);
      const info = groupUserInfoUpdate && known(chat.chatUserInfo);
      return throwingApiClient.chatUserUpdate({
        chatId,
        chatUserBase:
          base && dto.change(base, { groupUserBase: groupUserBaseUpdate(base.groupUserBase) }),
        chatUserInfo:
          info && dto.change(info, { groupUserInfo: groupUserInfoUpdate(info.groupUserInfo) }),
      });
    });
  });

  registerReducer(UpdateChatAction, ({ chatId, groupBaseUpdate, groupInfoUpdate }) =>
    chatChange(chatId, (chat) => {
      const base = groupBaseUpdate && known(chat.chatBase);
      const info = groupInfoUpdate && known(chat.chatInfo);
      return throwingApiClient.chatUpdate({
        chatId,
        chatBase: base && dto.change(base, { groupBase: groupBaseUpdate(base.groupBase) }),
        chatInfo: info && dto.change(info, { groupInfo: groupInfoUpdate(info.groupInfo) }),
      });
    }),
  );

  registerReducer(UpdateGroupAvatarAction, ({ request }) =>
    chatChange(request.chatId ?? "", () => throwingApiClient.groupAvatarUpdate(request)),
  );
}

function chatChange(chatId: string, send: (chat: UiChat) => Promise<unknown>): Promise<void> {
  const sendNow = async () => {
    await send(known(getChat(currentState(), chatId)));
  };
  const reload = () => entityCache.fetchChats([chatId], { force: true, fullInfo: true });
  return versionedChange(`chat ${chatId}`, sendNow, reload);
}

/** What isn't here yet can't be changed, and nobody is to think that it was. */
function known<R>(record: R | undefined): R {
  if (record === undefined) throw new Refusal();
  return record;
}
