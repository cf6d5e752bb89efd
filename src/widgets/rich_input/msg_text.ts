/** Between what a rich input holds and the text of a message, which spells people, emoji and pictures as tokens. */
import type { Fragment, Node } from "prosemirror-model";
import { translate } from "~/base/text";
import { type MsgTextPiece, parseMsgText, writeMsgText } from "~/base/token";
import * as dto from "~/dto";
import { emojiDisplayName, userDisplayName } from "~/store/entries/display_name";
import { getChat, getEmoji, getUser } from "~/store/entries/lookup";
import { mentionAllId } from "~/store/messages/mention";
import { singleUpload } from "~/store/messages/msg_upload";
import type { UiMsgUpload, VamuxContext } from "~/store/records";
import { UiMsgUploadType } from "~/store/records/enums";
import type { PreparedImage } from "~/transfer/prepared";
import { richInputSchema } from "./schema";

/** The text as it was written, blanks at its ends included. Nothing when there are only blanks. */
export function documentToMsgText(state: VamuxContext, document: Node): dto.MsgText | undefined {
  const mentions = new Map<string, { userId: string; userName: string; isInChat: boolean }>();
  const emoji = new Map<string, { emojiId: string; emojiName: string }>();
  const pieces: MsgTextPiece[] = [];
  let pictureCount = 0;
  document.forEach(({ type, text = "", attrs }) => {
    const { userId, userName, isInChat, emojiId, emojiName } = attrs;
    if (type.name === "mention") {
      pieces.push({ kind: "mention", payload: userId });
      // Others read it too, so not by the name that only I have for someone.
      const name = userDisplayName(getUser(state, userId), undefined, false) || userName;
      if (userId !== mentionAllId) mentions.set(userId, { userId, userName: name, isInChat });
    } else if (type.name === "emoji") {
      pieces.push({ kind: "emoji", payload: emojiId });
      const name = getEmoji(state, emojiId)?.emojiName || emojiName;
      emoji.set(emojiId, { emojiId, emojiName: name });
    } else if (type.name === "picture") {
      pieces.push({ kind: "attach", payload: String(pictureCount++) });
    } else pieces.push({ text });
  });
  const content = writeMsgText(pieces);
  if (content.trim() === "") return undefined;
  return dto.make(dto.MsgTextSchema, {
    content,
    mentionUserList: [...mentions.values()],
    emojiList: [...emoji.values()],
  });
}

/** The pictures in it, by the numbers that they have in its text. */
export function documentUploads(document: Node): UiMsgUpload[] {
  const pictures = document.children.filter(({ type }) => type.name === "picture");
  return pictures.map(({ attrs }, index) => {
    const compressionImage: PreparedImage = attrs.image;
    const { file } = compressionImage.large;
    const uploadId = String(index);
    return singleUpload(UiMsgUploadType.IMAGE, file, { uploadId, compressionImage });
  });
}

/** A text to be written on, as the content of a rich input. Its pictures don't come back. */
export function msgTextToContent(
  state: VamuxContext,
  { content, mentionUserList, emojiList }: dto.MsgText,
  chatId: string,
): Node[] {
  return parseMsgText(content).flatMap((piece) => {
    if ("text" in piece) return richInputSchema.text(piece.text);
    const { kind, payload: id } = piece;
    if (kind === "mention") {
      const mention = mentionUserList.find(({ userId }) => userId === id);
      return mentionNode(state, chatId, id, mention);
    }
    if (kind === "attach") return [];
    const known = emojiList.find(({ emojiId }) => emojiId === id);
    return emojiNode(state, id, known?.emojiName);
  });
}

/** What is pasted. Emoji are copied as "[微笑]", and become what they were. */
export function pastedToContent(state: VamuxContext, pasted: Fragment): Node[] {
  return pasted.content.flatMap((node) => {
    if (!node.text) return node;
    return node.text.split(/(\[[^[\]]+\])/).flatMap((part) => {
      const emoji = part.startsWith("[") && state.emoji.byName.get(part.slice(1, -1));
      if (emoji) return emojiNode(state, emoji.emojiId);
      return part ? richInputSchema.text(part) : [];
    });
  });
}

/** Someone by the name that they have for me in a chat. */
export function mentionNode(
  state: VamuxContext,
  chatId: string,
  userId: string,
  { userName = "", isInChat = false }: { userName?: string; isInChat?: boolean } = {},
): Node {
  const isAll = userId === mentionAllId;
  const name = isAll
    ? translate("common.mention_all_members", "所有人")
    : userDisplayName(getUser(state, userId), getChat(state, chatId)) || userName;
  return richInputSchema.node("mention", { userId, userName: name, isInChat: isInChat || isAll });
}

/** A picture on a line of its own. */
export function pictureLine(image: PreparedImage): Node[] {
  const newLine = richInputSchema.text("\n");
  return [newLine, richInputSchema.node("picture", { image }), newLine];
}

export function emojiNode(state: VamuxContext, emojiId: string, knownName?: string): Node {
  const emojiName = emojiDisplayName(getEmoji(state, emojiId), knownName);
  return richInputSchema.node("emoji", { emojiId, emojiName });
}
