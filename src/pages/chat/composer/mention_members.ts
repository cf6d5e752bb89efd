import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { canMentionAll } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { mentionNode } from "~/widgets/rich_input/msg_text";
import type { RichInput } from "~/widgets/rich_input/RichInput";

/** Asks whom to mention, and puts them in place of the "@" before the caret. */
export async function mentionMembers(chatId: string, input: RichInput): Promise<void> {
  const t = translator("pages.chat.widgets.chat_footer");
  const choices = await nav.push("/chat/mention", {
    chatId,
    mentionAllAllowed: canMentionAll(getChat(currentState(), chatId)),
    title: t("select_user", "选择成员"),
    emptyText: t("select_user_empty", "未找到满足条件的成员"),
  }).result;
  if (choices) {
    const state = currentState();
    input.mention(choices.map((choice) => mentionNode(state, chatId, choice.userId, choice)));
  }
  input.focus();
}
