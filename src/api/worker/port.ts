import type { ApiUpdate, Encoded, FromWorker } from "~/api/messages";
import { oncePerTurn } from "~/base/debouncer";

/** Bytes in the message are moved, not copied: nobody here may use them afterwards. */
export function workerSendToUi(message: FromWorker): void {
  const data = "data" in message ? message.data : undefined;
  const records = Array.isArray(data) ? data : [data];
  const values = records.flatMap((record) =>
    record instanceof Uint8Array ? [record] : Object.values(record ?? {}),
  );
  const moved = values.flatMap((value) => (value instanceof Uint8Array ? [value.buffer] : []));
  postMessage(message, moved);
}

const PERIOD_MS = 425;
/** So many updates of a period leave at once. In a flood the others follow together when it ends. */
const AT_ONCE = 8;

let queue: Encoded<ApiUpdate>[] = [];
/** In this period; 0 while none runs. */
let sentCount = 0;

export function postWorkerUpdate(update: Encoded<ApiUpdate>): void {
  queue.push(update);
  sendSoon();
}

// Those of one turn leave together.
const sendSoon = oncePerTurn(() => {
  if (sentCount === 0) setTimeout(periodEnd, PERIOD_MS);
  if (sentCount >= AT_ONCE) return;
  sentCount += queue.length;
  workerSendToUi({ fn: "updates", data: queue });
  queue = [];
});

function periodEnd(): void {
  sentCount = 0;
  if (queue.length > 0) sendSoon();
}
