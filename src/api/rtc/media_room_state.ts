import type { Participant, RemoteAudioTrack, Room } from "livekit-client";
import { optional, record } from "~/base/record";

export enum MediaConnectionState {
  Disconnected = "MediaConnectionState.Disconnected",
  Connecting = "MediaConnectionState.Connecting",
  /** Sound and pictures may go on meanwhile. */
  Reconnecting = "MediaConnectionState.Reconnecting",
  Connected = "MediaConnectionState.Connected",
}

/** By then the others believe a phone that they don't hear to be gone. */
export const GONE_AFTER_MS = 60_000;

/**
 * The media of the open room. What a participant does with its devices changes nothing here: listen to
 * the participant for that.
 */
export class MediaRoomState extends record("MediaRoomState", {
  room: optional<Room>(),
  /** This phone first. */
  participants: [] as readonly Participant[],
  /** What is heard of the others. */
  audioTracks: [] as readonly RemoteAudioTrack[],
  connectionState: MediaConnectionState.Connecting,
}) {}
