/** Handle of an upload or download that runs on a file worker. None of the three ever fails. */
export interface TransferTask {
  pause(): void;
  resume(): void;
  cancel(): void;
}
