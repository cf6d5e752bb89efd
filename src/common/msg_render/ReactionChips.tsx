/*
 * Draws one chip for each emoji: a button with the emoji, and beside it the names of those who
 * chose it. The button is disabled when there is no `onTap`, so the same list serves where
 * reactions can't be changed. Names are cut to the first few, and a further button opens a page
 * with everyone.
 */
import { nav } from "~/base/nav";
import { numberAbbreviate } from "~/base/number_abbreviate";
import { EmojiSpan } from "~/common/markup/EmojiSpan";
import { UserCardTap } from "~/common/UserCardTap";
import { UserNameText } from "~/common/UserNameText";
import { useStrayTap } from "~/common/useStrayTap";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import type { UiMsg } from "~/store/records";
import styles from "./ReactionChips.module.css";

interface ReactionChipsProps {
  readonly msg: UiMsg;
  readonly profileId: string;
  /** Adds my reaction or takes it back. */
  readonly onTap?: (emojiId: string) => void;
}

/** Who reacted to a message with what. */
export function ReactionChips({ msg, profileId, onTap }: ReactionChipsProps) {
  const reactions = msg.msgPropReaction?.reactionList ?? [];
  const strayTap = useStrayTap(reactions.map(({ emojiId }) => emojiId));
  return (
    <ul className={styles.chips} {...strayTap}>
      {reactions.map((reaction) => (
        <li key={reaction.emojiId} className={styles.chip}>
          <button
            type="button"
            disabled={!onTap}
            aria-pressed={reaction.isReaction}
            className={styles.emoji}
            onClick={() => onTap?.(reaction.emojiId)}
          >
            <EmojiSpan emojiId={reaction.emojiId} />
          </button>
          <Names reaction={reaction} profileId={profileId} msg={msg} />
        </li>
      ))}
    </ul>
  );
}

/**
 * With four people all are named and no button follows; from the fifth on the button appears.
 */
const MOST_NAMES = 4;

interface NamesProps {
  readonly reaction: dto.MsgPropReaction_Reaction;
  readonly profileId: string;
  readonly msg: UiMsg;
}

/** The first few people by name, me before the others, and how many there are when there are more. */
function Names({ reaction, profileId, msg }: NamesProps) {
  const { t } = useTranslation("pages.chat.widgets.chat_content_message_content");
  const { emojiId, userIdList, userTotalCount, isReaction } = reaction;
  const { msgId, msgBase } = msg;
  const chatId = msgBase?.chatId ?? "";
  const others = userIdList.filter((userId) => userId !== profileId);
  const named = (isReaction && profileId ? [profileId, ...others] : userIdList).slice(
    0,
    MOST_NAMES,
  );
  // Opens the list for this one emoji. The number on its button is `userTotalCount`, not the
  // length of `userIdList`.
  const showAll = () =>
    nav.push("/chat/message/reactionUser", { chatId, msgId, emojiId }, { again: true });
  return (
    <span className={styles.names}>
      {named.map((userId, index) => (
        <span key={userId}>
          {index > 0 && ", "}
          <UserCardTap userId={userId} chatId={chatId}>
            <UserNameText userId={userId} chatId={chatId} />
          </UserCardTap>
        </span>
      ))}
      {userIdList.length > MOST_NAMES && (
        <button type="button" onClick={showAll}>
          {t("reaction_more", "等{{count}}人", { count: numberAbbreviate(userTotalCount) })}
        </button>
      )}
    </span>
  );
}
