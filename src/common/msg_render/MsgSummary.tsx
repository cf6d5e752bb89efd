/*
 * Draws the short text that a message's kind gives for it, behind the caller's prefix.
 */
import { styleToken } from "~/base/token";
import { MarkupText } from "~/common/markup/MarkupText";
import { useLanguageTag } from "~/common/useTranslation";
import { msgTraitsOf } from "~/store/messages/msg_kinds";
import type { MsgRendererProps } from "./render_options";
import { UnsupportedText } from "./UnsupportedText";

/** One line in the place of a message: "张三: [图片]". */
export function MsgSummary({ msg, options }: MsgRendererProps) {
  // The result isn't used: the hook is called to draw the summary anew when the language changes,
  // since `summary` is a plain function.
  useLanguageTag();
  const { traits, content } = msgTraitsOf(msg);
  const text = traits.summary?.(content, msg);
  if (!text) return <UnsupportedText msg={msg} options={options} />;
  const markup = options.prefix + styleToken(text);
  return <MarkupText markup={markup} maxLines={options.maxLine} inline />;
}
