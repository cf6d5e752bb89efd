import { getEmoji } from "../store/lookup";
import { AvatarImage } from "./AvatarImage";
import { useStoreSelector } from "./useStoreSelector";

interface EmojiImageViewProps {
  readonly emojiId?: string;
  /** Finds the emoji when its id is unknown. */
  readonly emojiName?: string;
  readonly size?: number | string;
  /** Stands for the emoji in a copied text. */
  readonly alt?: string;
}

/** The picture of one emoji. */
export function EmojiImageView({ emojiId, emojiName, size = 32, alt }: EmojiImageViewProps) {
  const emoji = useStoreSelector(
    (state) => getEmoji(state, emojiId) ?? state.emoji.byName.get(emojiName ?? ""),
    [emojiId, emojiName],
  );
  return <AvatarImage image={emoji?.emojiImage} size={size} alt={alt} />;
}
