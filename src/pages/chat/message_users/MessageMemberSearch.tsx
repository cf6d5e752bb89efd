import type { ReactNode } from "react";
import { MsgMemberSearchAction } from "~/actions/messages/msg_member_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { GroupMemberItem } from "~/pages/chat/GroupMemberItem";
import { PagedList } from "~/widgets/PagedList";

interface MessageMemberSearchProps {
  readonly chatId: string;
  readonly msgId: string;
  /** Asks who has reacted with it. Without it, who has read the message. */
  readonly emojiId?: string;
  readonly search: string;
  /** Stands at the end of the row of someone who has, or hasn't. */
  readonly children: (isFound: boolean) => ReactNode;
}

/** Members by their names, and of each whether they have read a message or reacted to it. */
export function MessageMemberSearch(props: MessageMemberSearchProps) {
  const { chatId, msgId, emojiId, search, children } = props;
  const { t } = useTranslation("widgets.lm_message_read_user");
  const members = usePagedLoader(
    {
      load: search
        ? () => new MsgMemberSearchAction({ chatId, msgId, emojiId, search })
        : undefined,
      keyOf: ({ userId }) => userId,
      typingPauseMs: 300,
    },
    [chatId, msgId, emojiId, search],
  );
  return (
    <PagedList list={members} emptyText={t("emptyResult", "未找到满足搜索条件的成员")}>
      {({ userId, highlightText, isFound }) => (
        <GroupMemberItem chatId={chatId} userId={userId} highlight={highlightText}>
          {children(isFound)}
        </GroupMemberItem>
      )}
    </PagedList>
  );
}
