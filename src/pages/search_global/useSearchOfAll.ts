import { UserSearchAction } from "~/actions/directory/user_search";
import { GroupSearchAction } from "~/actions/groups/group_search";
import { MsgSearchAction } from "~/actions/messages/msg_search";
import { usePagedLoader } from "~/common/usePagedLoader";

const limit = 3n;
const typed = { typingPauseMs: 300, clearsAtOnce: true };

/** The best few people, groups and messages. */
export function useSearchOfAll(search: string, mayFindUsers: boolean) {
  const asksUsers = search !== "" && mayFindUsers;
  const users = usePagedLoader(
    {
      load: asksUsers ? (skip) => new UserSearchAction({ search, skip, limit }) : undefined,
      keyOf: ({ user }) => user.userId,
      ...typed,
    },
    [search, mayFindUsers],
  );
  const groups = usePagedLoader(
    {
      load: search ? (skip) => new GroupSearchAction({ search, skip, limit }) : undefined,
      keyOf: ({ chat }) => chat.chatId,
      ...typed,
    },
    [search],
  );
  const msgs = usePagedLoader(
    {
      load: search ? (skip) => new MsgSearchAction({ search, skip, limit }) : undefined,
      keyOf: ({ msg }) => msg.msgId,
      ...typed,
    },
    [search],
  );
  return { users, groups, msgs };
}
