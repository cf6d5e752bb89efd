/*
 * Offers a whole page for choosing whom to mention, with a search bar, a switch between one and
 * several, and a confirm button. Search text, mode and choices are local state here, and the
 * result leaves through `answer`. Candidates go from the loader through `mentionListBuild` to
 * `rowOf`; a tap on a person goes through `choose`, which either answers at once or changes
 * `choices`.
 */
import { useMemo, useState } from "react";
import { MentionSearchAction } from "~/actions/messages/mention_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import { mentionAllId } from "~/store/messages/mention";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { ChatSelectorRow } from "./ChatSelectorRow";
import { ChatSelectorUserCell } from "./ChatSelectorUserCell";
import { MentionAllRow } from "./MentionAllRow";
import styles from "./MentionMemberPicker.module.css";
import { type MentionListItem, mentionListBuild, mentionListKey } from "./mention_list";

/** A user, or everybody as `mentionAllId`. */
export interface MentionChoice {
  readonly userId: string;
  /**
   * False for those listed under the outer title, who won't get the message.
   */
  readonly isInChat: boolean;
}

interface MentionMemberPickerProps {
  readonly chatId: string;
  readonly mentionAllAllowed: boolean;
  readonly title: string;
  readonly emptyText: string;
  /**
   * Gets exactly one choice from a tap in single mode. On confirming it gets at least one, since
   * the button is absent while `choices` is empty.
   */
  readonly answer: (choices: readonly MentionChoice[]) => void;
}

/** Whom to mention in a chat. It answers with the choices, in the order in which they were made. */
export function MentionMemberPicker(props: MentionMemberPickerProps) {
  const { chatId, mentionAllAllowed, title, emptyText, answer } = props;
  const { t } = useTranslation("widgets.lm_chat_selector");
  const [search, setSearch] = useState("");
  const [multiple, setMultiple] = useState(false);
  // A new search leaves this alone, so people can be gathered over several searches, and some of
  // them may not be among the rows on screen.
  const [choices, setChoices] = useState<readonly MentionChoice[]>([]);

  const people = usePagedLoader(
    {
      load: () => new MentionSearchAction({ chatId, search }),
      keyOf: ({ found }) => found.user.userId,
      typingPauseMs: 0,
    },
    [chatId, search],
  );
  // Offered in single mode alone, so everybody is never mixed with single people in `choices`.
  const withAll = mentionAllAllowed && !multiple && search === "";
  const rows = useMemo(
    () => people.items && mentionListBuild(people.items, { withAll }),
    [people.items, withAll],
  );

  const choose = (choice: MentionChoice) => {
    if (!multiple) return answer([choice]);
    // Tells a second tap from a first. With [a, b], a tap on b leaves [a], which is shorter, so b
    // is taken out. A tap on c leaves [a, b], no shorter, so c is added at the end.
    const others = choices.filter(({ userId }) => userId !== choice.userId);
    setChoices(others.length < choices.length ? others : [...choices, choice]);
  };
  // The label names the mode that a tap leads to, not the present one.
  const modeSwitch = {
    label: multiple ? t("choose", "单选") : t("multi_choose", "多选"),
    onTap: () => setMultiple(!multiple),
  };

  const rowOf = (row: MentionListItem) => {
    switch (row.type) {
      case "MENTION_ALL":
        return <MentionAllRow onTap={() => choose({ userId: mentionAllId, isInChat: true })} />;
      case "AT_USER": {
        const { found, isInChat } = row;
        const { userId } = found.user;
        // Each tap makes a new choice object, so a person is found among the choices by user id,
        // not by identity.
        return (
          <ChatSelectorRow
            multiple={multiple}
            checked={choices.some((choice) => choice.userId === userId)}
            onTap={() => choose({ userId, isInChat })}
          >
            <ChatSelectorUserCell user={found.user} nameHighlight={found.highlightText} />
          </ChatSelectorRow>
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

  // `PagedList` gets the built rows together with `mentionListKey`, because title rows have no
  // user for the loader's `keyOf` to read.
  return (
    <PageNavBar
      title={title}
      background="var(--lm-color-bg-1)"
      actions={[modeSwitch]}
      actionViews={
        choices.length === 0 ? undefined : (
          <button type="button" className={styles.confirm} onClick={() => answer(choices)}>
            {t("common.confirm_with_count", "确定 ({{count}})", { count: choices.length })}
          </button>
        )
      }
    >
      <div className={styles.search}>
        <SearchBar
          value={search}
          placeholder={t("search_user", "搜索用户")}
          onChanged={setSearch}
        />
      </div>
      <PagedList list={{ ...people, items: rows, keyOf: mentionListKey }} emptyText={emptyText}>
        {rowOf}
      </PagedList>
    </PageNavBar>
  );
}
