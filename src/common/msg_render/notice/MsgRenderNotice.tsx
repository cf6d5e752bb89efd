/*
 * Renders a notice as markup text, but only once the store knows the names it mentions. noticeText
 * makes the string, namesIn turns its tokens into checks on the store, and the selector runs these
 * until all pass. The text then goes to MarkupText, as one inline piece with a prefix or as a line
 * of its own.
 */
import { useMemo } from "react";
import { decodeTokenPayload, mostNamed, parseMarkup } from "~/base/token";
import { MarkupText } from "~/common/markup/MarkupText";
import type { MsgRendererProps } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTwelveHour } from "~/common/useTwelveHour";
import { getChat, getDepartment, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import styles from "./MsgRenderNotice.module.css";
import { noticeText } from "./notice_text";

/** A line about the group between its messages. It waits for the names in it. */
export function MsgRenderNotice({ msg, options }: MsgRendererProps) {
  const twelveHour = useTwelveHour();
  const text = noticeText(msg, options, twelveHour);
  // Parsing is repeated only when the text changes, which also keeps the same list for the
  // selector's dependency.
  const names = useMemo(() => namesIn(text), [text]);
  const isReady = useStoreSelector((state) => names.every((known) => known(state)), [names]);
  if (!isReady) return null;

  const { inline, prefix, maxLine } = options;
  const chatId = msg.msgBase?.chatId;
  if (inline)
    return <MarkupText markup={prefix + text} maxLines={maxLine} chatId={chatId} inline />;
  return <MarkupText markup={text} chatId={chatId} className={styles.notice} />;
}

/** For each name in the text, whether the store has it. */
function namesIn(text: string): ((state: VamuxContext) => boolean)[] {
  return parseMarkup(text).flatMap((piece) => {
    if ("text" in piece) return [];
    const { userId, userIds, chatId, departmentId } = decodeTokenPayload(piece.payload);
    // Only the first mostNamed people of a list are waited for; unknown ones after them don't hold
    // the line back. An empty list passes at once.
    if (Array.isArray(userIds)) {
      const named = userIds.slice(0, mostNamed);
      return (state) => named.every((id) => getUser(state, id) !== undefined);
    }
    if (userId) return (state) => getUser(state, String(userId)) !== undefined;
    if (chatId) return (state) => getChat(state, String(chatId)) !== undefined;
    if (departmentId) return (state) => getDepartment(state, String(departmentId)) !== undefined;
    return [];
  });
}
