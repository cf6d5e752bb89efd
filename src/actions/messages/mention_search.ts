import { throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** Looks for people to mention in a chat. Without a text it finds the chat's members. */
export class MentionSearchAction extends action<
  { chatId: string; search: string },
  dto.ChatUserMentionSearchResp
>() {}

export function mentionSearchReducersRegister() {
  registerReducer(MentionSearchAction, async ({ chatId, search }) => {
    const answer = await throwingApiClient.chatUserMentionSearch({ chatId, search });
    const found = [...answer.innerUserList, ...answer.outerUserList];
    entityCache.putUsers(found.map(({ user }) => user));
    return answer;
  });
}
