/*
 * Turns a message text into a flat list of typed pieces in their original order. parseMsgText
 * first separates tokens from plain text, then plainPieces cuts the latter at blanks and links.
 */
import { parseMsgText, unescapeTokenPayload } from "~/base/token";
import { textUrlSplit } from "./link";

/** Kinds of pieces of a message text. */
export enum RenderMsgTextType {
  NEW_LINE = "RenderMsgTextType.NEW_LINE",
  SPACE = "RenderMsgTextType.SPACE",
  TEXT = "RenderMsgTextType.TEXT",
  IMAGE = "RenderMsgTextType.IMAGE",
  EMOJI = "RenderMsgTextType.EMOJI",
  MENTION = "RenderMsgTextType.MENTION",
  URL = "RenderMsgTextType.URL",
  GROUP_ANNOUNCEMENT = "RenderMsgTextType.GROUP_ANNOUNCEMENT",
}

export interface RenderMsgTextPiece {
  readonly type: RenderMsgTextType;
  /** The text itself; of a picture, emoji or mention its id. */
  readonly text: string;
}

const tokenTypes = {
  attach: RenderMsgTextType.IMAGE,
  emoji: RenderMsgTextType.EMOJI,
  mention: RenderMsgTextType.MENTION,
};

/** Cuts a message text into what is drawn, copied or edited piece by piece. */
export function msgTextTokenize(text = "", isGroupAnnouncement = false): RenderMsgTextPiece[] {
  // Payloads and plain text are unescaped only after the tokens are cut, so a brace written as
  // "$01" can't begin one.
  const pieces = parseMsgText(text).flatMap((piece) =>
    "text" in piece
      ? plainPieces(piece.text)
      : { type: tokenTypes[piece.kind], text: unescapeTokenPayload(piece.payload) },
  );
  if (!isGroupAnnouncement) return pieces;
  // The marker comes first even when the text is empty.
  return [{ type: RenderMsgTextType.GROUP_ANNOUNCEMENT, text: "" }, ...pieces];
}

function plainPieces(plain: string): RenderMsgTextPiece[] {
  const { NEW_LINE, SPACE, TEXT, URL } = RenderMsgTextType;
  // The capturing group keeps the blanks, which land at odd indexes: "a  b" gives "a", two spaces,
  // "b". Empty parts at the ends vanish, as textUrlSplit gives no pieces for them.
  return plain.split(/(\n+| +)/).flatMap<RenderMsgTextPiece>((part, index) => {
    const isBlank = index % 2 === 1;
    if (isBlank) return { type: part.startsWith("\n") ? NEW_LINE : SPACE, text: part };
    const split = textUrlSplit(unescapeTokenPayload(part));
    return split.map(({ text, isUrl }) => ({ type: isUrl ? URL : TEXT, text }));
  });
}
