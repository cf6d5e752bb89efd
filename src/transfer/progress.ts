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
