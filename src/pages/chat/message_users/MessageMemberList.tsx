import { type ReactNode, useCallback } from "react";
import { useTranslation } from "~/common/useTranslation";
import { GroupMemberItem } from "~/pages/chat/GroupMemberItem";
import { EmptyHint } from "~/widgets/EmptyHint";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import styles from "./message_users.module.css";

interface MessageMemberListProps {
  readonly chatId: string;
  readonly userIds: readonly string[];
  /** How many there are, of whom the server may name but the first. */
  readonly count: number;
  readonly emptyText?: string;
  /** Stands at the end of each row. */
  readonly mark?: ReactNode;
}

/** Members who have done something with a message, or haven't. */
export function MessageMemberList(props: MessageMemberListProps) {
  const { chatId, userIds, count, emptyText = "", mark } = props;
  const { t } = useTranslation("widgets.lm_message_read_user");
  const keyOf = useCallback((index: number) => userIds[index] ?? "", [userIds]);
  if (userIds.length === 0) return <EmptyHint text={emptyText} />;
  return (
    <VirtualList
      count={userIds.length}
      keyOf={keyOf}
      rowHeight={68}
      end={
        userIds.length < count && (
          <p className={styles.more}>
            {t("list_more", "如想查看更多，请通过上方「搜索成员」来查看")}
          </p>
        )
      }
    >
      {(index) => (
        <GroupMemberItem chatId={chatId} userId={userIds[index] ?? ""}>
          {mark}
        </GroupMemberItem>
      )}
    </VirtualList>
  );
}
