import { translate } from "~/base/text";
import { AvatarImage } from "~/common/AvatarImage";
import { useEmoji } from "~/common/useEmoji";
import { emojiDisplayName } from "~/store/entries/display_name";
import styles from "./spans.module.css";

interface EmojiSpanProps {
  readonly emojiId?: string;
  /** Finds the emoji when its id is unknown, and stands for it when there is none. */
  readonly emojiName?: string;
}

/** An emoji that grows with the text around it, and copies as "[微笑]". */
export function EmojiSpan({ emojiId, emojiName = "" }: EmojiSpanProps) {
  const emoji = useEmoji(emojiId, emojiName);
  const name = emojiDisplayName(emoji, emojiName);
  const alt = name ? `[${name}]` : translate("common.msg_inline.emoji", "[表情]");
  if (!emoji) return alt;
  return (
    <AvatarImage
      isCutOut
      image={emoji.emojiImage}
      size="1.25em"
      className={styles.emoji}
      alt={alt}
    />
  );
}
