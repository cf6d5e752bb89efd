/** What the server says about the media, in the words of the media client. */
import { AudioTrackFeature, SignalResponse } from "@livekit/protocol";
import type * as dto from "~/dto";
import { isSet } from "~/dto";
import {
  clientSettings,
  connectionQualities,
  disconnectActions,
  disconnectReasons,
  encryptions,
  peerKinds,
  peerStatuses,
  signalTargets,
  sources,
  streamStates,
  subscriptionErrors,
  trackKinds,
  versions,
  videoQualities,
} from "./signal_tables";

/**
 * Turns what the server says into the message that the media client understands, the way back from
 * the request side. The exported function passes the signal to a switch on its case, which calls
 * builders for rooms, participants, tracks and codecs, and these call one another for nested
 * parts. Numbered choices go through the tables, with their first lines as the fallback. Parts
 * that may be missing are checked with isSet, so that the client sees undefined and not an object
 * full of defaults. No state is kept from one message to the next.
 */
type Message = NonNullable<NonNullable<ConstructorParameters<typeof SignalResponse>[0]>["message"]>;

/** Nothing for an empty one. */
export function rtcSignalRespToClient({ signal }: dto.RtcSignalResp): SignalResponse | undefined {
  const message = messageOf(signal);
  // When there is no message, undefined is returned as it is, and the caller has nothing to hand
  // to the client.
  return message && new SignalResponse({ message });
}

function messageOf({ case: kind, value }: dto.RtcSignalResp["signal"]): Message | undefined {
  switch (kind) {
    case "sessionDescription": {
      // The server has one case for descriptions where the client has two, so the type decides. A
      // provisional "pranswer" counts as an answer, and whatever is neither goes as an offer. The
      // type itself is still passed on unchanged.
      const isAnswer = value.sdpType === "answer" || value.sdpType === "pranswer";
      const description = { type: value.sdpType, sdp: value.sdp };
      return { case: isAnswer ? "answer" : "offer", value: description };
    }
    case "trickle": {
      const target = signalTargets.toClient(value.signalTarget);
      const { iceCandidate: candidateInit, iceCandidateFinal: final } = value;
      return { case: "trickle", value: { target, candidateInit, final } };
    }
    // Joining carries all that reconnecting does and more: joinOf spreads the result of
    // connectionOf, which the next case uses alone.
    case "connect":
      return { case: "join", value: joinOf(value) };
    case "reconnect":
      return { case: "reconnect", value: connectionOf(value) };
    case "disconnect":
      return {
        case: "leave",
        value: {
          canReconnect: value.shouldReconnect,
          reason: disconnectReasons.toClient(value.reason),
          action: disconnectActions.toClient(value.action),
        },
      };
    case "trackPublish": {
      // Without this check an unset track would reach the client as a track with empty fields.
      const track = isSet(value, "track") ? trackOf(value.track) : undefined;
      return { case: "trackPublished", value: { cid: value.trackIdClient, track } };
    }
    case "trackUnpublish":
      return { case: "trackUnpublished", value: { trackSid: value.trackId } };
    case "trackMute":
      return { case: "mute", value: { sid: value.trackId, muted: value.mute } };
    case "trackSubscriptionOk":
      return { case: "trackSubscribed", value: { trackSid: value.trackId } };
    case "trackSubscriptionError": {
      const err = subscriptionErrors.toClient(value.subscriptionError);
      return { case: "subscriptionResponse", value: { trackSid: value.trackId, err } };
    }
    case "trackStreamStateUpdate": {
      // Named apart from the imported streamStates table, which the mapping itself needs.
      const streamStateList = value.itemList.map(({ rtcPeerId, trackId, state }) => ({
        participantSid: rtcPeerId,
        trackSid: trackId,
        state: streamStates.toClient(state),
      }));
      return { case: "streamStateUpdate", value: { streamStates: streamStateList } };
    }
    case "trackSubscriptionQualityUpdate":
      return {
        case: "subscribedQualityUpdate",
        value: { trackSid: value.trackId, subscribedCodecs: value.itemList.map(wantedOf) },
      };
    case "sessionUpdate": {
      // An update without a session still goes to the client, with its room undefined.
      const room = isSet(value, "rtcSession") ? roomOf(value.rtcSession) : undefined;
      return { case: "roomUpdate", value: { room } };
    }
    case "peerUpdate":
      return { case: "update", value: { participants: value.rtcPeerList.map(participantOf) } };
    case "speakerUpdate": {
      const speakers = value.speakerList.map(({ rtcPeerId, audioLevel, active }) => ({
        sid: rtcPeerId,
        level: audioLevel,
        active,
      }));
      return { case: "speakersChanged", value: { speakers } };
    }
    case "connectionQualityUpdate": {
      const updates = value.connectionQualityList.map((entry) => ({
        participantSid: entry.rtcPeerId,
        quality: connectionQualities.toClient(entry.qualityLevel),
        score: entry.qualityScore,
      }));
      return { case: "connectionQuality", value: { updates } };
    }
    case "pong": {
      const { timestamp, lastPingTimestamp } = value;
      return { case: "pongResp", value: { timestamp, lastPingTimestamp } };
    }
    // An empty signal and a case not listed above both end here, and the client is told nothing.
    default:
      return undefined;
  }
}

