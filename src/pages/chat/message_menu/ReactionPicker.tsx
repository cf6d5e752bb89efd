import { useState } from "react";
import { iconMore } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { currentState } from "~/store/store";
import { EmojiTile } from "~/widgets/LmEmojiGridView";
import styles from "./ReactionPicker.module.css";

interface ReactionPickerProps {
  /** One less than the emoji that stand in it, since a button follows them. */
  readonly columns: number;
  /** All emoji show as well. */
  readonly isExpanded: boolean;
  readonly onExpand: () => void;
  readonly onTap: (emojiId: string) => void;
}

/** The emoji that one is likely to react with, and the way to all others. */
export function ReactionPicker({ columns, isExpanded, onExpand, onTap }: ReactionPickerProps) {
  const { t } = useTranslation("widgets.reaction_picker");
  // They keep their places while the menu is open, whatever the server tells meanwhile.
  const [emojiIds] = useState(() => likelyEmojis(columns - 1));
  return (
    <div className={styles.row} style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
      {emojiIds.map((emojiId) => (
        <EmojiTile key={emojiId} emojiId={emojiId} onTap={onTap} />
      ))}
      <button
        type="button"
        className={styles.more}
        aria-label={t("more", "更多表情")}
        aria-expanded={isExpanded}
        onClick={onExpand}
      >
        <LmIcon icon={iconMore} />
      </button>
    </div>
  );
}

/** Those used last, and then the organisation's first ones. */
function likelyEmojis(count: number): string[] {
  const { profile, emoji } = currentState();
  const { emojiRecentUsedIdList = [] } = profile.userEmojiInfo ?? {};
  return [...new Set([...emojiRecentUsedIdList, ...emoji.initIdList])].slice(0, count);
}
