/*
 * Draws the controls under the picture or video in view: progress and play button for a video,
 * then origin, speed, save and more. The bar keeps no state of its own. It subscribes to the entry
 * for its player and to the temporary downloads for a file that can be saved, and hands every tap
 * back to the entry, its player or the gallery actions. A recalled message leaves an empty bar.
 */
import { useSyncExternalStore } from "react";
import { delayMs } from "~/base/delay";
import { iconDownload, iconMore } from "~/common/icons";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { listenToTempDownloads } from "~/transfer";
import { DarkButton } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./GalleryBar.module.css";
import { mediaEntrySave, mediaGalleryActionSheet } from "./gallery_actions";
import { useIsRecalled } from "./LmMediaGalleryItem";
import type { MediaGalleryEntry } from "./MediaGalleryEntry";
import { OriginButton } from "./OriginButton";
import { PlayButton, SpeedButton, VideoProgress } from "./video_controls";

interface GalleryBarProps {
  readonly entry: MediaGalleryEntry;
  readonly simpleMode: boolean;
}

/** A picture is saved before the second tap of a quick pair comes. */
const DOUBLE_TAP_MS = 600;

/** What one can do with the picture or video in view. */
export function GalleryBar({ entry, simpleMode }: GalleryBarProps) {
  const { t } = useTranslation("widgets.lm_media_gallery");
  const isRecalled = useIsRecalled(entry);
  const opened = useSyncExternalStore(entry.listen, () => entry.player);
  // A recall can arrive while the video is open, so the player is hidden here even though the
  // entry still holds it.
  const player = isRecalled ? undefined : opened;
  const { run } = useOneAtATime();
  // The promise settles only when both the save and the 600 ms are over: a save that takes 50 ms
  // still occupies run for the full 600.
  const save = () => run(() => Promise.all([mediaEntrySave(entry), delayMs(DOUBLE_TAP_MS)]));
  // The getter looks through the downloaded copies at each call, so a download that ends makes the
  // button appear. The snapshot is a boolean, which compares equal between calls.
  const canSave = useSyncExternalStore(listenToTempDownloads, () => entry.localFile !== undefined);
  return (
    <div className={styles.bar}>
      {player && <VideoProgress player={player} toldDuration={entry.duration} />}
      <div className={styles.buttons}>
        <span>{player && <PlayButton player={player} />}</span>
        {!isRecalled && (
          <>
            {!entry.isVideo && !entry.prepared && entry.original && <OriginButton entry={entry} />}
            {player && <SpeedButton player={player} />}
            {canSave && (
              <DarkButton icon={iconDownload} label={t("common.save", "保存")} onTap={save} />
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
