/*
 * Asks the server for people who match a text, joins its two lists into one page of candidates,
 * and puts their users into the shared entity cache.
 */
import { throwingApiClient } from "~/api";
import type { ListPage } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

export interface MentionCandidate {
  readonly found: dto.ChatUserMentionSearchResp_Result;
  readonly isInChat: boolean;
}

/** Looks for people to mention in a chat, its members first. Without a text it finds only them. */
export class MentionSearchAction extends action<
  { chatId: string; search: string },
  ListPage<MentionCandidate>
>() {}

export function mentionSearchReducersRegister() {
  registerReducer(MentionSearchAction, async ({ chatId, search }) => {
    const answer = await throwingApiClient.chatUserMentionSearch({ chatId, search });
    const { innerUserList, outerUserList } = answer;
    // The flag keeps which list a candidate came from, as joining them would lose it. Within each
    // list the server's order stays.
    const items = [
      ...innerUserList.map((found) => ({ found, isInChat: true })),
      ...outerUserList.map((found) => ({ found, isInChat: false })),
    ];
    entityCache.putUsers(items.map(({ found }) => found.user));
    // One answer is the whole result, so no `next` is given.
    return { items, hasMore: false };
  });
}
