import type { Bytes } from "~/base/bytes";
import { apiContext } from "./context";
import { workerSendToUi } from "./port";

/** Posts to the server and gives its answer. Anything but a success within the time fails. */
export function post(url: string, body: Bytes, timeoutMs: number): Promise<Bytes> {
  return apiContext().relayPosts
    ? postByDevice(url, body, timeoutMs)
    : postByFetch(url, body, timeoutMs);
}

/** A plain text is no reason for the browser to ask the server beforehand. */
const headers = { "content-type": "text/plain; charset=UTF-8" };

async function postByFetch(url: string, body: Bytes, timeoutMs: number): Promise<Bytes> {
  const signal = AbortSignal.timeout(timeoutMs);
  const answer = await fetch(url, { method: "POST", headers, body, signal });
  if (!answer.ok) throw new Error(`status ${answer.status}`);
  return new Uint8Array(await answer.arrayBuffer());
}

const relayed = new Map<number, (answer: Bytes | undefined) => void>();
let relayCounter = 0;

/** The device's own ways to the network are open to the interface thread alone. */
async function postByDevice(url: string, body: Bytes, timeoutMs: number): Promise<Bytes> {
  const id = ++relayCounter;
  const answer = await new Promise<Bytes | undefined>((resolve) => {
    relayed.set(id, resolve);
    workerSendToUi({ fn: "post", id, data: { url, headers, body, timeoutMs } });
  });
  if (!answer) throw new Error("the device got no answer");
  return answer;
}

export function relayedPostDone(id: number, answer: Bytes | undefined): void {
  relayed.get(id)?.(answer);
  relayed.delete(id);
}
