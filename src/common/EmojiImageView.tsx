import { AvatarImage } from "./AvatarImage";
import { useEmoji } from "./useEmoji";

interface EmojiImageViewProps {
  readonly emojiId?: string;
  /** Finds the emoji when its id is unknown. */
  readonly emojiName?: string;
  readonly size?: number | string;
}

/** The picture of one emoji. */
export function EmojiImageView({ emojiId, emojiName, size = 32 }: EmojiImageViewProps) {
  return <AvatarImage isCutOut image={useEmoji(emojiId, emojiName)?.emojiImage} size={size} />;
}
