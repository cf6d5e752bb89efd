import { useMemo } from "react";
import { EmojiSpan } from "./markup/EmojiSpan";
import { textUrlSplit } from "./markup/link";
import { UrlSpan } from "./markup/UrlSpan";
import { TextLines } from "./TextLines";

interface LinkTextProps {
  readonly text?: string;
  /** What is longer ends in an ellipsis. */
  readonly maxLines?: number;
  readonly className?: string;
}

/** A plain text whose links can be opened and whose "[微笑]" are drawn. */
export function LinkText({ text = "", maxLines, className }: LinkTextProps) {
  const pieces = useMemo(() => text.split(bracketed), [text]);
  return (
    <TextLines maxLines={maxLines} className={className}>
      {pieces.map((piece, index) => {
        const Piece = index % 2 ? Emoji : Links; // what the brackets hold stands at every second place
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text don't move
        return <Piece key={index} text={piece} />;
      })}
    </TextLines>
  );
}

const bracketed = /\[([^\]]+)\]/;

const Emoji = ({ text }: { text: string }) => <EmojiSpan emojiName={text} />;

function Links({ text }: { text: string }) {
  return textUrlSplit(text).map((piece, index) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text don't move
    piece.isUrl ? <UrlSpan key={index} url={piece.text} /> : piece.text,
  );
}
