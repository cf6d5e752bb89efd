/** Calls where no page shows them. */
import type { RemoteParticipant, RemoteTrack } from "livekit-client";
import { RtcCallStartAction } from "~/actions/calls/call_start";
import { RtcRoomInvitationAnswerAction } from "~/actions/calls/invitation_answer";
import { RoomDeviceSwitchAction } from "~/actions/calls/room_devices";
import { RtcRoomLeaveAction } from "~/actions/calls/room_leave";
import { RtcRoomJoinAction, RtcRoomMeetingCreateAction } from "~/actions/calls/room_sheet";
import { trackSource } from "~/api/rtc/participant_media";
import { delayMs } from "~/base/delay";
import * as dto from "~/dto";
import { updateUiMeetingPage } from "~/store/calls/open_room";
import type { RoomDevice } from "~/store/calls/room_roles";
import { UiCurrentRtcRoom } from "~/store/records";
import { MeetingSpeakerButtonStatus } from "~/store/records/enums";
import { currentState, emit, perform } from "~/store/store";
import { until } from "./member";

/** Switches the camera and the microphone on. */
export async function speak(): Promise<void> {
  const switchOn = (device: RoomDevice) =>
    perform(new RoomDeviceSwitchAction({ device, on: true }));
  await Promise.all([switchOn("microphone"), switchOn("camera")]);
}

/** Shares a canvas as a screen, since phones share none of theirs. Gives the function that ends it. */
export async function share(): Promise<() => Promise<unknown>> {
  const { localParticipant } = currentState().uiMeetingPage.livekitRoomState?.room ?? {};
  if (!localParticipant) throw new Error("there is no room");
  const canvas = Object.assign(document.createElement("canvas"), { width: 1280, height: 720 });
  const context = canvas.getContext("2d");
  let step = 0;
  const draw = () => {
    if (!context) return;
    context.fillStyle = "white";
    context.fillRect(0, 0, 1280, 720);
    context.fillStyle = "steelblue";
    context.fillRect((step++ * 12) % 1180, 310, 100, 100);
  };
  const drawing = setInterval(draw, 33);
  const [track] = canvas.captureStream(30).getVideoTracks();
  if (!track) throw new Error("the canvas has no track");
  await localParticipant.publishTrack(track, { source: trackSource("screen_share") });
  return () => {
    clearInterval(drawing);
    return localParticipant.unpublishTrack(track);
  };
}

/** Of how many others a moving picture and sound come, within a second from now. */
export async function perceived() {
  const { room } = currentState().uiMeetingPage.livekitRoomState ?? {};
  const others = [...(room?.remoteParticipants.values() ?? [])];
  const senses = await Promise.all(others.map(senseOf));
  return {
    seen: senses.filter(({ isMoving }) => isMoving).length,
    heard: senses.filter(({ isLoud }) => isLoud).length,
  };
}

async function senseOf(participant: RemoteParticipant) {
  const tracks = [...participant.trackPublications.values()].flatMap(({ track }) => track ?? []);
  const [isMoving, isLoud] = await Promise.all([
    anyOf(tracks, "video", moves),
    anyOf(tracks, "audio", sounds),
  ]);
  return { isMoving, isLoud };
}

async function anyOf(
  tracks: readonly RemoteTrack[],
  kind: string,
  test: (track: RemoteTrack) => Promise<boolean>,
): Promise<boolean> {
  const results = await Promise.all(tracks.filter((track) => track.kind === kind).map(test));
  return results.includes(true);
}

async function moves(track: RemoteTrack): Promise<boolean> {
  const video = document.body.appendChild(track.attach()) as HTMLVideoElement;
  const canvas = new OffscreenCanvas(32, 24);
  const context = canvas.getContext("2d", { willReadFrequently: true });
  const pictures = new Set<string>();
  for (let look = 0; look < 10; look++) {
    await delayMs(100);
    if (video.videoWidth === 0) continue;
    context?.drawImage(video, 0, 0, 32, 24);
    pictures.add(String(context?.getImageData(0, 0, 32, 24).data));
  }
  track.detach(video);
  video.remove();
  return pictures.size > 2;
}

/** The microphone of a test's browser beeps once a second. */
async function sounds(track: RemoteTrack): Promise<boolean> {
  const audio = document.body.appendChild(track.attach());
  const energy = async () => {
    const stats = [...((await track.receiver?.getStats())?.values() ?? [])];
    return stats.find(({ type }) => type === "inbound-rtp")?.totalAudioEnergy ?? 0;
  };
  const before = await energy();
  await delayMs(1200);
  const after = await energy();
  track.detach(audio);
  audio.remove();
  return track.mediaStreamTrack.enabled && after - before > 1e-4; // it arrives also where it is muted
}

