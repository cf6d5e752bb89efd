import { fileSizeFormat } from "~/base/file_size";
import { record } from "~/base/record";

/** How far a transfer is. A failed one is both `isFailed` and `isCancel`. */
export class ProgressData extends record("ProgressData", {
  loaded: 0,
  total: 0,
  bytesPerSec: 0,
  isWorking: false,
  isPause: false,
  isSuccessful: false,
  isFailed: false,
  isCancel: false,
}) {}

export type ProgressListener = (progress: ProgressData) => void;

/** From 0 to 100, whatever the figures: a total that isn't known yet is 0. */
export function progressPercent({ loaded, total }: ProgressData): number {
  return total > 0 ? Math.min(100, Math.max(0, (loaded / total) * 100)) : 0;
}

/** "1.5 MB / 20.0 MB" */
export function progressSizes({ loaded, total }: ProgressData): string {
  return `${fileSizeFormat(loaded)} / ${fileSizeFormat(total)}`;
}
