/*
 * Puts a message into plain words. A file gives its name; texts and announcements are parsed into
 * pieces, whose tokens for pictures, emojis and mentions become readable labels.
 */
import { parseMsgText } from "~/base/token";
import type * as dto from "~/dto";
import { type ChatMsg, textOf } from "./msg";
import type { World } from "./world";

/** What people read of a message, and so what they search for. Kinds without words have none. */
export function wordsOf(world: World, { content }: ChatMsg): string {
  const { body } = content;
  if (body.case === "file") return body.value.file.filename;
  const text = textOf(content);
  return text ? textWords(world, text) : "";
}

function textWords(world: World, { content, mentionUserList, emojiList }: dto.MsgText): string {
  const words = parseMsgText(content).map((piece) => {
    if ("text" in piece) return piece.text;
    const { kind, payload } = piece;
    if (kind === "attach") return "[图片]";
    if (kind === "emoji") {
      const named = emojiList.find(({ emojiId }) => emojiId === payload);
      // The name sent with the message goes first, then the world's, then the bare id. An empty
      // name is passed over like a missing one.
      return `[${named?.emojiName || world.emojis.get(payload)?.emojiName || payload}]`;
    }
    // Tested before the lookups, since "all" stands for everyone and not for a user id.
    if (payload === "all") return "@所有人";
    const named = mentionUserList.find(({ userId }) => userId === payload);
    return `@${named?.userName || world.members.get(payload)?.base.userName || payload}`;
  });
  return words.join("");
}
