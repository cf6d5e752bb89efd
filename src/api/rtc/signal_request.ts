/** What the media client says to its server, in the words of the protocol. */
import type { MessageInitShape } from "@bufbuild/protobuf";
import {
  type AddTrackRequest,
  AudioTrackFeature,
  type SessionDescription,
  type SignalRequest,
  type SyncState,
  type TrackInfo,
  type UpdateSubscription,
  type VideoLayer,
} from "@livekit/protocol";
import * as dto from "~/dto";
import {
  disconnectActions,
  disconnectReasons,
  encryptions,
  signalTargets,
  sources,
  trackKinds,
  versions,
  videoQualities,
} from "./signal_tables";

/**
 * Turns what the media client says into the one signal message that the server reads. The exported
 * function hands the message to a switch on its case, and the switch leaves the larger values to
 * small builders shared between cases, so a track or a video layer has the same shape wherever it
 * occurs. Numbered choices go through the tables, while ids, sizes and texts are only renamed.
 * Nothing is kept between calls, so messages may be converted in any order.
 */
type Signal = MessageInitShape<typeof dto.RtcSignalReqSchema>["signal"];

/** Nothing for what the protocol doesn't carry: the client does without. */
export function rtcSignalReqFromClient({ message }: SignalRequest): dto.RtcSignalReq | undefined {
  // An undefined signal stops here, so no request is ever made around an empty one.
  const signal = signalOf(message);
  return signal && dto.make(dto.RtcSignalReqSchema, { signal });
}

function signalOf({ case: kind, value }: SignalRequest["message"]): Signal {
  switch (kind) {
    // Both directions share one case on the server's side. Which of them it was survives only in
    // the description's own type, sent as sdpType.
    case "offer":
    case "answer":
      return { case: "sessionDescription", value: descriptionOf(value) };
    case "trickle": {
      // A target that the table doesn't list goes out as the publisher, the table's first line.
      const signalTarget = signalTargets.toServer(value.target);
      const { candidateInit: iceCandidate, final: iceCandidateFinal } = value;
      return { case: "trickle", value: { signalTarget, iceCandidate, iceCandidateFinal } };
    }
    case "addTrack":
      // The client's own cid travels beside the track and not inside it. The server's trackPublish
      // brings it back as trackIdClient, which becomes cid again.
      return {
        case: "trackPublish",
        value: { trackIdClient: value.cid, track: newTrackOf(value) },
      };
    case "mute":
      return { case: "trackMute", value: { trackId: value.sid, mute: value.muted } };
    case "subscription":
      return { case: "trackSubscribe", value: subscriptionOf(value) };
    case "trackSetting":
      return {
        case: "trackSettingUpdate",
        value: {
          trackIdList: value.trackSids,
          trackDisable: value.disabled,
          trackPriority: value.priority,
          videoWidth: value.width,
          videoHeight: value.height,
          videoFps: value.fps,
        },
      };
    // A reason not in the table is sent as UNKNOWN, and an action not in it as DISCONNECT.
    case "leave":
      return {
        case: "disconnect",
        value: {
          shouldReconnect: value.canReconnect,
          reason: disconnectReasons.toServer(value.reason),
          action: disconnectActions.toServer(value.action),
        },
      };
    case "updateLayers": {
      // The layers are wrapped in a codec of which nothing else is given, so this message names
      // neither a mime type nor a media id.
      const videoCodec = { videoLayerList: value.layers.map(layerOf) };
      return { case: "trackVideoCodecUpdate", value: { trackId: value.trackSid, videoCodec } };
    }
    case "syncState":
      return { case: "syncState", value: stateOf(value) };
    case "pingReq": {
      // The client measures it by the device's clock, which may have been set back meanwhile.
      const rtt = value.rtt > 0n ? value.rtt : 0n;
      // An rtt of -5n goes out as 0n and one of 40n unchanged. The timestamp is passed on as it
      // came.
      return { case: "ping", value: { timestamp: value.timestamp, rtt } };
    }
    // This case and the next both become trackLocalUpdate. Each fills only its own half, audio or
    // video, and leaves the other unset.
    case "updateAudioTrack": {
      const trackAudio = audioOf(value.features);
      return { case: "trackLocalUpdate", value: { trackId: value.trackSid, trackAudio } };
    }
    case "updateVideoTrack": {
      const trackVideo = { originWidth: value.width, originHeight: value.height };
      return { case: "trackLocalUpdate", value: { trackId: value.trackSid, trackVideo } };
    }
    // Reached by a message without a case as well as by kinds not listed above. A new kind needs
    // its own case, or it is dropped silently.
    default:
      return undefined;
  }
}

function descriptionOf({ type: sdpType, sdp }: SessionDescription) {
  return { sdpType, sdp };
}

/**
 * Describes a track that the client asks to publish. Stereo comes from a plain flag here, as the
 * request is not read for a list of audio features.
 */
