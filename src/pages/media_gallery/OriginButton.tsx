import { useEffect, useEffectEvent } from "react";
import { useFileCopy } from "~/common/useFileCopy";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { platform } from "~/platform";
import { getSettings } from "~/store/me/settings";
import { progressPercent } from "~/transfer/progress";
import { DarkButton } from "~/widgets/page_frame/DarkPageFrame";
import type { MediaGalleryEntry } from "./MediaGalleryEntry";

/** Pictures that one only swipes past aren't fetched. */
const REST_MS = 250;

/** Fetches the picture as it was taken: by itself where the member's settings say so. */
export function OriginButton({ entry }: { entry: MediaGalleryEntry }) {
  const { t } = useTranslation("widgets.lm_media_gallery");
  const { isHere, progress } = useFileCopy(entry.original?.uri ?? "");
  const setting = useStoreSelector((state) => getSettings(state).mobileAutoLoadOriginalImage);
  const begin = useEffectEvent(() => {
    // Also one that was left halfway, but none that the member holds.
    if (!progress || (progress.isPause && !entry.isHeld)) entry.toggle();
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

  const percent = progress?.isWorking && `${Math.ceil(progressPercent(progress))} %`;
  const label = entry.isHeld ? t("download_pause", "暂停中...") : percent;
  return <DarkButton label={label || t("view_origin", "查看原图")} onTap={() => entry.toggle()} />;
}
