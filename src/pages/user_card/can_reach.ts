import { canWriteInPrivate } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";

/** Whether I may write to someone and call them from the card that a chat has led to. */
export function canReach(state: VamuxContext, userId: string, chatId: string | undefined): boolean {
  return userId === state.profile.userId || canWriteInPrivate(getChat(state, chatId));
}
