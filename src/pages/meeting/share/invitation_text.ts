/*
 * Builds the text of an invitation from the open meeting and the name of the one who invites, as
 * lines joined by line breaks. It reads no state of its own, so the caller passes everything in.
 */
import { absoluteBackendUrl } from "~/api";
import { meetingNumberText } from "~/base/meeting_number";
import { plainName } from "~/base/plain_name";
import { translator } from "~/base/text";
import type { VamuxContextUiMeetingPageMeeting } from "~/store/records";

const t = translator("pages.meeting.widgets.header.share_link");

/** All that someone needs to join, ready to be sent by any road. */
export function meetingInvitationText(
  userName: string,
  { rtcRoomBase, rtcRoomInfo, rtcRoomJoinUrl }: VamuxContextUiMeetingPageMeeting,
): string {
  const rtcRoomName = plainName(rtcRoomBase.rtcRoomName);
  const roomNumberId = meetingNumberText(rtcRoomBase.rtcRoomNumberId);
  // An empty or absent password adds no line at all, so a meeting without one gives seven lines
  // and one with a password eight.
  const password = rtcRoomInfo.rtcRoomPassword;
  // The empty strings are kept on purpose by the join: they become the blank lines around the
  // link.
  return [
    t("invite_user_name", "{{userName}} 邀请您参加{{appName}}会议", { variables: { userName } }),
    t("rtc_room_name", "会议主题: {{rtcRoomName}}", { variables: { rtcRoomName } }),
    "",
    t("link", "点击链接入会:"),
    absoluteBackendUrl(rtcRoomJoinUrl),
    "",
    t("room_number_id", "{{appName}}会议: {{roomNumberId}}", { variables: { roomNumberId } }),
    ...(password
      ? [t("meeting_password", "入会密码: {{password}}", { variables: { password } })]
      : []),
  ].join("\n");
}
