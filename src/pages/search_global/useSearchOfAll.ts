/*
 * Runs up to four paged searches side by side for one text and filter, three results to a page,
 * and hands back their loaders together with whether anything was asked at all. Each loader gets
 * either a function that builds the action for a given skip, or undefined when its kind has
 * nothing to ask. The text and filter are in the dependencies of all four, so a change of either
 * reaches them all.
 */
import { UserSearchAction } from "~/actions/directory/user_search";
import { DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { GroupSearchAction } from "~/actions/groups/group_search";
import { MsgSearchAction } from "~/actions/messages/msg_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { driveNodeSearchOf, isFilterEmpty, type SearchFilter } from "./search_filter";

const limit = 3n;
const typed = { typingPauseMs: 300, clearsAtOnce: true };

/** Kinds of which this member finds nothing. */
export interface HiddenKinds {
  readonly isContactsHidden?: boolean;
  readonly isDriveHidden?: boolean;
}

/** The best few of each kind. Of people and groups only without a filter, which says nothing about them. */
export function useSearchOfAll(
  search: string,
  filter: SearchFilter,
  { isContactsHidden, isDriveHidden }: HiddenKinds,
) {
  const isOn = search !== "" || !isFilterEmpty(filter);
  // With an empty filter isOn can only come from the text, so people and groups are searched only
  // when there is text.
  const isOfAll = isOn && isFilterEmpty(filter);
  const users = usePagedLoader(
    {
      load:
        isOfAll && !isContactsHidden
          ? (skip) => new UserSearchAction({ search, skip, limit })
          : undefined,
      keyOf: ({ user }) => user.userId,
      ...typed,
    },
    [search, filter, isContactsHidden],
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
  // Only the senders and the time mean something for files. A filter with neither and no text
  // leaves isOfDrive false, though isOn may be true and messages are still searched.
  const driveFilter = { userIdList: filter.senderIdList, time: filter.time };
  // No file lies in a chat: with chats alone any three would do.
  const isOfDrive = search !== "" || !isFilterEmpty(driveFilter);
  const driveNodes = usePagedLoader(
    {
      load:
        isOfDrive && !isDriveHidden
          ? (skip) => {
              const wanted = driveNodeSearchOf(search, driveFilter);
              return new DriveNodeSearchAction({ search: { ...wanted, limit }, skip });
            }
          : undefined,
      keyOf: ({ node }) => node.driveNodeId,
      ...typed,
    },
    [search, filter, isDriveHidden],
  );
  return { isOn, users, groups, msgs, driveNodes };
}

export type SearchOfAll = ReturnType<typeof useSearchOfAll>;
