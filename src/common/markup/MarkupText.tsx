import { memo, useMemo } from "react";
import { decodeTokenPayload, type MarkupPiece, parseMarkup } from "~/base/token";
import { LmIcon } from "~/common/LmIcon";
import { TextPicture } from "~/common/msg_render/text/TextPicture";
import { scaledFontSize } from "~/common/scale";
import { TextLines } from "~/common/TextLines";
import type * as dto from "~/dto";
import { EmojiSpan } from "./EmojiSpan";
import styles from "./MarkupText.module.css";
import { MentionSpan } from "./MentionSpan";
import {
  ButtonSpan,
  ChatSpan,
  DepartmentSpan,
  type MarkupButton,
  UserListSpan,
  UserSpan,
} from "./name_spans";
import { UrlSpan } from "./UrlSpan";

/** What the pieces of a text need to know about it. */
export interface MarkupRenderConfig {
  /** A summary: names and links look like the text around them, and nothing reacts to taps. */
  readonly inline?: boolean;
  /** People go by their names in this chat. */
  readonly chatId?: string;
  /** Who reads it. */
  readonly profileId?: string;
  readonly isSentByMyself?: boolean;
  /** The mentioned people as the message lists them. */
  readonly mentionUsers?: readonly dto.MsgText_MentionUser[];
  /** What `{{button:0}}` and its like stand for. */
  readonly buttons?: readonly MarkupButton[];
  /** The pictures of `{{image:0}}` and its like. */
  readonly images?: readonly dto.FileImage[];
  readonly onClickImage?: (index: number) => void;
  /** The icons that `iconToken` names, as in `{ iconMessagePin }`. */
  readonly icons?: Readonly<Record<string, string>>;
}

interface MarkupTextProps extends MarkupRenderConfig {
  readonly markup: string;
  /** What is longer ends in an ellipsis. */
  readonly maxLines?: number;
  readonly className?: string;
}

/** A text with markup. It takes its size and colour from what it stands in, and emoji grow with it. */
export const MarkupText = memo(function MarkupText(props: MarkupTextProps) {
  const { markup, maxLines, className, ...config } = props;
  const pieces = useMemo(() => parseMarkup(markup), [markup]);
  return (
    <TextLines maxLines={maxLines} className={className}>
      {pieces.map((piece, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text don't move
        <Piece key={index} piece={piece} config={config} />
      ))}
    </TextLines>
  );
});

function Piece({ piece, config }: { piece: MarkupPiece; config: MarkupRenderConfig }) {
  if ("text" in piece) return piece.text;
  if (piece.kind === "url") return <UrlSpan url={piece.payload} inline={config.inline} />;
  if (piece.kind === "button") {
    return <ButtonSpan button={config.buttons?.[Number(piece.payload)]} inline={config.inline} />;
  }
  if (piece.kind === "image") {
    if (config.inline) return <TextPicture />;
    const index = Number(piece.payload);
    const image = config.images?.[index];
    const open = config.onClickImage && (() => config.onClickImage?.(index));
    return image && <TextPicture image={image} onTap={open} />;
  }

  const payload = decodeTokenPayload(piece.payload);
  const textOf = (key: string) => (typeof payload[key] === "string" ? payload[key] : "");
  switch (piece.kind) {
    case "mention":
      return (
        <MentionSpan userId={textOf("userId")} isRead={payload.isRead === true} config={config} />
      );
    case "emoji":
      return <EmojiSpan emojiId={textOf("emojiId")} emojiName={textOf("emojiName")} />;
    case "user":
      return <UserSpan userId={textOf("userId")} userName={textOf("userName")} config={config} />;
    case "users": {
      const userIds = Array.isArray(payload.userIds) ? payload.userIds : [];
      return <UserListSpan userIds={userIds} config={config} />;
    }
    case "chat":
      return <ChatSpan chatId={textOf("chatId")} inline={config.inline} />;
    case "department":
      return <DepartmentSpan departmentId={textOf("departmentId")} inline={config.inline} />;
    case "icon": {
      const icon = config.icons?.[textOf("icon")];
      const size = scaledFontSize(Number(payload.size) || 16);
      return icon && <LmIcon icon={icon} size={size} className={styles.icon} />;
    }
    case "style": {
      const bold = payload.bold === "true" ? styles.bold : "";
      const red = payload.red === "true" ? styles.red : "";
      return bold || red ? (
        <span className={`${bold} ${red}`}>{textOf("text")}</span>
      ) : (
        textOf("text")
      );
    }
  }
}
