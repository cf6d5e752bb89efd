/*
 * Draws the small form of an asset: its preview picture, and over it a title or failure text and
 * badges for GIF, audio and video. AssetPicture is the bare picture, which the album list uses
 * too. Both read the preview through useAssetPreview and draw without it until it comes.
 */
import { useState } from "react";
import { durationMinSecFormat } from "~/base/time_format";
import { iconAudioMessage, iconMsgVideoCamera } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import type { Asset } from "~/platform";
import { MediaBadge } from "~/widgets/MediaBadge";
import styles from "./AssetThumbnail.module.css";
import { useAssetPreview } from "./useAssetPreview";

/** A picture or clip of this device among others. It fills the square that it is given. */
export function AssetThumbnail({ asset }: { asset: Asset }) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const preview = useAssetPreview(asset);
  const isAudio = asset.kind === "audio";
  // No preview yet means still loading and gives no text; a preview without a url means that it
  // failed. Audio shows its title in either case.
  const failure = preview && !preview.url && t("load_failed", "加载失败");
  return (
    <span className={styles.thumbnail}>
      <AssetPicture asset={asset} />
      {(isAudio || failure) && (
        <span className={styles.text}>{isAudio ? asset.title : failure}</span>
      )}
      {asset.isGif && <MediaBadge>{t("gif_indicator", "GIF")}</MediaBadge>}
      {(isAudio || asset.kind === "video") && (
        <MediaBadge>
          <LmIcon icon={isAudio ? iconAudioMessage : iconMsgVideoCamera} size={16} />
          {preview?.seconds !== undefined && durationMinSecFormat(preview.seconds)}
        </MediaBadge>
      )}
    </span>
  );
}

/** Only what there is to see of it. */
export function AssetPicture({ asset }: { asset: Asset }) {
  const preview = useAssetPreview(asset);
  // State keeps the value of the first render. A preview that was there at once gets the plain
  // class, and one that came later keeps the class for new pictures through later renders.
  const [wasHere] = useState(preview !== undefined);
  if (!preview?.url) return null;
  return <img src={preview.url} alt="" className={wasHere ? styles.picture : styles.newPicture} />;
}
