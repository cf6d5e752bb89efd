/*
 * Draws the row that uploads and downloads share. The flags in the progress are first reduced to
 * one state, and that state then picks the words, the style, what a tap does and which buttons
 * appear. The row keeps no state of its own: taps go to the task, and removal and retry to the
 * callbacks.
 */
import { fileSizeFormat } from "~/base/file_size";
import { FileTypeIcon } from "~/common/FileTypeIcon";
import { IconButton } from "~/common/IconButton";
import { iconClose, iconRefresh } from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize, scaledSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { type ProgressData, progressSizes } from "~/transfer/progress";
import type { TransferTask } from "~/transfer/task";
import { NameLines } from "~/widgets/NameLines";
import { TapRow } from "~/widgets/TapRow";
import styles from "./TransferItem.module.css";

type TransferState =
  | "preparing"
  | "working"
  | "paused"
  | "successful"
  | "failed"
  /** All of it has moved, and is put into its place. */
  | "processing";

interface TransferItemProps {
  readonly name?: string;
  readonly mimeType?: string;
  readonly progress?: ProgressData;
  readonly task?: TransferTask;
  /** What each state is called. While it works, that tells how fast. */
  readonly words: Readonly<Record<TransferState, string>>;
  /**
   * The result is ignored, so an async function that asks a question first fits as well.
   */
  readonly onRemove: () => unknown;
  /** For one that has failed. */
  readonly onRetry?: () => void;
}

/** A file on its way up or down. A tap holds it, and another one lets it go on. */
export function TransferItem(props: TransferItemProps) {
  const { name = "", mimeType, progress, task, words, onRemove, onRetry } = props;
  const state = transferState(progress);
  const taps = { working: () => task?.pause(), paused: () => task?.resume() };
  // Only these two states react to a tap. If there is no task yet, the optional call in taps does
  // nothing.
  const onTap = state === "working" || state === "paused" ? taps[state] : undefined;
  return (
    <TapRow
      onTap={onTap}
      buttons={<TransferButtons state={state} onRemove={onRemove} onRetry={onRetry} />}
    >
      <FileTypeIcon mimeType={mimeType} fileName={name} size={scaledSize(48)} />
      <NameLines
        name={name}
        detail={
          <span className={styles.detail}>
            {progress && state !== "preparing" && <span>{sizesOf(progress)}</span>}
            <span className={styles[state]}>{words[state]}</span>
          </span>
        }
      />
    </TapRow>
  );
}

interface TransferButtonsProps extends Pick<TransferItemProps, "onRemove" | "onRetry"> {
  readonly state: TransferState;
}

/**
 * While something is moving, a loading icon takes the place of the buttons. A running transfer
 * therefore has to be paused before it can be removed here.
 */
function TransferButtons({ state, onRemove, onRetry }: TransferButtonsProps) {
  const { t } = useTranslation("common");
  const [size, className] = [scaledFontSize(24), styles.button];
  const isAtRest = state === "paused" || state === "successful" || state === "failed";
  if (!isAtRest) {
    return (
      <span className={styles.button}>
        <LoadingIcon size={size} />
      </span>
    );
  }
  // A paused transfer is still unfinished, so its button says cancel; for a finished or failed one
  // it says remove.
  const removeLabel = state === "paused" ? t("common.cancel", "取消") : t("common.remove", "移除");
  return (
    <span className={styles.buttons}>
      {state === "failed" && onRetry && (
        <IconButton
          {...{ size, className }}
          icon={iconRefresh}
          label={t("common.retry", "重试")}
          onTap={onRetry}
        />
      )}
      <IconButton {...{ size, className }} icon={iconClose} label={removeLabel} onTap={onRemove} />
    </span>
  );
}

/**
 * The order decides when several flags are set: one that is both successful and paused counts as
 * successful. Pause also comes before the check of the total, so a transfer paused early shows as
 * paused and can be resumed.
 */
function transferState(progress: ProgressData | undefined): TransferState {
  if (progress?.isSuccessful) return "successful";
  if (progress?.isFailed) return "failed";
  if (progress?.isPause) return "paused";
  // No progress, or a total that is missing or 0, means preparing.
  if (!progress?.total) return "preparing";
  // With a total known and no other flag set, a transfer that isn't working is processing.
  return progress.isWorking ? "working" : "processing";
}

/**
 * At the end the total alone is enough. Before that, progressSizes words the sizes from the whole
 * progress.
 */
function sizesOf(progress: ProgressData): string {
  const { isSuccessful, isFailed, total } = progress;
  return isSuccessful || isFailed ? fileSizeFormat(total) : progressSizes(progress);
}