function joinOf(answer: dto.RtcSignalConnect) {
  // Taken apart before isSet is asked, so this relies on the field giving an object of defaults
  // even when it was not sent.
  const { rtcVersion, rtcRegion, rtcProtocolVersion, rtcAgentProtocolVersion } =
    answer.rtcServerInfo;
  // The version and region are given twice. The single fields are filled in any case, if need be
  // with defaults, while serverInfo is undefined unless the server sent it.
  return {
    ...connectionOf(answer),
    room: isSet(answer, "rtcSession") ? roomOf(answer.rtcSession) : undefined,
    participant: isSet(answer, "rtcPeer") ? participantOf(answer.rtcPeer) : undefined,
    otherParticipants: answer.rtcPeerList.map(participantOf),
    serverVersion: rtcVersion,
    serverRegion: rtcRegion,
    subscriberPrimary: answer.rtcSubscriberPrimary,
    pingTimeout: answer.pingTimeout,
    pingInterval: answer.pingInterval,
    serverInfo: isSet(answer, "rtcServerInfo")
      ? {
          version: rtcVersion,
          region: rtcRegion,
          protocol: rtcProtocolVersion,
          agentProtocol: rtcAgentProtocolVersion,
        }
      : undefined,
    sifTrailer: answer.rtcSifTrailer,
    enabledPublishCodecs: answer.enabledPublishCodecList.map(codecOf),
    fastPublish: answer.rtcFastPublish,
  };
}

/**
 * Builds what joining and reconnecting share: the ICE servers and the client's configuration. A
 * field added here reaches both messages.
 */
function connectionOf(answer: dto.RtcSignalConnect | dto.RtcSignalReconnect) {
  // The addresses are copied into a new array, so a change to the client's list leaves the
  // server's answer as it was.
  const iceServers = answer.iceServerList.map(({ urlList, username, credential }) => ({
    urls: [...urlList],
    username,
    credential,
  }));
  const clientConfiguration = isSet(answer, "rtcClientConfig")
    ? configurationOf(answer.rtcClientConfig)
    : undefined;
  return { iceServers, clientConfiguration };
}

function configurationOf(config: dto.RtcSignalClientConfig) {
  // One converter serves both the camera and the screen configuration, which have the same type.
  const videoOf = ({ videoHardwareEncoder }: dto.RtcSignalClientConfig_VideoConfig) => ({
    hardwareEncoder: clientSettings.toClient(videoHardwareEncoder),
  });
  // Read ahead of its isSet check, as with the server info when joining. The lists are used only
  // if the check succeeds.
  const { disabledPublishAndSubscribeList, disabledPublishList } = config.disabledCodecs;
  // The encoder, resume and relay settings all go through the same table, so an unlisted value of
  // any of them becomes UNSET.
  return {
    video: isSet(config, "videoConfig") ? videoOf(config.videoConfig) : undefined,
    screen: isSet(config, "screenCaptureConfig") ? videoOf(config.screenCaptureConfig) : undefined,
    resumeConnection: clientSettings.toClient(config.resumeConnectionSetting),
    forceRelay: clientSettings.toClient(config.forceRelaySetting),
    disabledCodecs: isSet(config, "disabledCodecs")
      ? {
          codecs: disabledPublishAndSubscribeList.map(codecOf),
          publish: disabledPublishList.map(codecOf),
        }
      : undefined,
  };
}

/**
 * Used wherever the server lists codecs by mime type and fmtp line: for the room, for publishing
 * and for those disabled. Video codecs with layers go through mediaOf instead.
 */
function codecOf({ codecMimeType: mime, sdpFmtp: fmtpLine }: dto.RtcCodec) {
  return { mime, fmtpLine };
}

function roomOf(session: dto.RtcSignalSession) {
  // The counts and timeouts arrive as bigint and are narrowed by uint32. The creation time stays a
  // bigint and is only divided by 1000, dropping the rest: 1700000000999n becomes 1700000000n.
  return {
    sid: session.rtcSessionId,
    emptyTimeout: uint32(session.emptyTimeout),
    departureTimeout: uint32(session.departureTimeout),
    maxParticipants: uint32(session.maxPeerNum),
    creationTime: session.rtcSessionCreatedAt / 1000n,
    enabledCodecs: session.enabledCodecs.map(codecOf),
    numParticipants: uint32(session.numPeers),
    numPublishers: uint32(session.numPublishers),
    activeRecording: session.isRecording,
    version: versions.toClient(session.rtcSessionVersion),
  };
}

/**
 * Describes a peer alike for the joining client itself, for the others in the room and for later
 * updates.
 */
