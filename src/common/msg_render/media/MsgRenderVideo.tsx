/*
 * Renders a video message as its cover picture with a status sign and the duration over it. While
 * the message is being sent, progress and task come from its upload, and otherwise from the local
 * copy that useFileCopy reports on. That one pair feeds both the sign and the tap, so what is
 * shown and what a tap does speak of the same transfer.
 */
import { VideoDownloadAction } from "~/actions/media/file_downloads";
import { formatCallDuration } from "~/base/time_format";
import { iconMsgVideoCamera } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { MsgMediaFrame } from "~/common/msg_render/MsgMediaFrame";
import type { MsgContentProps } from "~/common/msg_render/render_options";
import { scaledFontSize } from "~/common/scale";
import { useFileCopy } from "~/common/useFileCopy";
import { useTranslation } from "~/common/useTranslation";
import { msgDelivery } from "~/store/entries/msg_predicates";
import { emit } from "~/store/store";
import { MediaPicture } from "./MediaPicture";
import styles from "./MsgRenderVideo.module.css";
import { VideoStatus } from "./VideoStatus";

/**
 * The first frame, and over it how far the video is on its way. A tap holds it or lets it go on, fetches
 * it, or plays it when it is here.
 */
export function MsgRenderVideo({ msg, content, options }: MsgContentProps<"video">) {
  const { t } = useTranslation("common.msg_inline");
  const { onClickImage, isSentByMyself, longestSide } = options;
  const { video: file, videoPreview, videoDuration } = content.video;
  const [upload] = msg.uploadList ?? [];
  const prepared = upload?.compressionVideo;
  const { isSending, hasFailed } = msgDelivery(msg);
  const copy = useFileCopy(file.uri);
  // A video prepared for upload counts as here even when the file's uri has no local copy.
  const isHere = prepared !== undefined || copy.isHere;
  // Progress and task are switched together; mixed, a tap could pause one transfer while the ring
  // shows the other.
  const { progress, task } = isSending
    ? { progress: upload?.progress, task: upload?.uploadController }
    : copy;

  // Called during render to pick the handler, so the choice follows the latest progress. The order
  // matters: a download under way isn't here yet either, and must be paused or resumed before the
  // third check would start it anew. The result is undefined when the video is here but the
  // options have no onClickImage.
  const tapAction = () => {
    if (progress?.isWorking) return () => task?.pause();
    if (progress?.isPause) return () => task?.resume();
    if (!isHere) return () => emit(new VideoDownloadAction({ file }));
    return onClickImage && (() => onClickImage(msg, 0));
  };
  const duration = formatCallDuration(prepared?.duration ?? videoDuration);
  return (
    <MsgMediaFrame isMine={isSentByMyself}>
      <MediaPicture
        image={videoPreview}
        prepared={prepared?.cover}
        longest={longestSide}
        name={`${t("video", "[视频]")} ${duration}`}
        onTap={tapAction()}
      >
        <span className={styles.over} data-dim={isSending || hasFailed || undefined}>
          <VideoStatus
            progress={progress}
            isSending={isSending}
            hasFailed={hasFailed || progress?.isFailed}
            isHere={isHere}
          />
          <span className={styles.duration}>
            <LmIcon icon={iconMsgVideoCamera} size={scaledFontSize(16)} />
            {duration}
          </span>
        </span>
      </MediaPicture>
    </MsgMediaFrame>
  );
}
