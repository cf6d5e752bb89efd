/**
 * What the media client and the protocol number differently, by meaning. The first line of a table
 * stands for every value that the other side doesn't know.
 */
import {
  ClientConfigSetting,
  ConnectionQuality,
  DisconnectReason,
  Encryption_Type,
  LeaveRequest_Action,
  ParticipantInfo_Kind,
  ParticipantInfo_State,
  SignalTarget,
  StreamState,
  SubscriptionError,
  TrackSource,
  TrackType,
  VideoQuality,
} from "@livekit/protocol";
import * as dto from "~/dto";

/**
 * Pairs the media client's numbers with the protocol's and looks them up in either direction. Each
 * table is a list of lines, client value first, and yields two functions, toServer and toClient,
 * which search the lines from the top and fall back to the first. The order of lines therefore
 * matters at the top, and moving another line there changes what unlisted values become. Versions
 * are no table but arithmetic, under the same two names, so that callers use them alike. Nothing
 * here changes after loading.
 */
function table<Client, Server>(...lines: readonly (readonly [Client, Server])[]) {
  // The cast promises at least one line. An empty table would fail only later, at its first
  // lookup.
  const [first] = lines as [readonly [Client, Server]];
  return {
    // The fallback is silent: DisconnectReason values missing from their table, for one, go out as
    // UNKNOWN, and the caller can't tell.
    toServer: (value: Client) => (lines.find(([client]) => client === value) ?? first)[1],
    // If two lines had the same server value, the upper one would win here, so each value should
    // stand in one line only.
    toClient: (value: Server) => (lines.find(([, server]) => server === value) ?? first)[0],
  };
}

/**
 * Audio comes first, so a kind that is not listed is taken for audio in both directions.
 */
export const trackKinds = table(
  [TrackType.AUDIO, dto.RtcTrackKind.RTC_SIGNAL_TRACK_AUDIO],
  [TrackType.VIDEO, dto.RtcTrackKind.RTC_SIGNAL_TRACK_VIDEO],
  [TrackType.DATA, dto.RtcTrackKind.RTC_SIGNAL_TRACK_DATA],
);

export const sources = table(
  [TrackSource.UNKNOWN, dto.RtcMediaType.RTC_MEDIA_UNKNOWN],
  [TrackSource.CAMERA, dto.RtcMediaType.RTC_MEDIA_CAMERA],
  [TrackSource.MICROPHONE, dto.RtcMediaType.RTC_MEDIA_MICROPHONE],
  [TrackSource.SCREEN_SHARE, dto.RtcMediaType.RTC_MEDIA_SCREEN_CAPTURE],
  [TrackSource.SCREEN_SHARE_AUDIO, dto.RtcMediaType.RTC_MEDIA_SYSTEM_AUDIO],
);

export const encryptions = table(
  [Encryption_Type.NONE, dto.RtcTrackEncryptionType.NONE],
  [Encryption_Type.GCM, dto.RtcTrackEncryptionType.AES_GCM],
  [Encryption_Type.CUSTOM, dto.RtcTrackEncryptionType.CUSTOM],
);

/**
 * OFF and UNKNOWN stand for each other. A quality that the server adds later would therefore reach
 * the client as OFF.
 */
export const videoQualities = table(
  [VideoQuality.OFF, dto.RtcVideoQuality.RTC_VIDEO_QUALITY_UNKNOWN],
  [VideoQuality.LOW, dto.RtcVideoQuality.RTC_VIDEO_QUALITY_LOW],
  [VideoQuality.MEDIUM, dto.RtcVideoQuality.RTC_VIDEO_QUALITY_MEDIUM],
  [VideoQuality.HIGH, dto.RtcVideoQuality.RTC_VIDEO_QUALITY_HIGH],
);

/**
 * Reasons without a partner on the other side become UNKNOWN_REASON or UNKNOWN, so they can't
 * return as what they were.
 */
export const disconnectReasons = table(
  [DisconnectReason.UNKNOWN_REASON, dto.RtcDisconnectReason.UNKNOWN],
  [DisconnectReason.CLIENT_INITIATED, dto.RtcDisconnectReason.CLIENT],
  [DisconnectReason.DUPLICATE_IDENTITY, dto.RtcDisconnectReason.DUPLICATED],
  [DisconnectReason.SERVER_SHUTDOWN, dto.RtcDisconnectReason.SERVER_SHUTDOWN],
  [DisconnectReason.PARTICIPANT_REMOVED, dto.RtcDisconnectReason.PEER_REMOVED],
  [DisconnectReason.ROOM_DELETED, dto.RtcDisconnectReason.ROOM_REMOVED],
  [DisconnectReason.STATE_MISMATCH, dto.RtcDisconnectReason.STATE_MISMATCH],
  [DisconnectReason.JOIN_FAILURE, dto.RtcDisconnectReason.JOIN_FAILED],
  [DisconnectReason.MIGRATION, dto.RtcDisconnectReason.MIGRATION],
  [DisconnectReason.SIGNAL_CLOSE, dto.RtcDisconnectReason.SIGNAL_CLOSE],
  [DisconnectReason.ROOM_CLOSED, dto.RtcDisconnectReason.ROOM_CLOSE],
  [DisconnectReason.USER_UNAVAILABLE, dto.RtcDisconnectReason.PEER_UNAVAILABLE],
  [DisconnectReason.USER_REJECTED, dto.RtcDisconnectReason.PEER_REJECTED],
  [DisconnectReason.SIP_TRUNK_FAILURE, dto.RtcDisconnectReason.SIP_TRUNK_FAILED],
);

