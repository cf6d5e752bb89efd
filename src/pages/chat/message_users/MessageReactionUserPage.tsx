/*
 * Shows who reacted to a message, with a tab for each emoji and a search by name. The chosen
 * emojiId drives everything: the selected tab, which users are loaded, the total, the search and
 * the mark at the end of the rows. The tabs and totals come live from the store, while the user
 * ids come from a request made for the chosen emoji.
 */
import { useState } from "react";
import { MsgReactionUserLoadAction } from "~/actions/messages/msg_reaction";
import { numberAbbreviate } from "~/base/number_abbreviate";
import { EmojiImageView } from "~/common/EmojiImageView";
import { scaledFontSize } from "~/common/scale";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getMsg } from "~/store/entries/lookup";
import { AwaitedView } from "~/widgets/AwaitedView";
import { MessageMemberList } from "./MessageMemberList";
import { MessageMemberSearch } from "./MessageMemberSearch";
import { MessageUsersFrame } from "./MessageUsersFrame";
import styles from "./message_users.module.css";

interface MessageReactionUserPageProps {
  readonly chatId: string;
  readonly msgId: string;
  /** The one whose people show first. */
  readonly emojiId: string;
}

/** Who has reacted to a message, emoji by emoji. */
export function MessageReactionUserPage(props: MessageReactionUserPageProps) {
  const { chatId, msgId } = props;
  const { t } = useTranslation("widgets.lm_message_reaction_user");
  const [search, setSearch] = useState("");
  // The prop gives only the first choice, since useState ignores it on later renders; from then on
  // the tabs decide. That is why emojiId isn't taken from props above.
  const [emojiId, setEmojiId] = useState(props.emojiId);
  // The empty array is added outside the selector. Made inside, it would be a new one at each call
  // and look like a change in the store.
  const reactions =
    useStoreSelector((state) => getMsg(state, msgId)?.msgPropReaction?.reactionList, [msgId]) ?? [];
  // Another tab changes emojiId and so loads again. Until there is an answer, AwaitedView stands
  // in for the list and is given the failure, if any.
  const { value: answer, failure } = useLoaded(
    { load: () => new MsgReactionUserLoadAction({ msgId, emojiId }) },
    [msgId, emojiId],
  );

  // The same element marks the rows of the list and, in the search, those members who have
  // reacted.
  const emoji = <EmojiImageView emojiId={emojiId} size={scaledFontSize(24)} />;
  // The total may be higher than the number of ids in the answer. With 120 here and 50 ids,
  // MessageMemberList ends with a hint to use the search. An emoji that is no longer among the
  // reactions counts 0, so no hint follows its list.
  const count = reactions.find((reaction) => reaction.emojiId === emojiId)?.userTotalCount ?? 0n;
  return (
    <MessageUsersFrame
      title={t("title", "消息互动列表")}
      search={search}
      onSearch={setSearch}
      head={
        <div className={styles.emojis} role="tablist">
          {reactions.map((reaction) => (
            <button
              key={reaction.emojiId}
              type="button"
              role="tab"
              aria-selected={reaction.emojiId === emojiId}
              className={styles.emoji}
              onClick={() => setEmojiId(reaction.emojiId)}
            >
              <EmojiImageView emojiId={reaction.emojiId} size={scaledFontSize(24)} />
              {numberAbbreviate(reaction.userTotalCount)}
            </button>
          ))}
        </div>
      }
      results={
        <MessageMemberSearch chatId={chatId} msgId={msgId} emojiId={emojiId} search={search}>
          {(hasReacted) =>
            hasReacted ? (
              emoji
            ) : (
              <span className={styles.quiet}>{t("msg_unreaction", "未互动")}</span>
            )
          }
        </MessageMemberSearch>
      }
    >
      {answer ? (
        <MessageMemberList
          chatId={chatId}
          userIds={answer.reactionUserIdList}
          count={Number(count)}
          emptyText={t("empty.msg_reaction_member", "暂无消息互动群成员")}
          mark={emoji}
        />
      ) : (
        <AwaitedView failure={failure} />
      )}
    </MessageUsersFrame>
  );
}
