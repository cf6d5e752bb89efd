/** What one does with the video in view. */
import { formatCallDuration } from "~/base/time_format";
import { iconPause, iconPlayArrow } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useTranslation } from "~/common/useTranslation";
import { DarkButton } from "~/widgets/page_frame/DarkPageFrame";
import { Slider } from "~/widgets/Slider";
import { useVideo } from "./useVideo";
import styles from "./video_controls.module.css";

interface PlayerProps {
  readonly player: HTMLVideoElement;
}

/**
 * The element itself is the only state. Whatever pauses it, be it this button, a drag or leaving
 * the page, the events bring the icon up to date.
 */
export function PlayButton({ player }: PlayerProps) {
  const { t } = useTranslation("common.audio_player");
  const isPaused = useVideo(player, ({ paused }) => paused);
  return (
    <DarkButton
      icon={isPaused ? iconPlayArrow : iconPause}
      label={isPaused ? t("play", "播放") : t("pause", "暂停")}
      onTap={() => (isPaused ? player.play() : player.pause())}
    />
  );
}

/** A video that was recorded in a browser doesn't say how long it is; its message does. */
export function VideoProgress({ player, toldDuration }: PlayerProps & { toldDuration: number }) {
  const { t } = useTranslation("common.audio_player");
  const position = useVideo(player, ({ currentTime }) => currentTime);
  const ownDuration = useVideo(player, ({ duration }) => duration);
  // The own duration is NaN before the metadata is loaded and may be Infinity for a recording.
  // With 12 seconds told and the position at 13, the maximum becomes 13, so the slider never
  // stands beyond its end.
  const duration = Number.isFinite(ownDuration) ? ownDuration : Math.max(toldDuration, position);
  return (
    <div className={styles.progress}>
      {formatCallDuration(position)}
      <Slider
        label={t("progress", "播放进度")}
        value={position}
        max={duration}
        onDrag={(place) => {
          // Paused while dragging, so that playback doesn't move the position away from the
          // finger.
          player.pause();
          player.currentTime = place;
        }}
        onRelease={(place) => {
          // From the very end it would begin anew.
          player.currentTime = Math.max(0, Math.min(place, duration - 1));
          // A 30-second video released at 30 goes on from 29. For one of half a second the
          // subtraction gives -0.5, which Math.max lifts to 0. It plays after release even if it
          // was paused before.
          void player.play();
        }}
      />
      {formatCallDuration(duration)}
    </div>
  );
}

const speeds = [2, 1.5, 1, 0.75, 0.5];

export function SpeedButton({ player }: PlayerProps) {
  const speed = useVideo(player, ({ playbackRate }) => playbackRate);
  // The list is built at the tap, so the check mark shows the rate of that moment.
  const choose = () =>
    showActionSheet(
      speeds.map((each) => ({
        label: speedText(each),
        checked: each === speed,
        // Needs no state here: the change of rate fires ratechange, and useVideo renders the
        // button with the new speed.
        onTap() {
          player.playbackRate = each;
        },
      })),
    );
  return <DarkButton label={speedText(speed)} onTap={choose} />;
}

/** "1.0x", "0.75x" */
function speedText(speed: number): string {
  // Whole speeds get one decimal, so 2 becomes "2.0x". Others stay as they are, because toFixed(1)
  // would round 0.75.
  return `${Number.isInteger(speed) ? speed.toFixed(1) : speed}x`;
}
