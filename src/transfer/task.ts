/** Handle of an upload or download that runs on a file worker. None of the three ever fails. */
export interface TransferTask {
  pause(): void;
  resume(): void;
  cancel(): void;
}

/** One handle for several transfers. More may join them. */
export function jointTask(tasks: readonly TransferTask[]): TransferTask {
  const allDo = (what: keyof TransferTask) => () => {
    for (const task of tasks) task[what]();
  };
  return { pause: allDo("pause"), resume: allDo("resume"), cancel: allDo("cancel") };
}
