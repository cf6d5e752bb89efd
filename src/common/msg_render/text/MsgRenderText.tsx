import { type ReactNode, useMemo } from "react";
import { EmojiSpan } from "~/common/markup/EmojiSpan";
import { type MarkupRenderConfig, MarkupText } from "~/common/markup/MarkupText";
import { MentionSpan } from "~/common/markup/MentionSpan";
import {
  msgTextTokenize,
  type RenderMsgTextPiece,
  RenderMsgTextType,
} from "~/common/markup/tokenize";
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

/** More than any summary shows: a list mustn't lay out whole essays to show their first line. */
const SUMMARY_LENGTH = 2000;

/** A text as it was written, or an announcement with its heading. */
export function MsgRenderText({ msg, options }: MsgRendererProps) {
  const { t } = useTranslation("common.msg_render.text");
  const { inline, profileId, isSentByMyself } = options;
  const text = msgTextOf(msg);
  const content = text?.content ?? "";
  const pieces = useMemo(
    () => joined(msgTextTokenize(inline ? content.slice(0, SUMMARY_LENGTH) : content)),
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
  const mayBeLong = content.length > 80 || /[\n{]/.test(content);
  if (!options.collapsible || !mayBeLong) return bodyOf(pieces);
  const beginning = beginningOf(pieces);
  return (
    <CollapsibleMsgText isCut={beginning !== pieces}>
      {(isFolded) => bodyOf(isFolded ? beginning : pieces)}
    </CollapsibleMsgText>
  );
}

/** More letters than a folded text has room for, be they ever so narrow. */
const FOLDED_LENGTH = 2000;
/** An emoji takes as much room as so many of them. */
const EMOJI_LENGTH = 5;

/** What is laid out of a folded text. The very same pieces when there are no more. */
function beginningOf(pieces: readonly RenderMsgTextPiece[]): readonly RenderMsgTextPiece[] {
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

/** Plain text in one piece, however many words it has. */
function joined(pieces: readonly RenderMsgTextPiece[]): RenderMsgTextPiece[] {
  const all: RenderMsgTextPiece[] = [];
  for (const piece of pieces) {
    const last = all.at(-1);
    if (isPlain(piece) && last && isPlain(last)) {
      all[all.length - 1] = { type: RenderMsgTextType.TEXT, text: last.text + piece.text };
    } else all.push(piece);
  }
  return all;
}

function isPlain({ type }: RenderMsgTextPiece): boolean {
  const { TEXT, SPACE, NEW_LINE } = RenderMsgTextType;
  return type === TEXT || type === SPACE || type === NEW_LINE;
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
      const listed = text.emojiList.find(({ emojiId }) => emojiId === piece.text);
      return <EmojiSpan emojiId={piece.text} emojiName={listed?.emojiName} />;
    }
    case RenderMsgTextType.MENTION: {
      const isRead = hasRead(msg, piece.text);
      return <MentionSpan userId={piece.text} isRead={isRead} config={config} />;
    }
    case RenderMsgTextType.IMAGE: {
      const index = text.attachmentList.findIndex((each) => each.attachmentId === piece.text);
      const onTap = options.onClickImage && (() => options.onClickImage?.(msg, index));
      const image = inline ? undefined : text.attachmentList[index]?.attachmentContent.attachment;
      return <TextPicture image={image?.value} onTap={onTap} />;
    }
    default:
      return piece.text;
  }
}

function hasRead({ mentionUserList }: UiMsg, userId: string): boolean {
  return mentionUserList?.some((user) => user.userId === userId && user.isRead) ?? false;
}
