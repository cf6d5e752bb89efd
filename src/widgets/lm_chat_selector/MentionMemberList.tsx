/*
 * Shows the people who can be mentioned in one chat, inside the shared selector. A search loads
 * candidates, `mentionListBuild` turns them into typed rows with titles in between, and `rowOf`
 * draws each row by its type. The choice itself is held by the controller behind
 * `useChatSelector`.
 */
import { useMemo } from "react";
import { MentionSearchAction } from "~/actions/messages/mention_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { PagedList } from "~/widgets/PagedList";
import { ChatSelectorRow } from "./ChatSelectorRow";
import { useChatSelector } from "./chat_selector_controller";
import { MentionAllRow } from "./MentionAllRow";
import styles from "./MentionMemberList.module.css";
import { type MentionListItem, mentionListBuild, mentionListKey } from "./mention_list";

interface MentionMemberListProps {
  readonly mentionIn: string;
  readonly mentionAllAllowed: boolean;
  readonly search: string;
}

/** Whom to mention in a chat: its members, and below them others. */
export function MentionMemberList(props: MentionMemberListProps) {
  const { mentionIn: chatId, mentionAllAllowed, search } = props;
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { options, multiple } = useChatSelector();
  const people = usePagedLoader(
    {
      load: () => new MentionSearchAction({ chatId, search }),
      keyOf: ({ found }) => found.user.userId,
      typingPauseMs: 0,
    },
    [chatId, search],
  );
  // The text isn't trimmed, so even a single space hides the row for everybody.
  const withAll = mentionAllAllowed && !multiple && search === "";
  // Without loaded items there are no rows either. An empty array would not do in their place, as
  // it can already yield the row for everybody.
  const rows = useMemo(
    () => people.items && mentionListBuild(people.items, { withAll }),
    [people.items, withAll],
  );

  const rowOf = (row: MentionListItem) => {
    switch (row.type) {
      case "MENTION_ALL":
        return <MentionAllRow />;
      case "AT_USER": {
        const { user, highlightText } = row.found;
        return (
          <ChatSelectorRow
            item={{ type: "USER", id: user.userId, isInChat: row.isInChat }}
            highlight={highlightText}
            detail={user.userBase.userIntro.introText}
          />
        );
      }
      case "INNER_TITLE":
        return <h2 className={styles.title}>{t("inner_members.title", "聊天内成员")}</h2>;
      case "INNER_EMPTY":
        return <p className={styles.note}>{t("inner_members.no_result", "没有结果")}</p>;
      case "OUTER_TITLE":
        return (
          <h2 className={styles.title}>
            {t("outer_members.title", "聊天外的人（他们不会收到这条消息）")}
          </h2>
        );
    }
  };
  // The spread comes first so that `items` and `keyOf` replace the loader's own. Title rows are
  // keyed by their type, which works because each type other than AT_USER occurs at most once.
  return (
    <PagedList
      list={{ ...people, items: rows, keyOf: mentionListKey }}
      emptyText={options.emptyText ?? ""}
    >
      {rowOf}
    </PagedList>
  );
}
