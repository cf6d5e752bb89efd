/*
 * Shows a captured file, as a looping video or as an image, until the member goes back or
 * confirms. The arrow in the frame and the back rule of the page call the same `onBack`, so both
 * ways lead to the camera instead of one leaving the page. A file that can't be shown gives way to
 * a text, while both buttons stay.
 */
import { useState } from "react";
import { iconLeftArrow } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { localFileUrl } from "~/transfer";
import { useBackRule } from "~/widgets/navigator/entry";
import { DarkButton, DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./CapturePreview.module.css";

interface CapturePreviewProps {
  readonly file: File;
  /** To take another one. */
  readonly onBack: () => void;
  readonly onConfirm: () => Promise<void>;
}

/** What was just taken. A video plays again and again. */
export function CapturePreview({ file, onBack, onConfirm }: CapturePreviewProps) {
  const { t } = useTranslation("common.camera_picker");
  // This is never reset here. The camera view comes between two captures, so the next file gets a
  // new preview that starts without a failure.
  const [hasFailed, setFailed] = useState(false);
  // The type of the file picks the element: "video/mp4" gets a video, and whatever doesn't begin
  // with "video/", an empty type included, gets an image.
  const url = localFileUrl(file);
  const label = t("s_action_preview_hint", "预览");
  useBackRule(onBack);
  return (
    <DarkPageFrame
      backButton={{ icon: iconLeftArrow, label: t("common.back", "返回"), onTap: onBack }}
      bottom={
        <div className={styles.confirm}>
          <DarkButton label={t("common.confirm", "确定")} onTap={onConfirm} />
        </div>
      }
    >
      {hasFailed ? (
        <p className={styles.failure}>{t("load_failed", "加载失败")}</p>
      ) : file.type.startsWith("video/") ? (
        // biome-ignore lint/a11y/useMediaCaption: nobody has written any
        <video
          className={styles.captured}
          src={url}
          aria-label={label}
          autoPlay
          loop
          playsInline
          onError={() => setFailed(true)}
        />
      ) : (
        <img className={styles.captured} src={url} alt={label} onError={() => setFailed(true)} />
      )}
    </DarkPageFrame>
  );
}
