export type MarkupTokenKind =
  "mention" | "button" | "chat" | "department" | "emoji" | "style" | "url" | "user";

/** Plain text, or a token with its payload; the payload is absent when it isn't well formed. */
export type MarkupPiece =
  | { readonly text: string }
  | { readonly kind: MarkupTokenKind; readonly payload: string | undefined };

const tokenStart = /\{\{(mention|button|chat|department|emoji|style|url|user):/g;

/** Reads markup. A token that is never closed, and one of an unknown kind, is plain text. */
export function parseMarkup(markup: string): MarkupPiece[] {
  const pieces: MarkupPiece[] = [];
  let end = 0;
  tokenStart.lastIndex = 0;
  for (let start = tokenStart.exec(markup); start; start = tokenStart.exec(markup)) {
    const payloadEnd = markup.indexOf("}}", tokenStart.lastIndex);
    if (payloadEnd < 0) break;
    if (start.index > end) pieces.push({ text: markup.slice(end, start.index) });
    const payload = markup.slice(tokenStart.lastIndex, payloadEnd);
    pieces.push({
      kind: start[1] as MarkupTokenKind,
      payload: payload && !payload.includes("}") ? payload : undefined,
    });
    end = payloadEnd + 2;
    tokenStart.lastIndex = end;
  }
  if (end < markup.length) pieces.push({ text: markup.slice(end) });
  return pieces;
}
