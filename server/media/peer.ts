import { randomUUID } from "node:crypto";
import type { MessageInitShape } from "@bufbuild/protobuf";
import {
  MediaStream,
  MediaStreamTrack,
  type RTCIceCandidate,
  RTCPeerConnection,
  RTCRtpCodecParameters,
  RTCRtpHeaderExtensionParameters,
  type RTCRtpSender,
  type RTCRtpTransceiver,
  RTP_EXTENSION_URI,
  type RtpPacket,
} from "werift";
import { oneByOne } from "~/base/ordered";
import * as dto from "~/dto";

type Signal = NonNullable<MessageInitShape<typeof dto.RtcSignalRespSchema>["signal"]>;
export type Say = (signal: Signal) => void;

interface PeerEvents {
  /** What the others know of this peer isn't true any more. */
  changed(): void;
  published(track: PublishedTrack): void;
  unpublished(track: PublishedTrack): void;
  failed(error: Error): void;
}

/** Of a picture that comes in several sizes this one goes on to the others. */
const chosenSize = { rid: "h", quality: dto.RtcVideoQuality.RTC_VIDEO_QUALITY_MEDIUM };
const otherQualities = [
  dto.RtcVideoQuality.RTC_VIDEO_QUALITY_LOW,
  dto.RtcVideoQuality.RTC_VIDEO_QUALITY_HIGH,
];

/** A microphone, camera or screen of one peer, and the copies of it for the others. */
export class PublishedTrack {
  readonly copies = new Set<MediaStreamTrack>();
  /** Where it arrives, once it does. */
  transceiver?: RTCRtpTransceiver;
  private ssrc = 0;

  constructor(
    /** By which its owner's device knows it. */
    readonly clientId: string,
    public record: dto.RtcSignalTrack,
  ) {}

  get kind() {
    const isVideo = this.record.trackKind === dto.RtcTrackKind.RTC_SIGNAL_TRACK_VIDEO;
    return isVideo ? "video" : "audio";
  }

  /** A picture can only be joined at a whole one. */
  requestKeyFrame(): void {
    if (this.kind === "video" && this.ssrc) void this.transceiver?.receiver.sendRtcpPLI(this.ssrc);
  }

  forward(packet: RtpPacket): void {
    this.ssrc = packet.header.ssrc;
    for (const copy of this.copies) {
      const own = packet.clone();
      own.header.extensions = []; // their numbers are those of the other connection
      copy.writeRtp(own);
    }
  }
}

/** A device in the room: one connection brings what it sends, the other takes the others' to it. */
export class Peer {
  readonly id = `PA_${randomUUID()}`;
  private readonly joinedAt = BigInt(Date.now());
  private readonly publisher = this.connection(dto.RtcSignalTarget.RTC_PUBLISHER);
  private readonly subscriber = this.connection(dto.RtcSignalTarget.RTC_SUBSCRIBER);
  private readonly tracks = new Map<string, PublishedTrack>();
  private readonly trackBySsrc = new Map<number, PublishedTrack>();
  private readonly subscriptions = new Map<
    PublishedTrack,
    { sender: RTCRtpSender; copy: MediaStreamTrack }
  >();
  private readonly inTurn = oneByOne();
  /** The last offer to the device, until it has answered. */
  private openOffer?: Signal;
  /** Where the device finds this peer's connections. */
  private readonly candidates: Signal[] = [];
  private needsOffer = false;
  private loudness = 127;
  private isClosed = false;

  constructor(
    readonly name: string,
    public say: Say,
    private readonly events: PeerEvents,
  ) {}

  get record() {
    const { JOINED, ACTIVE, DISCONNECTED } = dto.RtcPeerStatus;
    const isActive = this.publishedTracks.length > 0;
    return dto.make(dto.RtcSignalPeerSchema, {
      rtcPeerId: this.id,
      rtcPeerName: this.name,
      rtcPeerStatus: this.isClosed ? DISCONNECTED : isActive ? ACTIVE : JOINED,
      rtcPeerJoinedAt: this.joinedAt,
      rtcPeerPermission: { canSubscribe: true, canPublish: true, canPublishDataChannel: true },
      rtcTrackList: this.publishedTracks.map(({ record }) => record),
      isRtcPublisher: isActive,
    });
  }

  /** Those that have arrived here. */
  get publishedTracks(): PublishedTrack[] {
    return [...this.tracks.values()].filter(({ transceiver }) => transceiver);
  }

  receive(signal: dto.RtcSignalReq["signal"]): void {
    this.run(() => this.handle(signal));
  }

