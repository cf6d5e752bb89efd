import type { FromWorker } from "../messages";

const ready: FromWorker = { fn: "ready" };
postMessage(ready);
