import { useSyncExternalStore } from "react";
import { iconDownload, iconMore } from "~/common/icons";
import { useFileCopy } from "~/common/useFileCopy";
import { useTranslation } from "~/common/useTranslation";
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
