/*
 * Draws a text message or announcement, either as a summary of a few lines or as a full body that
 * may be folded. The content is split into pieces, and each piece is drawn by its type, with one
 * config carrying the reader, the chat and the mode. Messages without text go to a fallback view.
 * A full body that may be long is put in a collapsing box, which asks for either the beginning or
 * all of the pieces.
 */
import { type ReactNode, useMemo } from "react";
import { EmojiSpan } from "~/common/markup/EmojiSpan";
import { type MarkupRenderConfig, MarkupText } from "~/common/markup/MarkupText";
import { MentionSpan } from "~/common/markup/MentionSpan";
import { type RenderMsgTextPiece, RenderMsgTextType } from "~/common/markup/tokenize";
import { UrlSpan } from "~/common/markup/UrlSpan";
import type { MsgRendererProps } from "~/common/msg_render/render_options";
import { UnsupportedText } from "~/common/msg_render/UnsupportedText";
import { TextLines } from "~/common/TextLines";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { msgTextOf } from "~/store/messages/mention";
import type { UiMsg } from "~/store/records";
import { CollapsibleMsgText } from "./CollapsibleMsgText";
import styles from "./MsgRenderText.module.css";
import { TextPicture } from "./TextPicture";
import { beginningOf, textPieces } from "./text_pieces";

/** More than any summary shows: a list mustn't lay out whole essays to show their first line. */
const SUMMARY_LENGTH = 2000;

/** A text as it was written, or an announcement with its heading. */
export function MsgRenderText({ msg, options }: MsgRendererProps) {
  const { t } = useTranslation("common.msg_render.text");
  const { inline, profileId, isSentByMyself } = options;
  const text = msgTextOf(msg);
  const content = text?.content ?? "";
  // Stands before the early return because hooks must run in the same order on every render, which
  // is why a missing text is treated as "" up to here.
  const pieces = useMemo(
    () => textPieces(inline ? content.slice(0, SUMMARY_LENGTH) : content),
    [content, inline],
  );
  if (!text || !content) return <UnsupportedText msg={msg} options={options} />;

  const chatId = msg.msgBase?.chatId;
  const mentionUsers = text.mentionUserList;
  const config: MarkupRenderConfig = { inline, profileId, isSentByMyself, chatId, mentionUsers };
  const viewsOf = (shown: readonly RenderMsgTextPiece[]) =>
    shown.map((piece, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text don't move
      <Piece key={index} piece={piece} msg={msg} text={text} config={config} options={options} />
    ));
  // Summaries are limited by maxLine, so they need no folding, and they leave out the announcement
  // heading.
  if (inline) {
    return (
      <TextLines maxLines={options.maxLine}>
        {options.prefix && <MarkupText markup={options.prefix} inline />}
        {viewsOf(pieces)}
      </TextLines>
    );
  }

  const bodyOf = (shown: readonly RenderMsgTextPiece[]) => (
    <span className={styles.text}>
      {msg.msgBase?.msgType === dto.MsgType.GROUP_ANNOUNCEMENT && (
        <strong className={styles.heading}>{t("common.group_announcement", "群公告")}</strong>
      )}
      {viewsOf(shown)}
    </span>
  );
  // Spares short texts the box and its measuring. Length alone isn't enough: a line break adds
  // height, and a brace may open a token that takes more room than its letters suggest.
  const mayBeLong = content.length > 80 || /[\n{]/.test(content);
  if (!options.collapsible || !mayBeLong) return bodyOf(pieces);
  // When everything fits, beginningOf returns the very same array, so comparing references tells
  // whether something was cut. A copy would make every text count as cut.
  const beginning = beginningOf(pieces);
  return (
    <CollapsibleMsgText isCut={beginning !== pieces}>
      {(isFolded) => bodyOf(isFolded ? beginning : pieces)}
    </CollapsibleMsgText>
  );
}

interface PieceProps extends MsgRendererProps {
  readonly piece: RenderMsgTextPiece;
  readonly text: dto.MsgText;
  readonly config: MarkupRenderConfig;
}

function Piece({ piece, msg, text, config, options }: PieceProps): ReactNode {
  const { inline } = config;
  switch (piece.type) {
    case RenderMsgTextType.URL:
      return <UrlSpan url={piece.text} inline={inline} />;
    case RenderMsgTextType.EMOJI: {
      // The name comes from the message's own list and stays undefined for an emoji that isn't in
      // it.
      const listed = text.emojiList.find(({ emojiId }) => emojiId === piece.text);
      return <EmojiSpan emojiId={piece.text} emojiName={listed?.emojiName} />;
    }
    case RenderMsgTextType.MENTION: {
      const isRead = hasRead(msg, piece.text);
      return <MentionSpan userId={piece.text} isRead={isRead} config={config} />;
    }
    case RenderMsgTextType.IMAGE: {
      // Gives -1 for an unknown attachment. The lookup below then finds no image, and TextPicture
      // shows words without a tap, so that index doesn't reach onClickImage.
      const index = text.attachmentList.findIndex((each) => each.attachmentId === piece.text);
      const onTap = options.onClickImage && (() => options.onClickImage?.(msg, index));
      // A summary passes no image on purpose, which makes TextPicture write its name in place of
      // the picture.
      const image = inline ? undefined : text.attachmentList[index]?.attachmentContent.attachment;
      return <TextPicture image={image?.value} onTap={onTap} />;
    }
    // Plain text, spaces and line breaks end up here as bare strings.
    default:
      return piece.text;
  }
}

/**
 * False as well when there is no list or the user isn't in it.
 */
function hasRead({ mentionUserList }: UiMsg, userId: string): boolean {
  return mentionUserList?.some((user) => user.userId === userId && user.isRead) ?? false;
}
