/*
 * Shows the members who have read a message and those who haven't in two tabs, with a search over
 * the members. A load action brings the two lists of ids, while the store has figures that stand
 * in until the answer comes, so the tabs can show counts before there are lists. Both sources go
 * through readCounts, and MessageUsersFrame puts the search results in place of the tabs while
 * there is text in the field.
 */
import { useState } from "react";
import { MsgReadUserLoadAction } from "~/actions/messages/msg_read_users";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getChat, getMsg } from "~/store/entries/lookup";
import { AwaitedView } from "~/widgets/AwaitedView";
import { TabBar } from "~/widgets/TabBar";
import { TabPanel } from "~/widgets/TabPanel";
import { MessageMemberList } from "./MessageMemberList";
import { MessageMemberSearch } from "./MessageMemberSearch";
import { MessageUsersFrame } from "./MessageUsersFrame";
import styles from "./message_users.module.css";
import { readCounts } from "./read_counts";

interface MessageReadUserPageProps {
  readonly chatId: string;
  readonly msgId: string;
}

/** Who of the chat has read one of my messages, and who hasn't. */
export function MessageReadUserPage({ chatId, msgId }: MessageReadUserPageProps) {
  const { t } = useTranslation("widgets.lm_message_read_user");
  const [search, setSearch] = useState("");
  const [tab, setTab] = useState<"read" | "unread">("read");
  const { value: answer, failure } = useLoaded(
    { load: () => new MsgReadUserLoadAction({ msgId }) },
    [msgId],
  );
  const known = useStoreSelector(
    (state) => ({
      me: state.profile.userId,
      reads: getMsg(state, msgId)?.msgPropRead,
      memberCount: getChat(state, chatId)?.group?.groupMemberCount,
    }),
    [chatId, msgId],
  );
  // The loaded figures win over those of the store. With 10 readers, a total of 50 and 45 members
  // the tabs show 10 and 35; with neither figures nor a member count both show 0.
  const { read, unread } = readCounts(answer?.msgPropRead ?? known?.reads, known?.memberCount);

  // The const assertion keeps the tab names as literals, which setTab and the lookup in lists
  // below need.
  const tabs = [
    { tab: "read", name: t("tab.read", "已读({{read}})", { variables: { read } }) },
    { tab: "unread", name: t("tab.unread", "未读({{unread}})", { variables: { unread } }) },
  ] as const;
  const lists = {
    read: {
      userIds: answer?.readUserIdList.filter((userId) => userId !== known?.me) ?? [],
      count: read,
      emptyText: t("empty.msg_read_member", "暂无消息已读群成员"),
    },
    unread: {
      userIds: answer?.unreadUserIdList ?? [],
      count: unread,
      emptyText: t("empty.msg_unread_member", "暂无消息未读群成员"),
    },
  };
  return (
    <MessageUsersFrame
      title={t("title", "消息已读列表")}
      search={search}
      onSearch={setSearch}
      results={
        <MessageMemberSearch chatId={chatId} msgId={msgId} search={search}>
          {(hasRead) =>
            hasRead ? (
              <span className={styles.quiet}>{t("msg_read", "已读")}</span>
            ) : (
              <span className={styles.unread}>{t("msg_unread", "未读")}</span>
            )
          }
        </MessageMemberSearch>
      }
    >
      <TabBar tabs={tabs} current={tab} onSelect={setTab} isEven />
      <div className={styles.lists}>
        {tabs.map(({ tab: each }) => (
          <TabPanel key={each} isCurrent={each === tab}>
            {answer ? (
              <MessageMemberList chatId={chatId} {...lists[each]} />
            ) : (
              <AwaitedView failure={failure} />
            )}
          </TabPanel>
        ))}
      </div>
    </MessageUsersFrame>
  );
}
