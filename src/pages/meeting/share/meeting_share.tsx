/*
 * Leads from the sheet with the meeting's facts to the choice of chats and the sending of a card.
 * The room and meeting are read from the store once, at the start, and used through all the
 * waiting that follows.
 */
import { rtcRoomCardMsg } from "~/actions/messages/card_msgs";
import { translate, translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { showSheet } from "~/common/sheet/BottomSheet";
import { openRoomWatch } from "~/store/calls/open_room";
import { currentState } from "~/store/store";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";
import { MeetingShareSheet } from "./MeetingShareSheet";

const t = translator("pages.meeting.widgets.header");

/** Shows how others find the open meeting, and sends its card to whom the member chooses. */
export async function meetingShare(): Promise<void> {
  const { rtcRoomId, meeting } = currentState().uiMeetingPage;
  if (!rtcRoomId || !meeting) return;
  // Taken before the first wait, so that it covers the time in which the sheet and the choice of
  // chats are open.
  const hasClosed = openRoomWatch();
  const isToBeSent = await showSheet<boolean>((close) => (
    <MeetingShareSheet meeting={meeting} onClose={close} />
  ));
  // Undefined as well as false ends it here, so the sheet's other ways of closing send nothing.
  if (!isToBeSent) return;
  const failedText = t("share.fail", "分享失败");
  const card = rtcRoomCardMsg(rtcRoomId, meeting.rtcRoomBase);
  await sendToChosen({
    title: t("share_rtc_room_card", "分享视频会议卡片"),
    confirmTitle: translate(
      "widgets.lm_dialog.rtc_room_share_confirm_dialog.share_meeting_to",
      "分享视频会议到:",
    ),
    // A function and not a ready list, so that the room is checked when the messages are asked
    // for. If it has closed by then, the toast tells of it and no card is handed over.
    msgs: () => {
      if (!hasClosed()) return [card];
      showErrorToast(failedText);
      return undefined;
    },
    sentText: t("share.success", "分享成功"),
    failedText,
  });
}
