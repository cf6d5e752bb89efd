/** A thread that makes one voice clip, while it is being spoken. */
import {
  AudioSample,
  AudioSampleSource,
  BufferTarget,
  canEncodeAudio,
  Mp4OutputFormat,
  Output,
} from "mediabunny";
import type { EncodedVoice, VoiceOrder, VoicePiece } from "./voice_piece";

const sound = { numberOfChannels: 2, sampleRate: 44_100 };
const target = new BufferTarget();
const output = new Output({ format: new Mp4OutputFormat(), target });
/**
 * Seconds of sound so far. It is the timestamp of the next piece and, at the end, the length of
 * the clip.
 */
let duration = 0;
/** Each step follows the one before. */
let work = begin();

/**
 * `begin` already runs when this line is reached. It assigns `source` only after an await, by
 * which time the variable exists.
 */
let source: AudioSampleSource;

async function begin(): Promise<void> {
  if (!(await canEncodeAudio("aac"))) {
    const { registerAacEncoder } = await import("@mediabunny/aac-encoder");
    registerAacEncoder();
  }
  source = new AudioSampleSource({ codec: "aac", bitrate: 128_000, transform: sound });
  output.addAudioTrack(source);
  await output.start();
}

async function add({ samples, sampleRate }: VoicePiece): Promise<void> {
  const sample = new AudioSample({
    data: samples,
    format: "f32-planar",
    numberOfChannels: 2,
    sampleRate,
    timestamp: duration,
  });
  // Pieces carry no time of their own: at 48,000 Hz one of 1024 frames moves the next about 0.0213
  // s on.
  duration += sample.duration;
  await source.add(sample);
  sample.close();
}

async function finish(): Promise<void> {
  await output.finalize();
  const content = target.buffer as ArrayBuffer;
  postMessage({ content, duration } satisfies EncodedVoice, { transfer: [content] });
}

function then(step: () => Promise<void>): void {
  // A step that fails leaves `work` rejected, so later steps, `finish` included, are skipped and
  // no clip is posted.
  work = work.then(step);
  // An error of a thread reaches the page, where a promise that failed doesn't.
  work.catch((error) =>
    setTimeout(() => {
      throw error;
    }),
  );
}

addEventListener("message", ({ data }: MessageEvent<VoiceOrder>) => {
  // Goes behind the pieces that have already arrived here, so they are still part of the clip.
  if (data === "finish") return then(finish);
  data.pieces.onmessage = ({ data: piece }: MessageEvent<VoicePiece>) => then(() => add(piece));
});