/** Begins to call someone. */
export async function begin(userId: string): Promise<void> {
  const rtcRoomType = dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA;
  const start = () => perform(new RtcCallStartAction({ userId, rtcRoomName: "早会", rtcRoomType }));
  await Promise.all([start(), start()]); // taps come in pairs
}

/** Calls someone, and resolves once it rings there. */
export async function call(userId: string): Promise<void> {
  await begin(userId);
  await until(({ uiMeetingPage: { meeting } }) => meeting?.rtcRoomMemberList?.length === 2);
}

/** Waits until it rings here, and accepts or refuses. Resolves once this phone is in the room. */
export async function answer({ isAccepted }: { isAccepted: boolean }): Promise<void> {
  await until(({ uiGlobal }) => !uiGlobal.rtcRoomInvitationList.isEmpty());
  const { invitationMsgId = "" } = currentState().uiGlobal.rtcRoomInvitationList.first() ?? {};
  const defaultSpeakerStatus = MeetingSpeakerButtonStatus.ENABLE_SPEAKER;
  const devices = isAccepted ? new UiCurrentRtcRoom({ defaultSpeakerStatus }) : undefined;
  await perform(new RtcRoomInvitationAnswerAction({ invitationMsgId, devices }));
  if (isAccepted) await connected();
}

/** Opens a meeting and gives its id. Everybody begins there unseen and unheard. */
export async function meetingStart(rtcRoomName = "周会"): Promise<string> {
  await perform(new RtcRoomMeetingCreateAction({ ...new UiCurrentRtcRoom(), rtcRoomName }));
  await connected();
  return currentState().uiMeetingPage.rtcRoomId ?? "";
}

export async function meetingJoin(rtcRoomId: string): Promise<void> {
  await perform(new RtcRoomJoinAction({ ...new UiCurrentRtcRoom(), rtcRoomId }));
  await connected();
}

/** Accepts the call that rings here, and gives the time until the caller's first picture shows. */
export async function acceptedToPictureMs(): Promise<number> {
  const begin = performance.now();
  void answer({ isAccepted: true }).then(speak);
  let picture = callersPicture();
  for (; !picture; picture = callersPicture()) await delayMs(5);
  const video = document.body.appendChild(picture.attach()) as HTMLVideoElement;
  await new Promise((resolve) => video.requestVideoFrameCallback(resolve));
  video.remove();
  return performance.now() - begin;
}

function callersPicture() {
  const [, caller] = currentState().uiMeetingPage.livekitRoomState?.participants ?? [];
  const [publication] = caller?.videoTrackPublications.values() ?? [];
  return publication?.track;
}

export async function hangUp(): Promise<void> {
  emit(new RtcRoomLeaveAction({ end: true, rtcRoomEndReason: dto.RtcRoomEndReason.CANCEL }));
  await idle();
}

export const connected = () =>
  until(({ uiMeetingPage, uiGlobal }) => Boolean(uiMeetingPage.ws && uiGlobal.currentRtcRoom));

/** In a room, but without its socket. */
export const reconnecting = () =>
  until(({ uiMeetingPage }) => Boolean(uiMeetingPage.rtcRoomId && !uiMeetingPage.ws));

/** Gives the room's socket up, as when the server has been silent for too long. */
export async function loseSocket(): Promise<void> {
  const isLost = reconnecting(); // it may be back at once
  await currentState().uiMeetingPage.livekitRoomState?.room?.simulateScenario("signal-reconnect");
  await isLost;
}

/** Loses the room and comes in anew, with everything of the others new as well. */
export async function comeAnew(): Promise<void> {
  const isLost = reconnecting();
  await currentState().uiMeetingPage.livekitRoomState?.room?.simulateScenario("full-reconnect");
  await isLost;
  await connected();
}

/** What lets this phone into its room is out of date. */
export function tokenLapse(): void {
  updateUiMeetingPage((page) => {
    const { rtcAuthInfo } = page;
    return (
      rtcAuthInfo &&
      page.with({ rtcAuthInfo: dto.change(rtcAuthInfo, { rtcAuthTokenExpiresAt: 1n }) })
    );
  });
}

/** Neither in a room, nor does it ring. */
export const idle = () =>
  until(({ uiMeetingPage, uiGlobal }) =>
    Boolean(!uiMeetingPage.rtcRoomId && uiGlobal.rtcRoomInvitationList.isEmpty()),
  );
