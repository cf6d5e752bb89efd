import { FileProgress } from "~/common/FileProgress";
import {
  iconDownload,
  iconExclamationCircle,
  iconVideoPause,
  iconVideoPlay,
  iconVideoUpload,
} from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { ProgressData, progressPercent } from "~/transfer/progress";
import styles from "./VideoStatus.module.css";

interface VideoStatusProps {
  /** Of the way up while it is being sent, else of the way down. */
  readonly progress?: ProgressData;
  readonly isSending: boolean;
  readonly hasFailed?: boolean;
  readonly isHere: boolean;
}

/** The sign in the middle of a video: what a tap does, or how far the file is. */
export function VideoStatus({ progress, isSending, hasFailed, isHere }: VideoStatusProps) {
  const icon = (name: string) => <LmIcon icon={name} size="55%" />;
  if (hasFailed) return <span className={styles.status}>{icon(iconExclamationCircle)}</span>;
  if (isHere && !isSending) return <span className={styles.status}>{icon(iconVideoPlay)}</span>;
  return (
    <span className={styles.status}>
      <span className={styles.ring}>
        <FileProgress progress={progress ?? complete} shape="ring" />
      </span>
      {!isSending
        ? icon(progress?.isWorking ? iconVideoPause : iconDownload)
        : progress?.isPause
          ? icon(iconVideoUpload)
          : `${progress ? Math.ceil(progressPercent(progress)) : 0}%`}
    </span>
  );
}

/** The ring around a download that hasn't begun. */
const complete = new ProgressData({ loaded: 1, total: 1 });