function participantOf(peer: dto.RtcSignalPeer) {
  const { canSubscribe, canPublish, canPublishDataChannel, canPublishMedia, canRecord } =
    peer.rtcPeerPermission;
  // The joining time is divided by 1000 like the room's creation time. The table's toClient can be
  // handed to map directly: it uses no "this", and it ignores the index that map adds.
  return {
    sid: peer.rtcPeerId,
    identity: peer.rtcPeerName,
    state: peerStatuses.toClient(peer.rtcPeerStatus),
    tracks: peer.rtcTrackList.map(trackOf),
    joinedAt: peer.rtcPeerJoinedAt / 1000n,
    version: uint32(peer.rtcPeerVersion),
    permission: isSet(peer, "rtcPeerPermission")
      ? {
          canSubscribe,
          canPublish,
          canPublishData: canPublishDataChannel,
          canPublishSources: canPublishMedia.map(sources.toClient),
          recorder: canRecord,
        }
      : undefined,
    region: peer.rtcRegion,
    isPublisher: peer.isRtcPublisher,
    kind: peerKinds.toClient(peer.rtcPeerKind),
    disconnectReason: disconnectReasons.toClient(peer.disconnectReason),
  };
}

function trackOf(track: dto.RtcSignalTrack) {
  const { trackAudio: audio, trackVideo: video } = track;
  // The main codec is spread into the track itself, giving it mimeType, mid and layers, while each
  // entry of codecs has these three and its own cid. Stereo and disableDtx are told twice, as
  // plain flags and again within audioFeatures, both from the same audio part. The video part is
  // read for audio tracks too, so it must be an object there as well.
  return {
    ...mediaOf(video.codec),
    sid: track.trackId,
    type: trackKinds.toClient(track.trackKind),
    source: sources.toClient(track.trackMediaType),
    muted: track.isMuted,
    width: video.originWidth,
    height: video.originHeight,
    simulcast: video.isSimulcast,
    codecs: video.codecList.map((codec) => ({ ...mediaOf(codec), cid: codec.streamId })),
    disableDtx: audio.disableDtx,
    disableRed: audio.disableRed,
    stereo: audio.isStereo,
    audioFeatures: featuresOf(audio),
    encryption: encryptions.toClient(track.trackEncryption.encryptionType),
    stream: track.streamId,
    version: versions.toClient(track.tractVersion),
  };
}

/**
 * Gives the three fields that a track and each of its codecs have in common. Both callers spread
 * the result, so a field added here appears in both places.
 */
function mediaOf({
  videoCodecMimeType: mimeType,
  mediaId: mid,
  videoLayerList,
}: dto.RtcVideoCodec) {
  const layers = videoLayerList.map((layer) => ({
    quality: videoQualities.toClient(layer.videoQuality),
    width: layer.videoWidth,
    height: layer.videoHeight,
    bitrate: layer.bitrate,
    ssrc: layer.ssrc,
  }));
  return { mimeType, mid, layers };
}

function featuresOf(audio: dto.RtcSignalTrack_Audio): AudioTrackFeature[] {
  // Pairs each flag with its feature. The order of these lines is the order of the features in the
  // result.
  const features = [
    [audio.isStereo, AudioTrackFeature.TF_STEREO],
    [audio.disableDtx, AudioTrackFeature.TF_NO_DTX],
    [audio.autoGainControl, AudioTrackFeature.TF_AUTO_GAIN_CONTROL],
    [audio.echoCancellation, AudioTrackFeature.TF_ECHO_CANCELLATION],
    [audio.noiseSuppression, AudioTrackFeature.TF_NOISE_SUPPRESSION],
    [audio.enhancedNoiseCancellation, AudioTrackFeature.TF_ENHANCED_NOISE_CANCELLATION],
  ] as const;
  // An empty array vanishes when flattened, so a flag that is off leaves no gap. With only stereo
  // and noise suppression on, the result is TF_STEREO, TF_NOISE_SUPPRESSION.
  return features.flatMap(([isOn, feature]) => (isOn ? feature : []));
}

/**
 * Joins the server's two lists, of qualities to send and of qualities to stop, into the client's
 * single list with a flag on each entry.
 */
function wantedOf(item: dto.RtcSignalTrackSubscriptionQualityUpdate_Item) {
  const qualities = (list: readonly dto.RtcVideoQuality[], enabled: boolean) =>
    list.map((quality) => ({ quality: videoQualities.toClient(quality), enabled }));
  // With LOW and MEDIUM enabled and HIGH disabled, the client gets three entries: LOW true, MEDIUM
  // true, HIGH false. Nothing is merged, so a quality named in both lists would appear twice.
  return {
    codec: item.videoCodecType,
    qualities: [
      ...qualities(item.enableVideoQualityList, true),
      ...qualities(item.disableVideoQualityList, false),
    ],
  };
}

/** The client has less room for some numbers than the protocol. */
function uint32(value: bigint): number {
  // Caps at 4294967295, the largest value of 32 bits, so 5000000000n becomes 4294967295 and 20n
  // becomes 20. Number is exact up to 2^53, far above the cap, so rounding can't alter a result
  // below it.
  return Math.min(Number(value), 0xffffffff);
}
