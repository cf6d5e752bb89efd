import {
  msgTextTokenize,
  type RenderMsgTextPiece,
  RenderMsgTextType,
} from "~/common/markup/tokenize";

/** What a message's text consists of, with plain text in one piece however many words it has. */
export function textPieces(content: string): readonly RenderMsgTextPiece[] {
  const all: RenderMsgTextPiece[] = [];
  for (const piece of msgTextTokenize(content)) {
    const last = all.at(-1);
    if (isPlain(piece) && last && isPlain(last)) {
      all[all.length - 1] = { type: RenderMsgTextType.TEXT, text: last.text + piece.text };
    } else all.push(piece);
  }
  return all;
}

/** More letters than a folded text has room for, be they ever so narrow. */
const FOLDED_LENGTH = 2000;
/** An emoji takes as much room as so many of them. */
const EMOJI_LENGTH = 5;

/** What is laid out of a folded text. The very same pieces when there are no more. */
export function beginningOf(pieces: readonly RenderMsgTextPiece[]): readonly RenderMsgTextPiece[] {
  let room = FOLDED_LENGTH;
  for (const [index, piece] of pieces.entries()) {
    const { type, text } = piece;
    const isWritten = isPlain(piece) || type === RenderMsgTextType.URL;
    const length = isWritten ? text.length : EMOJI_LENGTH;
    if (length > room) {
      // Half a link would lead elsewhere.
      const rest = { type: RenderMsgTextType.TEXT, text: isWritten ? text.slice(0, room) : "" };
      return [...pieces.slice(0, index), rest];
    }
    room -= length;
  }
  return pieces;
}

function isPlain({ type }: RenderMsgTextPiece): boolean {
  const { TEXT, SPACE, NEW_LINE } = RenderMsgTextType;
  return type === TEXT || type === SPACE || type === NEW_LINE;
}
