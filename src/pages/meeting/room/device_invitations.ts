/** A host may ask me to switch a device on. */
import { RoomDeviceSwitchAction } from "~/actions/calls/room_devices";
import { translator } from "~/base/text";
import { deviceInvitationClear, deviceInvitationOf } from "~/store/calls/device_invitation";
import { openRoomWatch } from "~/store/calls/open_room";
import type { RoomDevice } from "~/store/calls/room_roles";
import { userDisplayName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { currentState, emit } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("pages.meeting.widgets.button");

/** Asks for as long as the room is open, until the returned function is called. */
export function deviceInvitationsAsk(): () => void {
  // Each device has its own watch, so invitations for both are handled apart from each other.
  const ends = (["microphone", "camera"] as const).map((device) =>
    storeEffect(
      (state) => deviceInvitationOf(state, device),
      (invitation) => {
        // Clearing the invitation in `ask` makes it `undefined` in the store, which this check
        // lets pass without a second question. An invitation marked `isMute` isn't asked about
        // either.
        if (invitation && !invitation.isMute) void ask(device, invitation.userId);
      },
    ),
  );
  return () => {
    for (const end of ends) end();
  };
}

async function ask(device: RoomDevice, hostId: string): Promise<void> {
  // Taken before the dialog waits, so that it watches the room in which the question was put.
  const hasClosed = openRoomWatch();
  // Cleared before the answer is known, so the store doesn't hold an invitation that is already
  // being asked about.
  deviceInvitationClear(device);
  const variables = { userName: userDisplayName(getUser(currentState(), hostId)) };
  const isWanted = await showConfirmDialog(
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
        },
  );
  // The room may have closed while the dialog stood open, and a late yes must not switch on a
  // device then. A no sends nothing.
  if (!isWanted || hasClosed()) return;
  emit(new RoomDeviceSwitchAction({ device, on: true }));
}
