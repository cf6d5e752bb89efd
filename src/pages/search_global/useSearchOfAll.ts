import { UserSearchAction } from "~/actions/directory/user_search";
import { GroupSearchAction } from "~/actions/groups/group_search";
import { MsgSearchAction } from "~/actions/messages/msg_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { isFilterEmpty, type SearchFilter } from "./search_filter";

const limit = 3n;
const typed = { typingPauseMs: 300, clearsAtOnce: true };

/** The best few people, groups and messages. With a filter, which is one for messages, only these. */
export function useSearchOfAll(search: string, filter: SearchFilter, mayFindUsers: boolean) {
  const isOn = search !== "" || !isFilterEmpty(filter);
  const isOfAll = isOn && isFilterEmpty(filter);
  const users = usePagedLoader(
    {
      load:
        isOfAll && mayFindUsers
          ? (skip) => new UserSearchAction({ search, skip, limit })
          : undefined,
      keyOf: ({ user }) => user.userId,
      ...typed,
    },
    [search, filter, mayFindUsers],
  );
  const groups = usePagedLoader(
    {
      load: isOfAll ? (skip) => new GroupSearchAction({ search, skip, limit }) : undefined,
      keyOf: ({ chat }) => chat.chatId,
      ...typed,
    },
    [search, filter],
  );
  const msgs = usePagedLoader(
    {
      load: isOn ? (skip) => new MsgSearchAction({ ...filter, search, skip, limit }) : undefined,
      keyOf: ({ msg }) => msg.msgId,
      ...typed,
    },
    [search, filter],
  );
  return { isOn, users, groups, msgs };
}

export type SearchOfAll = ReturnType<typeof useSearchOfAll>;
