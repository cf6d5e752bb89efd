import { useEffect, useEffectEvent, useSyncExternalStore } from "react";
import { formatCallDuration } from "~/base/time_format";
import { iconDownload, iconMore, iconPause, iconPlayArrow } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useFileCopy } from "~/common/useFileCopy";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { platform } from "~/platform";
import { getSettings } from "~/store/me/settings";
import { progressPercent } from "~/transfer/progress";
import { DarkButton } from "~/widgets/page_frame/DarkPageFrame";
import { Slider } from "~/widgets/Slider";
import styles from "./GalleryBar.module.css";
import { mediaEntrySave, mediaGalleryActionSheet } from "./gallery_actions";
import { useIsRecalled } from "./LmMediaGalleryItem";
import type { MediaGalleryEntry } from "./MediaGalleryEntry";
import { useVideo } from "./useVideo";

interface GalleryBarProps {
  readonly entry: MediaGalleryEntry;
  readonly simpleMode: boolean;
}

/** What one can do with the picture or video in view. */
export function GalleryBar({ entry, simpleMode }: GalleryBarProps) {
  const { t } = useTranslation("widgets.lm_media_gallery");
  const isRecalled = useIsRecalled(entry);
  const opened = useSyncExternalStore(entry.listen, () => entry.player);
  const player = isRecalled ? undefined : opened;
  useFileCopy(""); // what can be saved follows from the files that are here
  return (
    <div className={styles.bar}>
      {player && <VideoProgress player={player} toldDuration={entry.duration} />}
      <div className={styles.buttons}>
        <span>{player && <PlayButton player={player} />}</span>
        {!isRecalled && (
          <>
            {!entry.isVideo && !entry.prepared && entry.original && <OriginButton entry={entry} />}
            {player && <SpeedButton player={player} />}
            {entry.localFile && (
              <DarkButton
                icon={iconDownload}
                label={t("common.save", "保存")}
                onTap={() => mediaEntrySave(entry)}
              />
            )}
            <DarkButton
              icon={iconMore}
              label={t("common.more", "更多")}
              onTap={() => mediaGalleryActionSheet(entry, { simpleMode })}
            />
          </>
        )}
      </div>
    </div>
  );
}

interface PlayerProps {
  readonly player: HTMLVideoElement;
}

function PlayButton({ player }: PlayerProps) {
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
function VideoProgress({ player, toldDuration }: PlayerProps & { toldDuration: number }) {
  const { t } = useTranslation("common.audio_player");
  const position = useVideo(player, ({ currentTime }) => currentTime);
  const ownDuration = useVideo(player, ({ duration }) => duration);
  const duration = Number.isFinite(ownDuration) ? ownDuration : Math.max(toldDuration, position);
  return (
    <div className={styles.progress}>
      {formatCallDuration(position)}
      <Slider
        label={t("progress", "播放进度")}
        value={position}
        max={duration}
        onDrag={(place) => {
          player.pause();
          player.currentTime = place;
        }}
        onRelease={(place) => {
          // From the very end it would begin anew.
          player.currentTime = Math.max(0, Math.min(place, duration - 1));
          void player.play();
        }}
      />
      {formatCallDuration(duration)}
    </div>
  );
}

const speeds = [2, 1.5, 1, 0.75, 0.5];

function SpeedButton({ player }: PlayerProps) {
  const speed = useVideo(player, ({ playbackRate }) => playbackRate);
  const choose = () =>
    showActionSheet(
      speeds.map((each) => ({
        label: speedText(each),
        checked: each === speed,
        onTap() {
          player.playbackRate = each;
        },
      })),
    );
  return <DarkButton label={speedText(speed)} onTap={choose} />;
}

/** "1.0x", "0.75x" */
function speedText(speed: number): string {
  return `${Number.isInteger(speed) ? speed.toFixed(1) : speed}x`;
}

/** Pictures that one only swipes past aren't fetched. */
const REST_MS = 250;

/** Fetches the picture as it was taken: by itself where the member's settings say so. */
function OriginButton({ entry }: { entry: MediaGalleryEntry }) {
  const { t } = useTranslation("widgets.lm_media_gallery");
  const { isHere, progress } = useFileCopy(entry.original?.uri ?? "");
  const setting = useStoreSelector((state) => getSettings(state).mobileAutoLoadOriginalImage);
  const begin = useEffectEvent(() => {
    if (!progress) entry.toggle();
  });
  useEffect(() => {
    const network = platform.networkKind();
    const isWanted =
      setting === "all" ? network !== "none" : setting === "wifi" && network === "wifi";
    if (!isWanted) return;
    const timer = setTimeout(begin, REST_MS);
    return () => clearTimeout(timer);
  }, [setting]);
  if (isHere) return null;

  const { isPause, isWorking } = progress ?? {};
  const percent = progress && `${Math.ceil(progressPercent(progress))} %`;
  const label = isPause ? t("download_pause", "暂停中...") : isWorking && percent;
  return <DarkButton label={label || t("view_origin", "查看原图")} onTap={() => entry.toggle()} />;
}
