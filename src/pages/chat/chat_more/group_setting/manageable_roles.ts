import * as dto from "~/dto";
import { isGroupOwner } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { currentState } from "~/store/store";

/** The roles of those whom I may ban and remove, as one who runs the group. */
export function manageableRoles(chatId: string): dto.GroupRole[] {
  const { ADMIN, MEMBER } = dto.GroupRole;
  return isGroupOwner(getChat(currentState(), chatId)) ? [ADMIN, MEMBER] : [MEMBER];
}
