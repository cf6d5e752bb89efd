/**
 * Tokens: markup inside a string, like `{{mention:u1}}`. Message texts carry three kinds with bare
 * payloads (attach, emoji, mention) and travel to the server that way. What is drawn (notices,
 * previews, rebuilt texts) may hold all kinds, most with a JSON payload.
 */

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
    const isMap = typeof payload === "object" && payload !== null && !Array.isArray(payload);
    return isMap ? (payload as TokenPayload) : {};
  } catch {
    return {};
  }
}

const token = (kind: string, payload: TokenPayload) => `{{${kind}:${encodeTokenPayload(payload)}}}`;

export function emojiToken(emojiName?: string, emojiId?: string): string {
  return token("emoji", { emojiId, emojiName });
}

export interface MentionOptions {
  chatId?: string;
  isInChat?: boolean;
  isRead?: boolean;
  userName?: string;
}

export function mentionTokenBuild(userId: string, options: MentionOptions = {}): string {
  return token("mention", { userId, ...options, userName: options.userName || undefined });
}

export function userToken(userId: string, userName?: string): string {
  return token("user", { userId, userName });
}

export function chatToken(chatId: string): string {
  return token("chat", { chatId });
}

export function departmentToken(departmentId: string): string {
  return token("department", { departmentId });
}

/** Also the safe way to put a text from outside into markup: nothing in it can act as a token. */
export function styleToken(text: string, style: { bold?: true; red?: true } = {}): string {
  return token("style", {
    text,
    bold: style.bold && "true",
    red: style.red && "true",
  });
}
