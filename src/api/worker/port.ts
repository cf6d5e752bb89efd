import type { ApiUpdate, Encoded, FromWorker } from "~/api/messages";
import { oncePerTurn, throttled } from "~/base/debouncer";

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

let queue: Encoded<ApiUpdate>[] = [];

/** The first update after a quiet spell leaves at once, later ones as one message after each period. */
export function postWorkerUpdate(update: Encoded<ApiUpdate>): void {
  queue.push(update);
  sendSoon();
}

// Those of one turn leave together.
const sendSoon = oncePerTurn(
  throttled(() => {
    const updates = queue;
    queue = [];
    workerSendToUi({ fn: "updates", data: updates });
  }, PERIOD_MS),
);
