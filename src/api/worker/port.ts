import type { ApiUpdate, Encoded, FromWorker } from "../messages";

/** Bytes in the message are moved, not copied: nobody here may use them afterwards. */
export function workerSendToUi(message: FromWorker): void {
  const data = "data" in message ? message.data : undefined;
  const values = data instanceof Uint8Array ? [data] : Object.values(data ?? {});
  const moved = values.flatMap((value) => (value instanceof Uint8Array ? [value.buffer] : []));
  postMessage(message, moved);
}

const PERIOD_MS = 425;

let queue: Encoded<ApiUpdate>[] = [];
let periodRuns = false;

/** The first update after a quiet spell leaves at once, later ones together after each period. */
export function postWorkerUpdate(update: Encoded<ApiUpdate>): void {
  queue.push(update);
  if (!periodRuns) startPeriod();
}

function startPeriod(): void {
  periodRuns = true;
  queueMicrotask(() => {
    const updates = queue;
    queue = [];
    for (const data of updates) workerSendToUi({ fn: "update", data });
  });
  setTimeout(() => {
    periodRuns = false;
    if (queue.length > 0) startPeriod();
  }, PERIOD_MS);
}
