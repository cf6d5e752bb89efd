import { useStoreSelector } from "~/common/useStoreSelector";
import { CountBadge } from "~/widgets/badge/CountBadge";

/** How much is new in the chats of a custom group. */
export function CustomGroupUnreadBadge({ groupId }: { groupId: string }) {
  const count = useStoreSelector(
    (state) => Number(state.chat.chatCustomGroupTotalUnread.get(groupId) ?? 0n),
    [groupId],
  );
  return count ? <CountBadge count={count} /> : null;
}
