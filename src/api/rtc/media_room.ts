/** The media client with its code is big: load this file when a call begins or rings. */
import {
  ConnectionState,
  ExternalE2EEKeyProvider,
  LogLevel,
  RemoteAudioTrack,
  Room,
  RoomEvent,
  type RoomOptions,
  setLogLevel,
} from "livekit-client";
import type { AppInfo } from "~/api/context";
import { throttled } from "~/base/debouncer";
import type * as dto from "~/dto";
import { GONE_AFTER_MS, MediaConnectionState, MediaRoomState } from "./media_room_state";
import { type LineEvents, SignalLine } from "./signal_line";

setLogLevel(LogLevel.silent); // it would log addresses and names

const FRAME_MS = 16;

const options: RoomOptions = {
  // It would also leave for a tap on an e-mail address. `leaveAtOnce` is for pages that really go.
  disconnectOnPageLeave: false,
  adaptiveStream: true,
  dynacast: true,
  // The protocol is that of two connections.
  singlePeerConnection: false,
  reconnectPolicy: {
    nextRetryDelayInMs: ({ elapsedMs, retryCount }) =>
      elapsedMs > GONE_AFTER_MS ? null : Math.min(300 * retryCount ** 2, 5_000),
  },
  videoCaptureDefaults: {
    resolution: { width: 1440, height: 1080, frameRate: 30 },
    facingMode: "user",
  },
  audioCaptureDefaults: { noiseSuppression: true, echoCancellation: true, autoGainControl: true },
  publishDefaults: {
    videoCodec: "vp8",
    simulcast: true,
    videoEncoding: { maxBitrate: 2_300_000, maxFramerate: 30 },
    screenShareEncoding: { maxBitrate: 4_000_000, maxFramerate: 30 },
    audioPreset: { maxBitrate: 48_000 },
    dtx: true,
    red: true,
  },
};

const changingEvents = [
  RoomEvent.ConnectionStateChanged,
  RoomEvent.ParticipantConnected,
  RoomEvent.ParticipantDisconnected,
  RoomEvent.TrackSubscribed,
  RoomEvent.TrackUnsubscribed,
] as const;

const connectionStates: Readonly<Record<ConnectionState, MediaConnectionState>> = {
  [ConnectionState.Disconnected]: MediaConnectionState.Disconnected,
  [ConnectionState.Connecting]: MediaConnectionState.Connecting,
  [ConnectionState.Reconnecting]: MediaConnectionState.Reconnecting,
  [ConnectionState.SignalReconnecting]: MediaConnectionState.Reconnecting,
  [ConnectionState.Connected]: MediaConnectionState.Connected,
};

interface MediaRoomEvents extends LineEvents {
  /** At most once a frame. */
  changed(state: MediaRoomState): void;
}

/** The connection to one call or meeting. It ends for good with `close`, or when it can't be had again. */
export class MediaRoom {
  private readonly line: SignalLine;
  private readonly e2eeKey: string;
  private readonly keys?: ExternalE2EEKeyProvider;
  private readonly room: Room;
  private isClosed = false;
  private readonly tell = throttled(() => {
    if (!this.isClosed) this.events.changed(this.state);
  }, FRAME_MS);

  /** Fails when this device can't encrypt what it sends, and would have to. */
  constructor(
    server: AppInfo,
    { rtcRoomId, rtcE2eeKey }: dto.RtcAuthInfo,
    private readonly events: MediaRoomEvents,
  ) {
    this.line = new SignalLine(server, rtcRoomId, events);
    this.e2eeKey = rtcE2eeKey;
    this.keys = rtcE2eeKey ? new ExternalE2EEKeyProvider() : undefined;
    const encryption = this.keys && { keyProvider: this.keys, worker: encryptionThread() };
    this.room = new Room({ ...options, encryption });
    for (const event of changingEvents) this.room.on(event, this.tell);
    this.room.on(RoomEvent.AudioPlaybackStatusChanged, this.soundAllow);
  }

  get calls() {
    return this.line.calls;
  }

  async connect(): Promise<void> {
    if (this.keys) {
      await this.keys.setKey(this.e2eeKey);
      await this.room.setE2EEEnabled(true);
    }
    // The real token goes into the address of the real socket, and nowhere else.
    await this.room.connect(this.line.address, "token");
  }

  /** For an app that ends now. */
  leaveAtOnce(): void {
    this.line.leaveAtOnce();
  }

  /** The own devices stop at once, and what is under way to the server still goes out. */
  close(): void {
    this.isClosed = true;
    for (const { track } of this.room.localParticipant.trackPublications.values()) track?.stop();
    void this.room.disconnect().finally(() => {
      this.line.close();
      return this.room.dispose();
    });
  }

  /** Browsers let nothing sound until the member has tapped somewhere. */
  private readonly soundAllow = () => {
    if (this.room.canPlaybackAudio || this.isClosed) return;
    addEventListener("click", () => this.room.startAudio().catch(this.soundAllow), { once: true });
  };

  private get state(): MediaRoomState {
    const { room } = this;
    const others = [...room.remoteParticipants.values()];
    return new MediaRoomState({
      room,
      participants: [room.localParticipant, ...others],
      audioTracks: others
        .flatMap(({ audioTrackPublications }) => [...audioTrackPublications.values()])
        .flatMap(({ track }) => (track instanceof RemoteAudioTrack ? track : [])),
      connectionState: connectionStates[room.state],
    });
  }
}

function encryptionThread(): Worker {
  return new Worker(new URL("../worker/frame_encryption.ts", import.meta.url), {
    type: "module",
    name: "frame encryption",
  });
}
