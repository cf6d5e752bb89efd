/*
 * Draws one user as two siblings in a fragment, the picture and a block of text, so the element
 * around the cell decides how they are laid out. The cell keeps no state and handles no taps.
 */
import { AvatarImage } from "~/common/AvatarImage";
import { HighlightTextView } from "~/common/HighlightTextView";
import { scaledFontSize } from "~/common/scale";
import type * as dto from "~/dto";
import { userBaseLocalizedName } from "~/store/entries/display_name";
import { LmCommonUserTagBadges } from "~/widgets/lm_tag_badges/LmCommonUserTagBadges";
import styles from "./ChatSelectorUserCell.module.css";

interface ChatSelectorUserCellProps {
  readonly user: dto.User;
  /** The name, with what was searched for. */
  readonly nameHighlight?: dto.HighlightText;
}

/** Someone with their picture and the words with which they introduce themselves. */
export function ChatSelectorUserCell({ user, nameHighlight }: ChatSelectorUserCellProps) {
  const { userBase } = user;
  // An empty intro is falsy, so the line below the name is then left out altogether.
  const { introText } = userBase.userIntro;
  // The highlighted name needs at least one marked position. With an empty `positionList`, or no
  // highlight at all, the localized name shows instead.
  return (
    <>
      <AvatarImage image={userBase.userAvatar} size={scaledFontSize(48)} radius={4} />
      <span className={styles.text}>
        <span className={styles.line}>
          <span className={styles.name}>
            {nameHighlight?.positionList.length ? (
              <HighlightTextView highlight={nameHighlight} />
            ) : (
              userBaseLocalizedName(userBase)
            )}
          </span>
          <LmCommonUserTagBadges userBase={userBase} />
        </span>
        {introText && <span className={styles.intro}>{introText}</span>}
      </span>
    </>
  );
}
