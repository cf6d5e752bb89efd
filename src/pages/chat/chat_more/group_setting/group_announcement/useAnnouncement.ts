/*
 * Joins a message, its sender and its chat from the store into what a view of an announcement
 * needs, and asks for the sender's record once the ids are known. The fetched record isn't
 * returned from here: it shows when the selector reads it from the store.
 */
import { useEffect } from "react";
import { UserFetchAction } from "~/actions/records";
import { formatTimestamp } from "~/base/time_format";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTwelveHour } from "~/common/useTwelveHour";
import { shownUserName } from "~/store/entries/display_name";
import { getChat, getMsg, getUser } from "~/store/entries/lookup";
import { isMsgRecalled } from "~/store/entries/msg_predicates";
import { UiMsg, type VamuxContext } from "~/store/records";
import { emit } from "~/store/store";

/** An announcement with who wrote it and when. Its writer may have left the group long ago, and is asked for. */
export function useAnnouncement(msgId: string) {
  const shown = useStoreSelector((state) => announcementVm(state, msgId), [msgId]);
  const twelveHour = useTwelveHour();
  const { chatId, senderId, msgCreatedAt } = shown?.msg.msgBase ?? {};
  // It depends on the two ids and not on the message, so a change of the message's other fields
  // doesn't ask for the sender again.
  useEffect(() => {
    if (!chatId || !senderId) return;
    const chatIdsByUser = new Map([[senderId, [chatId]]]);
    emit(new UserFetchAction({ userIds: [senderId], chatIdsByUser }));
  }, [chatId, senderId]);
  // A missing or zero creation time is passed on as it is instead of being formatted.
  const time = msgCreatedAt && formatTimestamp(msgCreatedAt, { twelveHour }).full;
  return shown && { ...shown, chatId, senderId, time };
}

function announcementVm(state: VamuxContext, msgId: string) {
  // An empty message stands in for one that the store doesn't hold, so the rest needs no case of
  // its own.
  const msg = getMsg(state, msgId) ?? new UiMsg();
  const { chatId, senderId } = msg.msgBase ?? {};
  const sender = getUser(state, senderId);
  return {
    msg,
    isRecalled: isMsgRecalled(msg),
    senderName: shownUserName(sender, getChat(state, chatId)),
    senderAvatar: sender?.userBase?.userAvatar,
    profileId: state.profile.userId,
  };
}
