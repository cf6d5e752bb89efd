/** Runs where the browser hears: hands on what the microphone gives, in pieces, to who encodes it. */
import type { VoicePiece } from "./voice_piece";

/** The library of types has none for this place. */
declare class AudioWorkletProcessor {
  readonly port: MessagePort;
}
declare function registerProcessor(name: string, type: new () => AudioWorkletProcessor): void;
declare const sampleRate: number;

/** 20 to 25 ms, so that hardly anything is lost when it ends. */
const PIECE_FRAMES = 1024;

registerProcessor(
  "capture-voice",
  class extends AudioWorkletProcessor {
    private encoder: MessagePort | undefined;
    private samples = new Float32Array(2 * PIECE_FRAMES);
    private frames = 0;

    constructor() {
      super();
      this.port.onmessage = ({ data }: MessageEvent<MessagePort>) => {
        this.encoder = data;
      };
    }

    process([channels]: Float32Array[][]): boolean {
      const [left, right] = channels ?? [];
      if (!left || !right || !this.encoder) return true;
      this.samples.set(left, this.frames);
      this.samples.set(right, PIECE_FRAMES + this.frames);
      this.frames += left.length;
      if (this.frames === PIECE_FRAMES) {
        const { samples } = this;
        this.encoder.postMessage({ samples, sampleRate } satisfies VoicePiece, [samples.buffer]);
        this.samples = new Float32Array(2 * PIECE_FRAMES);
        this.frames = 0;
      }
      return true;
    }
  },
);
