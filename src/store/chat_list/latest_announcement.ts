import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgDeleted, isMsgRecalled } from "~/store/entries/msg_predicates";
import type { UiChat, UiMsg, VamuxContext } from "~/store/records";

const isGone = (msg: UiMsg | undefined) => isMsgRecalled(msg) || isMsgDeleted(msg);

/** What a group was told last, unless that was taken back. */
export function latestAnnouncement(
  state: VamuxContext,
  chat: UiChat | undefined,
): UiMsg | undefined {
  const msg = getMsg(state, chat?.group?.groupLatestAnnouncementId);
  return isGone(msg) ? undefined : msg;
}

/** Servers may go on naming one that was taken back. Then others may stand before it. */
export function isLatestAnnouncementGone(state: VamuxContext, chat: UiChat | undefined): boolean {
  return isGone(getMsg(state, chat?.group?.groupLatestAnnouncementId));
}

/** Takes the announcements of a group, newest first: in place of one that is gone the next one counts. */
export function announcementsTake(
  state: VamuxContext,
  chatId: string,
  msgIds: readonly string[],
): VamuxContext {
  if (!isLatestAnnouncementGone(state, getChat(state, chatId))) return state;
  const groupLatestAnnouncementId = msgIds.find((msgId) => !isGone(getMsg(state, msgId)));
  return chatUpsert(state, chatId, { group: { groupLatestAnnouncementId } });
}
