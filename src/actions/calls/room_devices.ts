/** The microphone and the camera of this device in the open room. */
import type { Room } from "livekit-client";
import { MediaConnectionState } from "~/api/rtc/media_room_state";
import { trackSource } from "~/api/rtc/participant_media";
import { logError } from "~/base/log";
import { oneByOne } from "~/base/ordered";
import { Refusal } from "~/base/refusal";
import { translator } from "~/base/text";
import { deviceInvitationClear } from "~/store/calls/device_invitation";
import { openRoomWatch, updateUiMeetingPage } from "~/store/calls/open_room";
import { isDeviceAllowed, type RoomDevice } from "~/store/calls/room_roles";
import { action } from "~/store/event_bus";
import type { VamuxContext } from "~/store/records";
import type { MeetingSpeakerButtonStatus } from "~/store/records/enums";
import { currentState, registerReducer } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { lostText } from "./room_end";

/**
 * Switches one on or off, which also answers a host who asked for it. A room may leave the first to its hosts;
 * whoever is live can always fall silent.
 */
export class RoomDeviceSwitchAction extends action<{ device: RoomDevice; on: boolean }>() {}

/** How the others are heard from now on, if at all. */
export class RoomSpeakerSwitchAction extends action<{
  speakerStatus: MeetingSpeakerButtonStatus;
}>() {}

/** From the camera at the front to the one at the back, or the other way. */
export class RoomCameraTurnAction extends action() {}

const t = translator("pages.meeting.widgets.button");
const kinds = { microphone: "audio", camera: "video" } as const;

/** What is asked of a device in one room. A question of the last room that nobody answers holds up none. */
let turns = { hasClosed: () => true, microphone: oneByOne(), camera: oneByOne() };

export function roomDevicesReducersRegister() {
  registerReducer(RoomDeviceSwitchAction, async ({ device, on }) => {
    deviceInvitationClear(device);
    if (!on) choiceForget(device);
    await whenItsTurn(device, async (room, hasClosed) => {
      if (!on) {
        await room.localParticipant.getTrackPublication(trackSource(device))?.mute();
        return;
      }
      try {
        await switchOn(room, device, hasClosed);
      } finally {
        if (!hasClosed()) choiceForget(device); // not before, or its button would show "off" for a moment
      }
    });
  });

  registerReducer(RoomSpeakerSwitchAction, ({ speakerStatus }) =>
    updateUiMeetingPage((page) => page.with({ speakerStatus, defaultSpeakerStatus: undefined })),
  );

  registerReducer(RoomCameraTurnAction, () =>
    whenItsTurn("camera", async ({ localParticipant, options }) => {
      const track = localParticipant.getTrackPublication(trackSource("camera"))?.videoTrack;
      if (!track || track.isMuted) return;
      const isAtBack = track.mediaStreamTrack.getSettings().facingMode === "environment";
      const facingMode = isAtBack ? "user" : "environment";
      try {
        await track.restartTrack({ ...options.videoCaptureDefaults, facingMode });
      } catch (error) {
        logError("the camera didn't turn", error);
        throw new Refusal(failedText("camera"));
      }
    }),
  );
}

/** What comes for a device while it is still changing waits. When its room closes first, nothing happens. */
function whenItsTurn(
  device: RoomDevice,
  change: (room: Room, hasClosed: () => boolean) => Promise<void>,
): Promise<void> {
  if (turns.hasClosed()) {
    turns = { hasClosed: openRoomWatch(), microphone: oneByOne(), camera: oneByOne() };
  }
  const { hasClosed } = turns;
  return turns[device](async () => {
    const { room } = currentState().uiMeetingPage.livekitRoomState ?? {};
    if (room && !hasClosed()) await change(room, hasClosed);
  });
}

/** How it was to begin counts no more. */
export function choiceForget(device: RoomDevice): void {
  const choice = device === "microphone" ? "defaultMicrophoneStatus" : "defaultCameraStatus";
  updateUiMeetingPage((page) => page.with({ [choice]: undefined }));
}

export function isRoomConnected({ uiMeetingPage }: VamuxContext): boolean {
  const { connectionState } = uiMeetingPage.livekitRoomState ?? {};
  return connectionState === MediaConnectionState.Connected;
}

/** The device may ask the member first. When the room closes meanwhile, nothing stays on. */
async function switchOn(
  { localParticipant }: Room,
  device: RoomDevice,
  hasClosed: () => boolean,
): Promise<void> {
  if (!isRoomConnected(currentState())) return;
  if (!isDeviceAllowed(currentState().uiMeetingPage, device)) {
    throw new Refusal(notAllowedText(device));
  }
  const known = localParticipant.getTrackPublication(trackSource(device));
  let track = known?.track;
  const free = () => void (hasClosed() && track?.stop());
  const stopWatching = storeEffect(hasClosed, () => void free());
  try {
    if (known) {
      await known.unmute();
      return;
    }
    [track] = await localParticipant.createTracks({ [kinds[device]]: true });
    if (track && !hasClosed()) await localParticipant.publishTrack(track);
  } catch (error) {
    if (!known) track?.stop();
    if (hasClosed()) return;
    logError(`the ${device} didn't begin`, error);
    const hasBegun = !known && track !== undefined; // but the server didn't take it
    throw new Refusal(hasBegun ? lostText() : failedText(device));
  } finally {
    stopWatching();
    free();
  }
}

function notAllowedText(device: RoomDevice): string {
  return device === "microphone"
    ? t("no_open_microphone", "仅主持人可以开启麦克风")
    : t("no_open_camera", "仅主持人可以开启摄像头");
}

function failedText(device: RoomDevice): string {
  return device === "microphone"
    ? t("check_microphone_permission", "请检查麦克风权限是否开启")
    : t("check_camera_permission", "请检查摄像头权限是否开启");
}
