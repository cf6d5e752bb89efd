/*
 * Draws one page of the gallery: a notice for a recalled message, otherwise a picture or a video.
 * A picture starts with its smaller version and gives way to the original once that is on the
 * device and decoded. A video shows its cover with a status button until the entry has a player,
 * then the player itself. Downloads and playback belong to the entry; the components here only
 * follow them.
 */
import { useState, useSyncExternalStore } from "react";
import { AvatarImage } from "~/common/AvatarImage";
import { VideoStatus } from "~/common/msg_render/media/VideoStatus";
import { useElementPlace } from "~/common/useElementPlace";
import { useFileCopy } from "~/common/useFileCopy";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isPreviewRecalled } from "~/store/media/image_preview";
import { localFileGet, localFileUrl } from "~/transfer";
import styles from "./LmMediaGalleryItem.module.css";
import type { MediaGalleryEntry } from "./MediaGalleryEntry";

/** A picture or video as large as the screen allows, unless its message was taken back. */
export function LmMediaGalleryItem({ entry }: { entry: MediaGalleryEntry }) {
  const { t } = useTranslation("widgets.lm_media_gallery_item");
  if (useIsRecalled(entry)) {
    return <p className={styles.recalled}>{t("has_recalled", "消息已撤回")}</p>;
  }
  return (
    <div className={styles.item}>
      {entry.isVideo ? <Video entry={entry} /> : <Picture entry={entry} />}
    </div>
  );
}

/**
 * Asks the store at each change, so a recall takes effect while the gallery is open. An undefined
 * answer from the selector counts as not recalled.
 */
export function useIsRecalled({ preview }: MediaGalleryEntry): boolean {
  return useStoreSelector((state) => isPreviewRecalled(state, preview), [preview]) ?? false;
}

/** The untouched picture lies over the smaller one as soon as it is here. */
function Picture({ entry: { preview, original } }: { entry: MediaGalleryEntry }) {
  // A picture sent from this device has prepared copies, which are used before anything from the
  // server.
  const { image, compressionImage: prepared } = preview;
  const [isOriginalShown, setOriginalShown] = useState(false);
  // Hooks can't be called conditionally, so this runs without an original too; the check of
  // original below then keeps the result out.
  const { isHere } = useFileCopy(original?.uri ?? "");
  const here = prepared?.origin
    ? localFileUrl(prepared.origin.file)
    : isHere && original && localFileGet(original.uri)?.url;
  return (
    <>
      {!isOriginalShown && (
        <AvatarImage
          image={image}
          src={prepared && localFileUrl(prepared.large.file)}
          size="100%"
        />
      )}
      {here && (
        <img
          src={here}
          alt=""
          decoding="async"
          onLoad={async ({ currentTarget }) => {
            // The smaller picture stays mounted until decoding is done. Hiding it on load alone
            // could leave the page blank while the large one is being decoded.
            await currentTarget.decode(); // which takes a while for many megapixels
            setOriginalShown(true);
          }}
        />
      )}
    </>
  );
}

function Video({ entry }: { entry: MediaGalleryEntry }) {
  const { t } = useTranslation("common.audio_player");
  // The entry tells its listeners when it gains or loses the player. When another video takes the
  // one player, this page therefore falls back to its cover.
  const player = useSyncExternalStore(entry.listen, () => entry.player);
  const { video, compressionVideo: prepared } = entry.preview;
  // Progress is that of the server's file. A prepared video needs no download, which is why it
  // counts as here further down.
  const { isHere, progress } = useFileCopy(video?.video.uri ?? "");
  const place = useElementPlace(player);
  // The video element is created by the entry and not by React, so only a div is rendered for it
  // to stand in. The return must stay below all the hooks.
  if (player) return <div ref={place} className={styles.player} />;
  return (
    <>
      <AvatarImage
        image={video?.videoPreview}
        src={prepared && localFileUrl(prepared.cover.large.file)}
        size="100%"
      />
      <button
        type="button"
        className={styles.status}
        aria-label={progress?.isWorking ? t("pause", "暂停") : t("play", "播放")}
        onClick={() => entry.toggle()}
      >
        <VideoStatus
          progress={progress}
          isSending={false}
          hasFailed={progress?.isFailed}
          isHere={prepared !== undefined || isHere}
        />
      </button>
    </>
  );
}
