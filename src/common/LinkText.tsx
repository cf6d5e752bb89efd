import { useMemo } from "react";
import { AvatarImage } from "./AvatarImage";
import styles from "./LinkText.module.css";
import { textUrlSplit } from "./markup/link";
import { UrlSpan } from "./markup/UrlSpan";
import { scaledFontSize } from "./scale";
import { useStoreSelector } from "./useStoreSelector";

interface LinkTextProps {
  readonly text?: string;
  /** What is longer ends in an ellipsis. */
  readonly maxLines?: number;
  readonly className?: string;
}

/** A plain text whose links can be opened and whose "[微笑]" are drawn. */
export function LinkText({ text = "", maxLines, className = "" }: LinkTextProps) {
  const pieces = useMemo(() => text.split(bracketed), [text]);
  return (
    <span
      className={maxLines ? `${styles.clamped} ${className}` : className}
      style={{ WebkitLineClamp: maxLines }}
    >
      {pieces.map((piece, index) => {
        const Piece = index % 2 ? Emoji : Links; // what the brackets hold stands at every second place
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text don't move
        return <Piece key={index} text={piece} />;
      })}
    </span>
  );
}

const bracketed = /\[([^\]]+)\]/;

/** The emoji of this name, or the brackets as they were written when there is none. */
function Emoji({ text: name }: { text: string }) {
  const emoji = useStoreSelector((state) => state.emoji.byName.get(name), [name]);
  if (!emoji) return `[${name}]`;
  return (
    <AvatarImage image={emoji.emojiImage} size={scaledFontSize(20)} className={styles.emoji} />
  );
}

function Links({ text }: { text: string }) {
  return textUrlSplit(text).map((piece, index) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text don't move
    piece.isUrl ? <UrlSpan key={index} url={piece.text} /> : piece.text,
  );
}
