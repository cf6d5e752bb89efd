/** The media server of one room: it hands on what each of its peers sends, without looking inside. */
import * as dto from "~/dto";
import { Peer, type Say } from "./peer";

/** From this loudness on, in decibels below the loudest, someone counts as speaking. */
const speechLevel = 45;
const listenEveryMs = 300;

export class MediaRoom {
  /** By their names, which are the ids of the room's members. */
  private readonly peers = new Map<string, Peer>();
  private speakers: readonly string[] = [];
  private readonly listening = setInterval(() => this.tellSpeakers(), listenEveryMs).unref();

  constructor(
    private readonly id: string,
    private readonly log: (line: string) => void,
  ) {}

  /** A device has opened its socket. One that only lost the former goes on where it was. */
  connect(name: string, say: Say, resumedPeerId?: string): void {
    const known = this.peers.get(name);
    if (!resumedPeerId) {
      this.disconnect(name);
      this.add(name, say);
    } else if (known?.id === resumedPeerId) {
      this.resume(known, say);
    } else {
      const action = dto.RtcDisconnectAction.RECONNECT;
      const reason = dto.RtcDisconnectReason.STATE_MISMATCH;
      say({ case: "disconnect", value: { shouldReconnect: true, action, reason } });
    }
  }

  private add(name: string, say: Say): void {
    const others = [...this.peers.values()];
    const peer = new Peer(name, say, {
      changed: () => this.tellOthers(peer),
      published: (track) => {
        for (const other of this.peers.values()) if (other !== peer) other.subscribe(peer, track);
      },
      unpublished: (track) => {
        for (const other of this.peers.values()) other.unsubscribe(track);
      },
      failed: (error) => this.log(`the media of ${name} failed: ${error.stack}`),
    });
    this.peers.set(name, peer);
    say({
      case: "connect",
      value: {
        rtcSession: { rtcSessionId: `RM_${this.id}`, rtcSessionCreatedAt: BigInt(Date.now()) },
        rtcPeer: peer.record,
        rtcPeerList: others.map(({ record }) => record),
        rtcServerInfo: { rtcVersion: "1.9.0", rtcProtocolVersion: 15 },
        enabledPublishCodecList: [{ codecMimeType: "video/vp8" }, { codecMimeType: "audio/opus" }],
        pingTimeout: 15,
        pingInterval: 1,
      },
    });
    this.tellOthers(peer);
    for (const other of others) {
      for (const track of other.publishedTracks) peer.subscribe(other, track);
    }
  }

  receive(name: string, signal: dto.RtcSignalReq["signal"]): void {
    if (signal.case === "disconnect") this.disconnect(name);
    else this.peers.get(name)?.receive(signal);
  }

  disconnect(name: string): void {
    const peer = this.peers.get(name);
    if (!peer) return;
    this.peers.delete(name);
    peer.close();
    this.tellOthers(peer);
  }

  close(): void {
    clearInterval(this.listening);
    for (const name of this.peers.keys()) this.disconnect(name);
  }

  /** It also learns how it is seen itself, and says what has changed while nobody heard it. */
  private resume(peer: Peer, say: Say): void {
    say({ case: "reconnect", value: {} });
    const rtcPeerList = [...this.peers.values()].map(({ record }) => record);
    say({ case: "peerUpdate", value: { rtcPeerList } });
    peer.resume(say);
  }

  private tellOthers({ name, record }: Peer): void {
    for (const other of this.peers.values()) {
      if (other.name !== name) {
        other.say({ case: "peerUpdate", value: { rtcPeerList: [record] } });
      }
    }
  }

  private tellSpeakers(): void {
    const peers = [...this.peers.values()];
    const levels = new Map(peers.map((peer) => [peer.id, peer.takeLoudness()]));
    const speakers = [...levels.keys()].filter((id) => (levels.get(id) ?? 0) < speechLevel);
    const speakerList = [...new Set([...speakers, ...this.speakers])].map((rtcPeerId) => {
      const active = speakers.includes(rtcPeerId);
      return { rtcPeerId, active, audioLevel: active ? 1 - (levels.get(rtcPeerId) ?? 0) / 127 : 0 };
    });
    if (String(speakers) === String(this.speakers)) return;
    this.speakers = speakers;
    for (const peer of peers) peer.say({ case: "speakerUpdate", value: { speakerList } });
  }
}
