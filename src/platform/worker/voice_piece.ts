/** A moment of what the microphone hears. */
export interface VoicePiece {
  /** All of the left side, then all of the right. */
  readonly samples: Float32Array<ArrayBuffer>;
  readonly sampleRate: number;
}

/** To the thread that encodes: first where the pieces come from, at last that there are no more. */
export type VoiceOrder = { readonly pieces: MessagePort } | "finish";

/** Its answer. */
export interface EncodedVoice {
  readonly content: ArrayBuffer;
  /** Seconds. */
  readonly duration: number;
}
