/*
 * Opens the menu of the plus button, from which one can scan a code, start a group chat, or start
 * or join a video meeting. Each entry hands over to another part of the app; scanning alone has a
 * step of its own here, as it needs the camera first.
 */
import { RtcRoomCreateModalOpenAction } from "~/actions/calls/room_sheet";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { iconPhoneCamera, iconScan, iconUserAdd, iconVideoCameraJoin } from "~/common/icons";
import { currentState, emit } from "~/store/store";
import { ownMeetingStart } from "~/widgets/call/meeting_sheet";
import { cameraAllow } from "~/widgets/camera/camera_capture";
import { groupCreate } from "~/widgets/group_create/group_create";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";

const t = translator("pages.home.message");

/** What one can begin from the home. */
export function plusMenuShow(button: HTMLElement): void {
  // Read once as the menu opens, so a later change shows the next time. It disables both meeting
  // entries and leaves the others alone.
  const { disallowRtc } = currentState().profile;
  void popupMenuShow(button, [
    { label: t("scan", "扫一扫"), icon: iconScan, onTap: scan },
    { label: t("new_chat", "发起群聊"), icon: iconUserAdd, onTap: () => groupCreate() },
    {
      label: t("new_video_meeting", "发起视频会议"),
      icon: iconPhoneCamera,
      disabled: disallowRtc,
      onTap: () => ownMeetingStart(),
    },
    {
      label: t("join_video_meeting", "加入视频会议"),
      icon: iconVideoCameraJoin,
      disabled: disallowRtc,
      onTap: () =>
        emit(new RtcRoomCreateModalOpenAction({ isJoin: true, isJoinByRoomNumber: true })),
    },
  ]);
}

/**
 * Permission comes before the page: without it the scanner isn't opened.
 */
async function scan(): Promise<void> {
  if (await cameraAllow()) nav.push("/home/message/qrCodeScanner");
}
