import type { Failure, FromWorker } from "~/transfer/messages";

interface PendingCall {
  complete(data: unknown): void;
  fail(error: Error): void;
}

/** A failure on the interface thread. It may go back there as it came. */
export class UiFailure extends Error {
  constructor(readonly failure: Failure) {
    super(failure.message);
  }
}

const pending = new Map<number, PendingCall>();
let callCounter = 0;

/** What the interface thread does for one task: `await calls.fileUploadPrepare({ … })`. */
export function callsToUi<Calls extends object>(taskId: number): Calls {
  return new Proxy({} as Calls, {
    get: (_, name: string) => (arg: unknown) => callUi(taskId, name, arg),
  });
}

function callUi(id: number, name: string, arg: unknown): Promise<unknown> {
  return new Promise((complete, fail) => {
    const callId = ++callCounter;
    pending.set(callId, { complete, fail });
    sendToUi({ fn: "call", id, data: { callId, name, arg } });
  });
}

export function callAnswered(callId: number, answer: { data: unknown } | { error: Failure }): void {
  const call = pending.get(callId);
  pending.delete(callId);
  if ("error" in answer) call?.fail(new UiFailure(answer.error));
  else call?.complete(answer.data);
}

export function sendToUi(message: FromWorker): void {
  postMessage(message);
}
