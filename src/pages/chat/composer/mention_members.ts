/*
 * Opens a picker of users for one chat and turns the answer into mention nodes for the composer.
 * Whether everybody may be mentioned is settled before the picker opens and handed to it. The
 * input gets the focus back at the end, whether somebody was chosen or the picker was left without
 * a choice.
 */
import { translator } from "~/base/text";
import { canMentionAll } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { chatSelect } from "~/widgets/lm_chat_selector/chat_select";
import { mentionNode } from "~/widgets/rich_input/msg_text";
import type { RichInput } from "~/widgets/rich_input/RichInput";

/** Asks whom to mention, and puts them in place of the "@" before the caret. */
export async function mentionMembers(chatId: string, input: RichInput): Promise<void> {
  const t = translator("pages.chat.widgets.chat_footer");
  const mentionAllAllowed = canMentionAll(getChat(currentState(), chatId));
  const chosen = await chatSelect({
    from: { mentionIn: chatId, mentionAllAllowed },
    types: ["USER"],
    title: t("select_user", "选择成员"),
    emptyText: t("select_user_empty", "未找到满足条件的成员"),
    selectedEmptyText: t("selected_user_empty", "请选择成员"),
  });
  if (chosen) {
    // Read anew, since the store may have changed while the picker was open.
    const state = currentState();
    input.mention(chosen.map((choice) => mentionNode(state, chatId, choice.id, choice)));
  }
  input.focus();
}
