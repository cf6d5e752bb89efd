import { getMsg } from "~/store/entries/lookup";
import { isMsgDeleted, isMsgRecalled } from "~/store/entries/msg_predicates";
import type { UiChat, UiMsg, VamuxContext } from "~/store/records";

/** What a group was told last. Until the server names the one before, a recalled one leaves none. */
export function latestAnnouncement(
  state: VamuxContext,
  chat: UiChat | undefined,
): UiMsg | undefined {
  const msg = getMsg(state, chat?.group?.groupLatestAnnouncementId);
  return isMsgRecalled(msg) || isMsgDeleted(msg) ? undefined : msg;
}
