/** What stands in a message text between its words: people, emoji and pictures. */
import { plainName } from "~/base/plain_name";
import { translate } from "~/base/text";
import { parseMsgText, unescapeTokenPayload, writeMsgText } from "~/base/token";
import * as dto from "~/dto";
import { emojiDisplayName, userDisplayName } from "~/store/entries/display_name";
import { getChat, getEmoji, getUser } from "~/store/entries/lookup";
import type { UiMsg, VamuxContext } from "~/store/records";
import { mentionAllId, msgTextOf } from "./mention";

/** In their order in the text. */
export function textImages({ content, attachmentList }: dto.MsgText): dto.FileImage[] {
  return parseMsgText(content).flatMap((piece) => {
    if ("text" in piece || piece.kind !== "attach") return [];
    const found = attachmentList.find(({ attachmentId }) => attachmentId === piece.payload);
    const isImage = found?.attachmentType === dto.MsgTextAttachmentType.IMAGE;
    const attachment = isImage ? found.attachmentContent.attachment : undefined;
    return attachment?.case === "image" ? attachment.value : [];
  });
}

/** Nothing when there are none, as the text is complete then. */
export function textWithImages(
  text: dto.MsgText,
  images: ReadonlyMap<string, dto.FileImage>,
): dto.MsgText | undefined {
  if (images.size === 0) return undefined;
  const attachmentList = Array.from(images, ([attachmentId, image]) =>
    dto.make(dto.MsgText_AttachmentSchema, {
      attachmentId,
      attachmentType: dto.MsgTextAttachmentType.IMAGE,
      attachmentContent: { attachment: { case: "image", value: image } },
    }),
  );
  return dto.change(text, { attachmentList });
}

/** People by the names that they have in the chat, so that nobody is mentioned. */
export function textWithNames(
  text: dto.MsgText,
  chatId: string | undefined,
  state: VamuxContext,
): dto.MsgText {
  const chat = getChat(state, chatId);
  const pieces = parseMsgText(text.content).map((piece) => {
    if ("text" in piece || piece.kind !== "mention") return piece;
    const userId = piece.payload;
    const mention = text.mentionUserList.find((each) => each.userId === userId);
    if (userId === mentionAllId) {
      return { text: `@${translate("common.mention_all_members", "所有人")}` };
    }
    if (!mention) return piece;
    // My own remark for someone is none of the others' business.
    return {
      text: `@${userDisplayName(getUser(state, userId), chat, false) || mention.userName}`,
    };
  });
  return dto.change(text, { content: writeMsgText(pieces), mentionUserList: [] });
}

/** What "copy" puts on the clipboard. Only texts and announcements have something to copy. */
export function msgCopyText(state: VamuxContext, msg: UiMsg | undefined): string {
  const chat = getChat(state, msg?.msgBase?.chatId);
  const words = msgWords(state, msg, (userId) => userDisplayName(getUser(state, userId), chat));
  const isAnnouncement = msg?.msgContent?.body.case === "groupAnnouncement";
  return isAnnouncement ? `${translate("common.group_announcement", "群公告")}${words}` : words;
}

/** The text of a message with words for its emoji, its pictures and the people in it. */
export function msgPlainText(state: VamuxContext, msg: UiMsg): string {
  const chat = getChat(state, msg.msgBase?.chatId);
  return msgWords(state, msg, (userId) => {
    if (userId === mentionAllId) return translate("common.mention_all_members", "所有人");
    const mention = msgTextOf(msg)?.mentionUserList.find((each) => each.userId === userId);
    return userDisplayName(getUser(state, userId), chat) || plainName(mention?.userName ?? "");
  });
}

function msgWords(
  state: VamuxContext,
  msg: UiMsg | undefined,
  nameOf: (userId: string) => string,
): string {
  const { content, emojiList = [] } = msgTextOf(msg) ?? {};
  const words = parseMsgText(content ?? "").map((piece) => {
    if ("text" in piece) return unescapeTokenPayload(piece.text);
    const id = unescapeTokenPayload(piece.payload);
    if (piece.kind === "mention") return `@${nameOf(id)}`;
    if (piece.kind === "attach") return translate("common.msg_inline.image", "[图片]");
    const known = emojiList.find(({ emojiId }) => emojiId === id);
    return `[${emojiDisplayName(getEmoji(state, id), known?.emojiName)}]`;
  });
  return words.join("");
}
