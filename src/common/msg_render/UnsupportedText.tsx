/*
 * Draws a fixed text in place of a message, shaped to fit where the message would have stood: a
 * summary line, a notice or a bubble.
 */
import { MarkupText } from "~/common/markup/MarkupText";
import { useTranslation } from "~/common/useTranslation";
import { msgIsSystemNotice } from "~/store/entries/msg_predicates";
import { msgTraitsOf } from "~/store/messages/msg_kinds";
import { MsgBubble } from "./MsgBubble";
import noticeStyles from "./notice/MsgRenderNotice.module.css";
import type { MsgRendererProps } from "./render_options";
import styles from "./UnsupportedText.module.css";

/** Stands for a message that this version can't draw. */
export function UnsupportedText({ msg, options }: MsgRendererProps) {
  const { t } = useTranslation("common.msg_inline");
  const text = t("unsupported_type", "[不支持的消息类型]");
  // The inline form keeps the prefix, so a sender's name still shows before the text.
  if (options.inline) {
    return <MarkupText markup={options.prefix + text} maxLines={options.maxLine} inline />;
  }
  if (msgIsSystemNotice(msg)) return <span className={noticeStyles.notice}>{text}</span>;
  const shown = <span className={styles.text}>{text}</span>;
  // For kinds with an outline of their own ChatContentMessageContent adds no bubble, so it has to
  // come from here. For the rest a second one would end up inside the first.
  return msgTraitsOf(msg).traits.hasOutline ? (
    <MsgBubble isMine={options.isSentByMyself}>{shown}</MsgBubble>
  ) : (
    shown
  );
}