function newTrackOf(track: AddTrackRequest) {
  return {
    ...anyTrackOf(track),
    trackAudio: {
      isStereo: track.stereo,
      disableDtx: track.disableDtx,
      disableRed: track.disableRed,
    },
    trackVideo: {
      codecList: track.simulcastCodecs.map(({ codec, cid }) => ({
        streamId: cid,
        videoCodecMimeType: codec,
      })),
      codec: { videoLayerList: track.layers.map(layerOf) },
      isSimulcast: true,
      originWidth: track.width,
      originHeight: track.height,
    },
  };
}

/**
 * Describes a track already published, as the client recalls it in its sync state.
 */
function publishedTrackOf(track: TrackInfo) {
  // The order inside trackAudio matters: the plain flags come after the spread and win over those
  // derived from the features. With TF_STEREO listed but stereo false, isStereo ends up false. The
  // version is converted only when there is one, because toServer takes its argument apart. The
  // track itself serves as its main codec, having the mid, mimeType and layers that codecOf needs.
  return {
    ...anyTrackOf(track),
    tractVersion: track.version && versions.toServer(track.version),
    trackAudio: {
      ...audioOf(track.audioFeatures),
      isStereo: track.stereo,
      disableDtx: track.disableDtx,
      disableRed: track.disableRed,
    },
    trackVideo: {
      codecList: track.codecs.map((codec) => ({ ...codecOf(codec), streamId: codec.cid })),
      codec: codecOf(track),
      isSimulcast: track.simulcast,
      originWidth: track.width,
      originHeight: track.height,
    },
  };
}

/**
 * Holds the fields that a publish request and a published track have in common, so both builders
 * start by spreading it. A track type that the table doesn't list becomes audio.
 */
function anyTrackOf(track: AddTrackRequest | TrackInfo) {
  return {
    trackId: track.sid,
    trackKind: trackKinds.toServer(track.type),
    trackMediaType: sources.toServer(track.source),
    isMuted: track.muted,
    streamId: track.stream,
    trackEncryption: { encryptionType: encryptions.toServer(track.encryption) },
  };
}

/**
 * Spreads a list of features into six flags, the reverse of featuresOf in the other direction. A
 * missing feature gives false, a repeated one changes nothing, and one outside these six is left
 * out.
 */
function audioOf(features: readonly AudioTrackFeature[]) {
  return {
    isStereo: features.includes(AudioTrackFeature.TF_STEREO),
    disableDtx: features.includes(AudioTrackFeature.TF_NO_DTX),
    autoGainControl: features.includes(AudioTrackFeature.TF_AUTO_GAIN_CONTROL),
    echoCancellation: features.includes(AudioTrackFeature.TF_ECHO_CANCELLATION),
    noiseSuppression: features.includes(AudioTrackFeature.TF_NOISE_SUPPRESSION),
    enhancedNoiseCancellation: features.includes(AudioTrackFeature.TF_ENHANCED_NOISE_CANCELLATION),
  };
}

/**
 * Asks only for three fields, so that a whole track fits as well as one entry of its codecs.
 */
function codecOf(codec: Pick<TrackInfo, "mid" | "mimeType" | "layers">) {
  const { mid: mediaId, mimeType: videoCodecMimeType, layers } = codec;
  return { mediaId, videoCodecMimeType, videoLayerList: layers.map(layerOf) };
}

function layerOf({ quality, width, height, bitrate, ssrc }: VideoLayer) {
  const videoQuality = videoQualities.toServer(quality);
  return { videoQuality, videoWidth: width, videoHeight: height, bitrate, ssrc };
}

/**
 * Tracks stay grouped by their participant, and the single subscribe flag holds for all the
 * groups.
 */
function subscriptionOf({ participantTracks, subscribe }: UpdateSubscription) {
  const itemList = participantTracks.map(({ participantSid, trackSids }) => ({
    rtcPeerId: participantSid,
    trackIdList: trackSids,
  }));
  return { itemList, subscribe };
}

function stateOf(state: SyncState) {
  // Answer, offer, subscription and track may each be absent. The check before each builder keeps
  // them undefined, as the builders would throw on taking undefined apart. Channel ids are widened
  // to bigint for the server's field.
  return {
    sdpAnswer: state.answer && descriptionOf(state.answer),
    sdpOffer: state.offer && descriptionOf(state.offer),
    trackSubscription: state.subscription && subscriptionOf(state.subscription),
    trackPublicationList: state.publishTracks.map(({ cid, track }) => ({
      trackIdClient: cid,
      track: track && publishedTrackOf(track),
    })),
    dataChannelList: state.dataChannels.map(({ id, label, target }) => ({
      dataChannelId: BigInt(id),
      dataChannelLabel: label,
      signalTarget: signalTargets.toServer(target),
    })),
    disabledTrackIdList: state.trackSidsDisabled,
  };
}