  /** The device is back on another socket. What was said on the old one may not have arrived. */
  resume(say: Say): void {
    this.say = say;
    if (this.openOffer) say(this.openOffer);
    for (const candidate of this.candidates) say(candidate);
  }

  /** The loudest since it was last asked: 0 is as loud as can be, 127 silence. */
  takeLoudness(): number {
    const { loudness } = this;
    this.loudness = 127;
    return loudness;
  }

  subscribe(owner: Peer, track: PublishedTrack): void {
    const copy = new MediaStreamTrack({ kind: track.kind });
    // From the name of the stream the device tells whose it is.
    const streams = [new MediaStream({ id: `${owner.id}|${track.record.trackId}` })];
    const { sender } = this.subscriber.addTransceiver(copy, { direction: "sendonly", streams });
    sender.onPictureLossIndication.subscribe(() => track.requestKeyFrame());
    sender.onReady.subscribe(() => track.requestKeyFrame());
    this.subscriptions.set(track, { sender, copy });
    track.copies.add(copy);
    this.offer();
  }

  unsubscribe(track: PublishedTrack): void {
    const subscription = this.subscriptions.get(track);
    if (!subscription) return;
    this.subscriptions.delete(track);
    track.copies.delete(subscription.copy);
    this.subscriber.removeTrack(subscription.sender);
    this.offer();
  }

  close(): void {
    this.isClosed = true;
    for (const track of this.tracks.values()) this.events.unpublished(track);
    for (const [track, { copy }] of this.subscriptions) track.copies.delete(copy);
    void this.publisher.close();
    void this.subscriber.close();
  }

  /** One after the other, until the peer is gone. */
  private run(task: () => Promise<void>): void {
    this.inTurn(async () => {
      if (!this.isClosed) await task();
    }).catch((error) => this.isClosed || this.events.failed(error));
  }

  private async handle(signal: dto.RtcSignalReq["signal"]): Promise<void> {
    switch (signal.case) {
      case "sessionDescription": {
        const { sdpType, sdp } = signal.value;
        return sdpType === "offer" ? this.answer(sdp) : this.takeAnswer(sdp);
      }
      case "trickle": {
        const { signalTarget, iceCandidate } = signal.value;
        // Browsers hide their address behind a name that takes long to look up. They reach us without it.
        if (iceCandidate.includes(".local")) return;
        const isPublisher = signalTarget === dto.RtcSignalTarget.RTC_PUBLISHER;
        const connection = isPublisher ? this.publisher : this.subscriber;
        return connection.addIceCandidate(JSON.parse(iceCandidate));
      }
      case "trackPublish":
        return this.publish(signal.value);
      case "trackMute": {
        const { trackId, mute } = signal.value;
        const track = this.tracks.get(trackId);
        if (!track) return;
        track.record = dto.change(track.record, { isMuted: mute });
        return this.events.changed();
      }
      case "ping": {
        const { timestamp: lastPingTimestamp } = signal.value;
        const timestamp = BigInt(Date.now());
        this.say({ case: "pong", value: { timestamp, lastPingTimestamp } });
        return this.tellChosenSize();
      }
    }
  }

  /** Takes note of a track that the device will send. */
  private publish({ trackIdClient, track }: dto.RtcSignalTrackPublish): void {
    const isVideo = track.trackKind === dto.RtcTrackKind.RTC_SIGNAL_TRACK_VIDEO;
    const codec = dto.change(track.trackVideo.codec, {
      videoCodecMimeType: isVideo ? "video/vp8" : "audio/opus", // the device wants to know it of sound too
    });
    const record = dto.change(track, {
      trackId: `TR_${randomUUID()}`,
      trackVideo: dto.change(track.trackVideo, { codec }),
    });
    this.tracks.set(record.trackId, new PublishedTrack(trackIdClient, record));
    this.say({ case: "trackPublish", value: { trackIdClient, track: record } });
  }

  private async answer(sdp: string): Promise<void> {
    await this.publisher.setRemoteDescription({ type: "offer", sdp });
    const answer = await this.publisher.createAnswer();
    await this.publisher.setLocalDescription(answer);
    this.say({ case: "sessionDescription", value: { sdpType: "answer", sdp: answer.sdp } });
    const arriving = this.publisher
      .getTransceivers()
      .filter(({ offerDirection }) => offerDirection === "recvonly");
    for (const track of this.tracks.values()) {
      const source = arriving.find(({ receiver }) => receiver.remoteTrackId === track.clientId);
      if (source && !track.transceiver) this.begin(track, source);
      else if (!source && track.transceiver) this.end(track);
    }
  }

