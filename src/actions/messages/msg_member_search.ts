import { groupMembersFind } from "~/actions/groups/group_member_search";
import { throwingApiClient } from "~/api";
import type { ListPage } from "~/base/list_page";
import type * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { currentState, registerReducer } from "~/store/store";

export interface MsgMember {
  readonly userId: string;
  /** The name, with what was searched for marked. */
  readonly highlightText: dto.HighlightText;
  /** Whether they have read the message, or reacted to it. */
  readonly isFound: boolean;
}

/**
 * Looks for members of a chat by their names, and asks who of them has read one of its messages, or has
 * reacted to it with an emoji. It gives the best hits alone.
 */
export class MsgMemberSearchAction extends action<
  { chatId: string; msgId: string; search: string; emojiId?: string },
  ListPage<MsgMember>
>() {}

export function msgMemberSearchReducersRegister() {
  registerReducer(MsgMemberSearchAction, async ({ chatId, search, ...asked }) => {
    const { items: members } = await groupMembersFind({ chatId, search, skip: 0n });
    const foundIds = await membersWho(
      asked,
      members.map(({ user }) => user.userId),
    );
    const items = members.map(({ user: { userId }, highlightText }) => {
      return { userId, highlightText, isFound: foundIds.includes(userId) };
    });
    return { items, hasMore: false };
  });
}

async function membersWho(
  { msgId, emojiId }: { msgId: string; emojiId?: string },
  userIdList: string[],
): Promise<readonly string[]> {
  if (userIdList.length === 0) return []; // which the server would take for everybody
  if (emojiId) {
    const query = { msgId, emojiId, userIdList };
    return (await throwingApiClient.msgReactionUserGet(query)).reactionUserIdList;
  }
  const { readUserIdList } = await throwingApiClient.msgReadUserGet({ msgId, userIdList });
  return [...readUserIdList, currentState().profile.userId]; // I know my own message
}
