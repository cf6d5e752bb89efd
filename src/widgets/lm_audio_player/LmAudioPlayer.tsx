/*
 * Plays one voice clip, either from a message or recorded here, with a button, a slider and the
 * time that is left. The file is asked for on play and on release of the slider, not before.
 * `position` is the component's own copy of the progress: it follows the shared `voicePlayer`
 * while the clip plays, and the slider writes it during a drag.
 */
import { useEffect, useState } from "react";
import { formatCallDuration } from "~/base/time_format";
import { IconButton } from "~/common/IconButton";
import { iconPause, iconPlayArrow } from "~/common/icons";
import { playbackStop } from "~/common/media_playback";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { useVoiceClip } from "~/common/voice/useVoiceClip";
import { useVoicePlayer, voicePlayer } from "~/common/voice/voice_player";
import type * as dto from "~/dto";
import { Slider } from "~/widgets/Slider";
import styles from "./LmAudioPlayer.module.css";

export interface LmAudioPlayerProps {
  /** Of a message, which is fetched when it is to be played. */
  readonly audio?: dto.FileAudio;
  /** Recorded here. */
  readonly recorded?: File;
  /** Seconds, as far as one knows before it is loaded. */
  readonly duration: number;
}

/** A voice clip with its progress, which one can drag. */
export function LmAudioPlayer({ audio, recorded, duration: told }: LmAudioPlayerProps) {
  const { t } = useTranslation("common.audio_player");
  const { clip, fetch } = useVoiceClip(audio?.audio, recorded);
  const { state, duration = told } = useVoicePlayer(clip);
  const [position, setPosition] = useState(0);
  const [resumes, setResumes] = useState(false);
  const isPlaying = state === "playing";

  useEffect(() => {
    playbackStop();
    return voicePlayer.stop;
  }, []);
  useEffect(() => {
    if (!isPlaying) return;
    let frame = 0;
    // Runs once per animation frame while the clip plays and plans its own next run, so the
    // cleanup has to cancel the latest frame.
    const follow = () => {
      setPosition(voicePlayer.position);
      frame = requestAnimationFrame(follow);
    };
    follow();
    return () => {
      cancelAnimationFrame(frame);
      // A paused clip is not idle, so it keeps its position and the next play goes on from there.
      if (voicePlayer.stateOf(clip) === "idle") setPosition(0); // it has come to its end
    };
  }, [isPlaying, clip]);

  const toggle = async () => {
    if (isPlaying) return voicePlayer.pause();
    const file = await fetch();
    if (file) void voicePlayer.play(file, position);
  };
  const release = async (place: number) => {
    const file = await fetch();
    if (!file) return;
    // A clip that was paused before the drag is just moved to the new place and stays silent.
    if (resumes) void voicePlayer.play(file, place);
    else voicePlayer.seek(file, place);
    setResumes(false);
  };
  return (
    <div className={styles.player}>
      <IconButton
        className={styles.toggle}
        icon={isPlaying ? iconPause : iconPlayArrow}
        size={scaledFontSize(24)}
        label={isPlaying ? t("pause", "暂停") : t("play", "播放")}
        onTap={toggle}
      />
      <Slider
        label={t("progress", "播放进度")}
        value={Math.min(position, duration)}
        max={duration}
        onDrag={(place) => {
          setPosition(place);
          // The first step of a drag pauses a playing clip. At later steps `isPlaying` is already
          // false, and `resumes` stays true until the release.
          if (!isPlaying) return;
          voicePlayer.pause();
          setResumes(true);
        }}
        onRelease={(place) => void release(place)}
      />
      <span className={styles.time}>{formatCallDuration(Math.round(duration - position))}</span>
    </div>
  );
}
