import { useCallback, useSyncExternalStore } from "react";
import { Listeners } from "~/base/listeners";
import { logInfo } from "~/base/log";
import { playbackBegin } from "~/common/media_playback";

type PlayerState = "idle" | "paused" | "playing";

/** Plays voice clips, one at a time for the whole app. A clip is known by its file. */
class VoicePlayer {
  private clip: File | undefined;
  private audio: HTMLAudioElement | undefined;
  private playbackEnd = () => {};
  private readonly listeners = new Listeners();
  /** Tells when a clip begins, pauses, goes on, ends, or its length is known. */
  readonly listen = this.listeners.add;

  stateOf(clip: File | undefined): PlayerState {
    // At its end it tells of a pause first.
    if (!clip || clip !== this.clip || !this.audio || this.audio.ended) return "idle";
    return this.audio.paused ? "paused" : "playing";
  }

  /** Seconds; nothing while another clip is loaded or this one's length isn't known. */
  durationOf(clip: File | undefined): number | undefined {
    const duration = this.stateOf(clip) === "idle" ? undefined : this.audio?.duration;
    return Number.isFinite(duration) ? duration : undefined;
  }

  /** Seconds from the clip's beginning. */
  get position(): number {
    return this.audio?.currentTime ?? 0;
  }

  /** Loads the clip, if another is loaded, and plays it from here. Without a place it goes on. */
  async play(clip: File, position?: number): Promise<void> {
    const audio = this.load(clip);
    if (position !== undefined) audio.currentTime = position;
    this.playbackEnd();
    this.playbackEnd = playbackBegin(this.stop);
    try {
      await audio.play();
    } catch (error) {
      logInfo(`a voice clip doesn't play: ${error}`);
      if (this.audio === audio && audio.error) this.stop();
    }
  }

  pause(): void {
    this.audio?.pause();
  }

  seek(clip: File, position: number): void {
    this.load(clip).currentTime = position;
  }

  readonly stop = (): void => {
    const { audio } = this;
    if (!audio) return;
    this.audio = undefined;
    this.clip = undefined;
    this.playbackEnd();
    audio.pause();
    URL.revokeObjectURL(audio.src);
    this.listeners.tell();
  };

  private load(clip: File): HTMLAudioElement {
    if (this.audio && this.clip === clip) return this.audio;
    this.stop();
    const audio = new Audio(URL.createObjectURL(clip));
    for (const event of ["play", "pause", "durationchange"]) {
      audio.addEventListener(event, () => this.audio === audio && this.listeners.tell());
    }
    audio.addEventListener("ended", () => this.audio === audio && this.stop());
    this.audio = audio;
    this.clip = clip;
    return audio;
  }
}

export const voicePlayer = new VoicePlayer();

/** How the clip stands with the player. */
export function useVoicePlayer(clip: File | undefined) {
  return {
    state: useSyncExternalStore(
      voicePlayer.listen,
      useCallback(() => voicePlayer.stateOf(clip), [clip]),
    ),
    duration: useSyncExternalStore(
      voicePlayer.listen,
      useCallback(() => voicePlayer.durationOf(clip), [clip]),
    ),
  };
}
