/**
 * Tokens: markup inside a string, like `{{mention:u1}}`. Message texts carry three kinds with bare
 * payloads and travel to the server that way. What is drawn, such as notices and previews, may hold
 * more kinds, most with a JSON payload.
 */
import { isObject } from "./value";

const msgTextKinds = ["attach", "emoji", "mention"] as const;
const markupKinds = [
  "button",
  "chat",
  "department",
  "emoji",
  "icon",
  "image",
  "mention",
  "style",
  "url",
  "user",
  "users",
] as const;

/** A stretch of plain text, or a token. */
type Piece<Kind extends string> =
  { readonly text: string } | { readonly kind: Kind; readonly payload: string };
export type MsgTextPiece = Piece<(typeof msgTextKinds)[number]>;
type MarkupKind = (typeof markupKinds)[number];
export type MarkupPiece = Piece<MarkupKind>;

/** No brace in a payload: a text full of beginnings would be searched to its end from each of them. */
const token = /\{\{([a-z]+):([^{}]+)\}\}/g;

/** Reads a message text. What isn't a whole token of a kind that it can hold is plain text. */
export const parseMsgText = (text: string): MsgTextPiece[] => parse(text, msgTextKinds);
/** Reads markup, with the same rule. */
export const parseMarkup = (markup: string): MarkupPiece[] => parse(markup, markupKinds);

function parse<Kind extends string>(text: string, kinds: readonly Kind[]): Piece<Kind>[] {
  const pieces: Piece<Kind>[] = [];
  let end = 0;
  for (const match of text.matchAll(token)) {
    const [found, name, payload = ""] = match;
    const kind = kinds.find((each) => each === name);
    if (!kind) continue;
    if (match.index > end) pieces.push({ text: text.slice(end, match.index) });
    pieces.push({ kind, payload });
    end = match.index + found.length;
  }
  if (end < text.length) pieces.push({ text: text.slice(end) });
  return pieces;
}

/** Writes a message text. What only looks like a token does nothing: an invisible character breaks it. */
export function writeMsgText(pieces: readonly MsgTextPiece[]): string {
  let written = "";
  let plain = "";
  for (const piece of pieces) {
    if ("text" in piece) {
      plain += piece.text; // two harmless ones may make a token together
    } else {
      written += `${disarmed(plain)}{{${piece.kind}:${piece.payload}}}`;
      plain = "";
    }
  }
  return written + disarmed(plain);
}

function disarmed(plain: string): string {
  return parseMsgText(plain)
    .map((piece) => ("text" in piece ? piece.text : `{\u2060{${piece.kind}:${piece.payload}}}`))
    .join("");
}

/** Braces would end a token too early, so payloads spell them differently. */
export function escapeTokenPayload(text: string): string {
  return text
    .replaceAll("$", () => "$00")
    .replaceAll("{", () => "$01")
    .replaceAll("}", () => "$02");
}

export function unescapeTokenPayload(text = ""): string {
  return text
    .replaceAll("$02", "}")
    .replaceAll("$01", "{")
    .replaceAll("$00", () => "$");
}

export type TokenPayload = Readonly<Record<string, unknown>>;

export function encodeTokenPayload(payload: TokenPayload): string {
  return escapeTokenPayload(JSON.stringify(payload));
}

/** An empty payload for whatever isn't one: readers then fall back to what they know otherwise. */
export function decodeTokenPayload(text?: string): TokenPayload {
  try {
    const payload: unknown = JSON.parse(unescapeTokenPayload(text));
    return isObject(payload) ? payload : {};
  } catch {
    return {};
  }
}

const markupToken = (kind: MarkupKind, payload: TokenPayload) =>
  `{{${kind}:${encodeTokenPayload(payload)}}}`;

export function emojiToken(emojiName?: string, emojiId?: string): string {
  return markupToken("emoji", { emojiId, emojiName });
}

export interface MentionOptions {
  chatId?: string;
  isInChat?: boolean;
  isRead?: boolean;
  userName?: string;
}

export function mentionTokenBuild(userId: string, options: MentionOptions = {}): string {
  return markupToken("mention", { userId, ...options, userName: options.userName || undefined });
}

export function userToken(userId: string, userName?: string): string {
  return markupToken("user", { userId, userName });
}

/** So many people of a list go by their names. The others are a number, and a tap on that shows them all. */
export const mostNamed = 20;

/** People in a row, be they thousands. Whoever came by two ways is named once. */
export function userListToken(userIds: readonly string[]): string {
  return markupToken("users", { userIds: [...new Set(userIds)] });
}

export function chatToken(chatId: string): string {
  return markupToken("chat", { chatId });
}

export function departmentToken(departmentId: string): string {
  return markupToken("department", { departmentId });
}

/** An icon that grows with the text. `MarkupText` gets it under this name. */
export function iconToken(icon: string, size?: number): string {
  return markupToken("icon", { icon, size });
}

/** Also the safe way to put a text from outside into markup: nothing in it can act as a token. */
export function styleToken(text: string, style: { bold?: true; red?: true } = {}): string {
  return markupToken("style", {
    text,
    bold: style.bold && "true",
    red: style.red && "true",
  });
}