/**
 * An action that is not listed is read as DISCONNECT, and not as an invitation to resume or
 * reconnect.
 */
export const disconnectActions = table(
  [LeaveRequest_Action.DISCONNECT, dto.RtcDisconnectAction.DISCONNECT],
  [LeaveRequest_Action.RESUME, dto.RtcDisconnectAction.RESUME],
  [LeaveRequest_Action.RECONNECT, dto.RtcDisconnectAction.RECONNECT],
);

export const signalTargets = table(
  [SignalTarget.PUBLISHER, dto.RtcSignalTarget.RTC_PUBLISHER],
  [SignalTarget.SUBSCRIBER, dto.RtcSignalTarget.RTC_SUBSCRIBER],
);

/**
 * Not sorted by quality: POOR leads because it is the fallback. Sorting the lines would turn
 * unlisted values into LOST or EXCELLENT.
 */
export const connectionQualities = table(
  [ConnectionQuality.POOR, dto.RtcConnectionQuality.POOR],
  [ConnectionQuality.LOST, dto.RtcConnectionQuality.LOST],
  [ConnectionQuality.GOOD, dto.RtcConnectionQuality.GOOD],
  [ConnectionQuality.EXCELLENT, dto.RtcConnectionQuality.EXCELLENT],
);

export const subscriptionErrors = table(
  [SubscriptionError.SE_UNKNOWN, dto.RtcSubscriptionError.UNKNOWN],
  [SubscriptionError.SE_CODEC_UNSUPPORTED, dto.RtcSubscriptionError.CODEC_UNSUPPORTED],
  [SubscriptionError.SE_TRACK_NOTFOUND, dto.RtcSubscriptionError.TRACK_NOT_FOUND],
);

export const streamStates = table(
  [StreamState.ACTIVE, dto.RtcStreamState.ACTIVE],
  [StreamState.PAUSED, dto.RtcStreamState.PAUSE],
);

/**
 * A status that is not listed counts as JOINING, the earliest of the four.
 */
export const peerStatuses = table(
  [ParticipantInfo_State.JOINING, dto.RtcPeerStatus.JOINING],
  [ParticipantInfo_State.JOINED, dto.RtcPeerStatus.JOINED],
  [ParticipantInfo_State.ACTIVE, dto.RtcPeerStatus.ACTIVE],
  [ParticipantInfo_State.DISCONNECTED, dto.RtcPeerStatus.DISCONNECTED],
);

export const peerKinds = table(
  [ParticipantInfo_Kind.STANDARD, dto.RtcPeerKind.NORMAL],
  [ParticipantInfo_Kind.INGRESS, dto.RtcPeerKind.INGRESS],
  [ParticipantInfo_Kind.EGRESS, dto.RtcPeerKind.EGRESS],
  [ParticipantInfo_Kind.SIP, dto.RtcPeerKind.SIP],
  [ParticipantInfo_Kind.AGENT, dto.RtcPeerKind.AGENT],
);

/**
 * Serves more than the encoder its server type is named after: resuming a connection and forcing a
 * relay are read through it too.
 */
export const clientSettings = table(
  [ClientConfigSetting.UNSET, dto.RtcHardwareEncoderSetting.UNSET],
  [ClientConfigSetting.DISABLED, dto.RtcHardwareEncoderSetting.DISABLED],
  [ClientConfigSetting.ENABLED, dto.RtcHardwareEncoderSetting.ENABLED],
);

/** Where versions begin: 30 November 1999. Their last bits count what happened in the same microsecond. */
const versionEpochMicros = 943_920_000_000_000n;
/**
 * Thirteen bits leave room for ticks from 0 to 8191.
 */
const tickBits = 13n;

/**
 * Packs a time and its tick count into one bigint, time in the high bits. While the ticks fit
 * their bits, a later version is also the greater number, and ticks decide between equal times.
 */
export const versions = {
  toServer({ unixMicro, ticks }: { unixMicro: bigint; ticks: number }): bigint {
    // A time at or before the epoch counts as 0n, so an unset time of zero doesn't make the
    // version negative.
    const micros = unixMicro > versionEpochMicros ? unixMicro - versionEpochMicros : 0n;
    // Five microseconds after the epoch with 3 ticks gives 5 × 8192 + 3 = 40963n.
    return (micros << tickBits) | BigInt(ticks);
  },
  // Undoes the packing: 40963n shifted by 13 bits is 5n, to which the epoch is added, and its low
  // bits are 3. Version 0n comes out as the epoch itself and not as time zero. The ticks are at
  // most 8191, so Number holds them exactly, while the time stays a bigint.
  toClient: (version: bigint) => ({
    unixMicro: (version >> tickBits) + versionEpochMicros,
    ticks: Number(version & ((1n << tickBits) - 1n)),
  }),
};
