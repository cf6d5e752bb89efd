/*
 * Takes the interface thread's messages and runs each in the worker. `initApi` and `callApi` are
 * answered under the id they came with, by a result or a failure; the others get no answer.
 * Nothing queues here: a message that waits doesn't hold up the next, so answers may leave in
 * another order.
 */
import { ApiError } from "~/api/api_error";
import {
  type CallFailure,
  type ClientConnectionStateChange,
  encoded,
  type FromWorker,
  type ToWorker,
} from "~/api/messages";
import * as dto from "~/dto";
import { callApiInWorker } from "./calls";
import { apiContext, updateApiContext } from "./context";
import { initApiInWorker } from "./init_api";
import { workerSendToUi } from "./port";
import { relayedPostDone } from "./post";

addEventListener("message", ({ data }: MessageEvent<ToWorker>) => void handle(data));
workerSendToUi({ fn: "ready" });

async function handle(message: ToWorker): Promise<void> {
  switch (message.fn) {
    case "initApi":
      return answer(message.id, async () => {
        const result = await initApiInWorker(message.data);
        return result && encoded(result);
      });
    case "callApi":
      return answer(message.id, () => callApiInWorker(message.data));
    case "reconnectApi":
      return apiContext().mainWs?.probe();
    case "updateClientConnectionState":
      return updateClientConnectionState(message.data);
    case "posted":
      return relayedPostDone(message.id, message.data);
  }
}

async function answer(
  id: number,
  run: () => Promise<Extract<FromWorker, { fn: "complete" }>["data"]>,
): Promise<void> {
  try {
    // Awaited inside the `try`, so that a failed run still answers its id.
    workerSendToUi({ fn: "complete", id, data: await run() });
  } catch (error) {
    workerSendToUi({ fn: "completeError", id, data: callFailure(error) });
  }
}

/**
 * Plain fields, since an error posted between threads loses its own class.
 */
function callFailure(error: unknown): CallFailure {
  if (error instanceof ApiError) return { code: error.code, msg: error.msg };
  const stackTrace = (error instanceof Error && error.stack) || "";
  return { description: String(error), stackTrace };
}

function updateClientConnectionState(change: ClientConnectionStateChange): void {
  // Kept even without a socket: the next one announces it on opening.
  updateApiContext({ clientConnectionState: dto.make(dto.ClientConnectionStateSchema, change) });
  apiContext().mainWs?.tellState();
}
