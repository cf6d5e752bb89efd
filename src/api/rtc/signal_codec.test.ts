/*
 * Pins down how signals are translated between the media client and the server, in both
 * directions. One helper plays the client and gives what the server would be told; the other plays
 * the server and gives what the client would hear. Tables of single messages run through one of
 * them, while the tests of tracks and versions chain both, since a value has to survive the whole
 * way round.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { SignalRequest } from "@livekit/protocol";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { rtcSignalReqFromClient } from "./signal_request";
import { rtcSignalRespToClient } from "./signal_response";

type ClientMessage = NonNullable<ConstructorParameters<typeof SignalRequest>[0]>["message"];
type Signal = NonNullable<MessageInitShape<typeof dto.RtcSignalRespSchema>["signal"]>;

/**
 * The message goes through its binary form first, as it would from the real client, so the
 * translator sees fields that were left out with their defaults. Undefined means that nothing is
 * to be sent.
 */
const said = (message: ClientMessage) =>
  rtcSignalReqFromClient(SignalRequest.fromBinary(new SignalRequest({ message }).toBinary()))
    ?.signal;
const heard = (signal: Signal) =>
  rtcSignalRespToClient(dto.make(dto.RtcSignalRespSchema, { signal }))?.message;

/** 30 November 1999 */
const epoch = 943_920_000_000_000n;

// The client's numbers are written out: most of them mean something else to the server.
test.each<[string, ClientMessage, object | undefined]>([
  [
    "an offer",
    { case: "offer", value: { type: "offer", sdp: "v=0", id: 7 } },
    { case: "sessionDescription", value: { sdpType: "offer", sdp: "v=0" } },
  ],
  [
    "a candidate for what comes in",
    { case: "trickle", value: { candidateInit: "{}", target: 1 } },
    { case: "trickle", value: { signalTarget: 1, iceCandidate: "{}" } },
  ],
  [
    "that it is there, also when its clock was set back",
    { case: "pingReq", value: { timestamp: 5n, rtt: -3n } },
    { case: "ping", value: { timestamp: 5n, rtt: 0n } },
  ],
  [
    "that it gave up",
    { case: "leave", value: { reason: 14, action: 1 } },
    { case: "disconnect", value: { reason: 0, action: 1 } },
  ],
  [
    "that it is there twice",
    { case: "leave", value: { reason: 2 } },
    { case: "disconnect", value: { reason: 3, action: 0 } },
  ],
  [
    "what its microphone does",
    { case: "updateAudioTrack", value: { trackSid: "T", features: [0, 4] } },
    {
      value: {
        trackId: "T",
        trackAudio: { isStereo: true, noiseSuppression: true, disableDtx: false },
      },
    },
  ],
  ["nothing in an old ping", { case: "ping", value: 5n }, undefined],
  ["nothing in what the server doesn't know", { case: "simulate", value: {} }, undefined],
])("the server learns %s", (_, message, expected) => {
  // Only the fields named in a row are compared. A row without an expected object demands that no
  // signal comes out at all.
  const signal = said(message);
  if (expected) expect(signal).toMatchObject(expected);
  else expect(signal).toBeUndefined();
});

test("a new track goes out encrypted, with its sizes, and comes back as it was", () => {
  // The server counts qualities from one: 0 and 2 here become 1 and 3 there, and must be 0 and 2
  // again in the answer.
  const layers = [
    { quality: 0, width: 320, height: 240, bitrate: 150_000 },
    { quality: 2, width: 1440 },
  ];
  const track = {
    type: 1,
    source: 1,
    layers,
    width: 1440,
    height: 1080,
    encryption: 1,
    stream: "camera",
  };
  const request = said({ case: "addTrack", value: { cid: "c1", ...track } });
  // Besides failing the test, this narrows the union, so that the value below has the type of a
  // published track.
  if (request?.case !== "trackPublish") throw new Error("it isn't published");
  expect(request.value.track).toMatchObject({
    trackMediaType: dto.RtcMediaType.RTC_MEDIA_CAMERA,
    trackEncryption: { encryptionType: dto.RtcTrackEncryptionType.AES_GCM },
    trackVideo: {
      isSimulcast: true,
      codec: { videoLayerList: [{ videoQuality: 1 }, { videoQuality: 3 }] },
    },
  });
  // The request's own value serves as the server's answer, so whatever the first translation drops
  // would be missing here.
  const answer = heard({ case: "trackPublish", value: request.value });
  expect(answer).toMatchObject({ case: "trackPublished", value: { cid: "c1", track } });
});

// A version packs microseconds since the epoch above the lowest 13 bits, which hold the ticks: one
// microsecond and 5 ticks make 1 * 8192 + 5 = 8197.
test.each<[bigint, number, bigint]>([
  [epoch, 5, 5n],
  [epoch + 1n, 5, 8197n],
])(
  "the version of a track survives both ways: %s and %i ticks is %s",
  (unixMicro, ticks, version) => {
    const told = heard({ case: "trackPublish", value: { track: { tractVersion: version } } });
    if (told?.case !== "trackPublished") throw new Error("it isn't published");
    expect(told.value.track?.version).toMatchObject({ unixMicro, ticks });
    // The client hands back the published track as it got it when it syncs its state, and the
    // server must find its own number in it again.
    const state = said({ case: "syncState", value: { publishTracks: [told.value] } });
    const trackPublicationList = [{ track: { tractVersion: version } }];
    expect(state).toMatchObject({ value: { trackPublicationList } });
  },
);

// Some rows show edges. Descriptions are matched by exact case, so "Answer" counts as an offer.
// Joining times go from milliseconds to whole seconds, rounded down: 1700000000999 becomes
// 1700000000. A count of 2^40 people stops at 2^32 - 1, the most that 32 bits hold.
test.each<[string, Signal, object | undefined]>([
  [
    "an early answer",
    { case: "sessionDescription", value: { sdpType: "pranswer" } },
    { case: "answer" },
  ],
  [
    "an offer in any other description",
    { case: "sessionDescription", value: { sdpType: "Answer" } },
    { case: "offer" },
  ],
  [
    "who it is",
    {
      case: "connect",
      value: { rtcPeer: { rtcPeerId: "P", rtcPeerName: "7", rtcPeerJoinedAt: 1_700_000_000_999n } },
    },
    { case: "join", value: { participant: { sid: "P", identity: "7", joinedAt: 1_700_000_000n } } },
  ],
  [
    "whose connection is lost",
    {
      case: "connectionQualityUpdate",
      value: { connectionQualityList: [{ rtcPeerId: "P", qualityLevel: 0 }] },
    },
    { value: { updates: [{ participantSid: "P", quality: 3 }] } },
  ],
  [
    "which sizes are wanted",
    {
      case: "trackSubscriptionQualityUpdate",
      value: { itemList: [{ enableVideoQualityList: [1, 3], disableVideoQualityList: [2] }] },
    },
    {
      value: {
        subscribedCodecs: [
          {
            qualities: [
              { quality: 0, enabled: true },
              { quality: 2, enabled: true },
              { quality: 1, enabled: false },
            ],
          },
        ],
      },
    },
  ],
  [
    "of no more people than it can count",
    { case: "sessionUpdate", value: { rtcSession: { numPeers: 1n << 40n } } },
    { value: { room: { numParticipants: 0xffffffff } } },
  ],
  ["nothing from an empty signal", { case: undefined }, undefined],
])("the client learns %s", (_, signal, expected) => {
  const message = heard(signal);
  if (expected) expect(message).toMatchObject(expected);
  else expect(message).toBeUndefined();
});
