/*
 * Records the microphone and encodes it in a worker at the same time. The sound goes from the
 * stream through an analyser, which serves the level meter, into an audio worklet that is linked
 * to the encoder by a message channel. `finish` frees the microphone, asks the encoder for the
 * clip and then ends the worker; an abort ends all of it at once.
 */
import { newClientId } from "~/base/id";
import type { Platform, VoiceClip } from "~/platform/platform";
import type { EncodedVoice, VoiceOrder } from "~/platform/worker/voice_piece";

/** What the meter shows while nothing is heard. */
const SILENCE_DB = -100;

/** A recording is encoded while it goes on, so that the clip is there as soon as the finger is lifted. */
export const browserVoice: Pick<Platform, "recordVoice"> = {
  async recordVoice(dropped) {
    const sound = { autoGainControl: false, echoCancellation: false, noiseSuppression: false };
    const stream = await navigator.mediaDevices.getUserMedia({ audio: sound });
    const free = () => {
      for (const track of stream.getTracks()) track.stop();
    };
    // An abort that came during the prompt has already fired its event, so the listener added
    // below would miss it.
    if (dropped.aborted) free(); // while the member was asked
    dropped.throwIfAborted();

    const context = new AudioContext();
    const encoder = new Worker(new URL("../worker/encode_voice.ts", import.meta.url), {
      type: "module",
      name: "voice",
    });
    const silence = () => {
      free();
      void context.close();
    };
    const discard = () => {
      silence();
      encoder.terminate();
    };
    dropped.addEventListener("abort", discard);

    // Without a network its script may be missing, so it is heard from the beginning.
    const failure = new Promise<never>((_, fail) => {
      encoder.onerror = ({ message }) => fail(new Error(message));
    });

    try {
      const heard = await Promise.race([listen(context, stream, encoder), failure]);
      return {
        level: () => loudness(heard),
        async finish() {
          silence();
          try {
            return await Promise.race([clipOf(encoder), failure]);
          } finally {
            encoder.terminate();
          }
        },
      };
    } catch (error) {
      // After an abort `discard` has already run, and closing the context a second time would be
      // rejected.
      if (!dropped.aborted) discard();
      throw error;
    }
  },
};

async function listen(context: AudioContext, stream: MediaStream, encoder: Worker) {
  const { default: address } = await import("../worker/capture_voice.ts?worker&url");
  await context.audioWorklet.addModule(address);
  const capture = new AudioWorkletNode(context, "capture-voice", {
    channelCount: 2,
    channelCountMode: "explicit",
  });
  const heard = context.createAnalyser();
  context.createMediaStreamSource(stream).connect(heard).connect(capture);
  capture.connect(context.destination); // it is silent, but what leads nowhere doesn't run

  // One end goes to the worklet and the other to the encoder, so the two can talk without the page
  // in between. Ports must be transferred, as they can't be copied.
  const { port1, port2 } = new MessageChannel();
  capture.port.postMessage(port1, [port1]);
  encoder.postMessage({ pieces: port2 } satisfies VoiceOrder, [port2]);
  return heard;
}

function clipOf(encoder: Worker): Promise<VoiceClip> {
  return new Promise((resolve) => {
    encoder.onmessage = ({ data: { content, duration } }: MessageEvent<EncodedVoice>) =>
      resolve({
        file: new File([content], `${newClientId()}.m4a`, { type: "audio/mp4" }),
        duration,
      });
    encoder.postMessage("finish" satisfies VoiceOrder);
  });
}

/**
 * Takes the mean square of the latest samples in decibels: a steady 0.1 gives a power of 0.01 and
 * so -20. Pure silence would give minus infinity, which the lower limit turns into -100.
 */
function loudness(heard: AnalyserNode): number {
  const wave = new Float32Array(heard.fftSize);
  heard.getFloatTimeDomainData(wave);
  const power = wave.reduce((sum, sample) => sum + sample ** 2, 0) / wave.length;
  return Math.max(10 * Math.log10(power), SILENCE_DB);
}
