/*
 * Reads and resets the request about a microphone or camera that the open meeting holds. Both
 * functions treat any device but "microphone" as the camera.
 */
import type { VamuxContext } from "~/store/records";
import { updateUiMeetingPage } from "./open_room";
import type { RoomDevice } from "./room_roles";

/** What a host wants of a device of mine. */
export function deviceInvitationOf(
  { uiMeetingPage: { meeting } }: VamuxContext,
  device: RoomDevice,
): { userId: string; isMute: boolean } | undefined {
  const [userId, isMute = false] =
    device === "microphone"
      ? [meeting?.microphoneInviteUserId, meeting?.microphoneInviteMute]
      : [meeting?.cameraInviteUserId, meeting?.cameraInviteMute];
  // An empty user id counts as no invitation, like a missing one.
  return userId ? { userId, isMute } : undefined;
}

/** The next one is news again. */
export function deviceInvitationClear(device: RoomDevice): void {
  const none =
    device === "microphone"
      ? { microphoneInviteUserId: undefined, microphoneInviteMute: false }
      : { cameraInviteUserId: undefined, cameraInviteMute: false };
  // Without a meeting this stays undefined; clearing doesn't create one.
  updateUiMeetingPage((page) => page.with({ meeting: page.meeting?.with(none) }));
}
