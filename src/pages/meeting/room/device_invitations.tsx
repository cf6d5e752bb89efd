/** A host may ask me to switch a device on. */
import { RoomDeviceSwitchAction } from "~/actions/calls/room_devices";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { deviceInvitationOf } from "~/store/calls/device_invitation";
import type { RoomDevice } from "~/store/calls/room_roles";
import { userDisplayName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { currentState, emit } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { CommonConfirmDialog } from "~/widgets/lm_dialog/CommonConfirmDialog";

const t = translator("pages.meeting.widgets.button");

/** Asks for as long as the room is open, until the returned function is called. */
export function deviceInvitationsAsk(): () => void {
  const ends = (["microphone", "camera"] as const).map((device) =>
    storeEffect(
      (state) => deviceInvitationOf(state, device)?.isMute === false,
      (isAsked) => (isAsked ? ask(device) : undefined),
    ),
  );
  return () => {
    for (const end of ends) end();
  };
}

/** The question is open until the device has been switched, or a host has taken it back. */
function ask(device: RoomDevice): () => void {
  const { userId } = deviceInvitationOf(currentState(), device) ?? {};
  const variables = { userName: userDisplayName(getUser(currentState(), userId)) };
  const question =
    device === "microphone"
      ? {
          title: t("open_microphone_invitation", "视频会议打开麦克风邀请"),
          content: t("open_microphone_invitation_by_user", "{{userName}}邀请你打开麦克风", {
            variables,
          }),
        }
      : {
          title: t("open_camera_invitation", "视频会议打开摄像头邀请"),
          content: t("open_camera_invitation_by_user", "{{userName}}邀请你打开摄像头", {
            variables,
          }),
        };
  const answer = (on: boolean) => emit(new RoomDeviceSwitchAction({ device, on }));
  const entry = nav.show<boolean>("dialog", {
    view: <CommonConfirmDialog {...question} onAnswer={answer} />,
  });
  void entry.result.then((isOver) => {
    if (!isOver) answer(false); // or whoever went elsewhere could never be asked again
  });
  return () => nav.close(entry.id, true);
}
