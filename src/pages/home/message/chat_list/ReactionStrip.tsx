/*
 * Draws a few emoji chips for the reactions to a message, and nothing for system notices or when
 * no reaction is left.
 */
import { numberAbbreviate } from "~/base/number_abbreviate";
import { EmojiImageView } from "~/common/EmojiImageView";
import { scaledFontSize } from "~/common/scale";
import { msgIsSystemNotice } from "~/store/entries/msg_predicates";
import type { UiMsg } from "~/store/records";
import styles from "./ReactionStrip.module.css";

/**
 * A fourth reaction is not drawn but turns into the dots at the end.
 */
const MOST = 3;

/** The first reactions to a message, and how many people share each. */
export function ReactionStrip({ msg }: { msg: UiMsg }) {
  const all = msg.msgPropReaction?.reactionList ?? [];
  // Reactions that nobody shares any more go first, so they take no place: counts of 2, 0, 1 and 5
  // leave three chips and no dots. The chip for 1 has no number.
  const reactions = all.filter(({ userTotalCount }) => userTotalCount > 0n);
  if (reactions.length === 0 || msgIsSystemNotice(msg)) return null;
  return (
    <span className={styles.strip}>
      {reactions.slice(0, MOST).map(({ emojiId, userTotalCount }) => (
        <span key={emojiId} className={styles.chip}>
          <EmojiImageView emojiId={emojiId} size={scaledFontSize(15)} />
          {userTotalCount > 1n && numberAbbreviate(userTotalCount)}
        </span>
      ))}
      {reactions.length > MOST && "..."}
    </span>
  );
}
