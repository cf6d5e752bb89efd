import { useState } from "react";
import { durationMinSecFormat } from "~/base/time_format";
import { iconAudioMessage, iconMsgVideoCamera } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import type { Asset } from "~/platform";
import styles from "./AssetThumbnail.module.css";
import { useAssetPreview } from "./useAssetPreview";

/** A picture or clip of this device among others. It fills the square that it is given. */
export function AssetThumbnail({ asset }: { asset: Asset }) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const preview = useAssetPreview(asset);
  const [wasHere] = useState(preview !== undefined);
  const { url, seconds } = preview ?? {};
  const isAudio = asset.kind === "audio";
  const failure = preview && !url && t("load_failed", "加载失败");
  return (
    <span className={styles.thumbnail}>
      {url && <img src={url} alt="" className={wasHere ? styles.picture : styles.newPicture} />}
      <span className={styles.text}>{isAudio ? asset.title : failure}</span>
      {asset.isGif && <span className={styles.badge}>{t("gif_indicator", "GIF")}</span>}
      {(isAudio || asset.kind === "video") && (
        <span className={styles.badge}>
          <LmIcon icon={isAudio ? iconAudioMessage : iconMsgVideoCamera} size={16} />
          {seconds !== undefined && durationMinSecFormat(seconds)}
        </span>
      )}
    </span>
  );
}