  private begin(track: PublishedTrack, transceiver: RTCRtpTransceiver): void {
    track.transceiver = transceiver;
    for (const source of transceiver.receiver.tracks) {
      source.onReceiveRtp.subscribe((packet, extensions = {}) => {
        const { level = 127 } = Object(extensions[RTP_EXTENSION_URI.audioLevelIndication]);
        this.loudness = Math.min(this.loudness, level);
        const owner = this.ownerOf(packet, extensions[RTP_EXTENSION_URI.sdesMid]) ?? track;
        if (!source.rid || source.rid === chosenSize.rid) owner.forward(packet);
      });
    }
    this.events.changed();
    this.events.published(track);
  }

  /**
   * The sizes of a camera and of a screen have the same names, by which the library takes one for the other.
   * The first packets also say to which of them they belong.
   */
  private ownerOf({ header: { ssrc } }: RtpPacket, mid: unknown): PublishedTrack | undefined {
    const named = this.publishedTracks.find(({ transceiver }) => transceiver?.mid === mid);
    if (named) this.trackBySsrc.set(ssrc, named);
    return this.trackBySsrc.get(ssrc);
  }

  /**
   * The device needn't make the other sizes, and would give up this one first when the road is narrow. It
   * listens only once it has noted a new track for itself, so it is told again and again.
   */
  private tellChosenSize(): void {
    const item = {
      videoCodecType: "vp8",
      enableVideoQualityList: [chosenSize.quality],
      disableVideoQualityList: otherQualities,
    };
    for (const { trackId, trackVideo } of this.publishedTracks.map(({ record }) => record)) {
      if (trackVideo.codec.videoLayerList.length < 2) continue;
      this.say({ case: "trackSubscriptionQualityUpdate", value: { trackId, itemList: [item] } });
    }
  }

  private end(track: PublishedTrack): void {
    const { trackId } = track.record;
    this.tracks.delete(trackId);
    this.say({ case: "trackUnpublish", value: { trackId } });
    this.events.unpublished(track);
    this.events.changed();
  }

  /** Tells the device what it gets from now on. One offer waits for the answer to the one before. */
  private offer(): void {
    this.needsOffer = true;
    this.run(async () => {
      if (!this.needsOffer || this.openOffer) return;
      this.needsOffer = false;
      const { sdp } = await this.subscriber.createOffer();
      await this.subscriber.setLocalDescription({ type: "offer", sdp });
      const value = { sdpType: "offer", sdp: withoutClosedPlaces(sdp) };
      this.openOffer = { case: "sessionDescription", value };
      this.say(this.openOffer);
    });
  }

  private async takeAnswer(sdp: string): Promise<void> {
    if (!this.openOffer) return;
    this.openOffer = undefined;
    await this.subscriber.setRemoteDescription({ type: "answer", sdp });
    if (this.needsOffer) this.offer();
  }

  private connection(signalTarget: dto.RtcSignalTarget): RTCPeerConnection {
    const connection = new RTCPeerConnection({
      codecs: { audio: [opus()], video: [vp8()] },
      headerExtensions: {
        audio: extensions("sdesMid", "audioLevelIndication"),
        video: extensions("sdesMid", "sdesRTPStreamID", "transportWideCC"),
      },
      bundlePolicy: "max-bundle",
      iceAdditionalHostAddresses: ["127.0.0.1"],
      iceServers: [],
    });
    connection.onIceCandidate.subscribe((candidate?: RTCIceCandidate) => {
      if (!candidate) return;
      const iceCandidate = JSON.stringify(candidate.toJSON());
      const signal: Signal = { case: "trickle", value: { signalTarget, iceCandidate } };
      this.candidates.push(signal);
      this.say(signal);
    });
    return connection;
  }
}

/**
 * The library closes the place of a track that has ended. All share the connection of the first, and a browser
 * refuses to lose that. As an open place without a track it does no harm.
 */
const withoutClosedPlaces = (sdp: string) => sdp.replaceAll(/^(m=\w+) 0 /gm, "$1 9 ");

const opus = () =>
  new RTCRtpCodecParameters({ mimeType: "audio/opus", clockRate: 48_000, channels: 2 });

const vp8 = () =>
  new RTCRtpCodecParameters({
    mimeType: "video/VP8",
    clockRate: 90_000,
    rtcpFeedback: [
      { type: "nack" },
      { type: "nack", parameter: "pli" },
      { type: "goog-remb" },
      { type: "transport-cc" },
    ],
  });

function extensions(...names: (keyof typeof RTP_EXTENSION_URI)[]) {
  return names.map((name) => new RTCRtpHeaderExtensionParameters({ uri: RTP_EXTENSION_URI[name] }));
}
