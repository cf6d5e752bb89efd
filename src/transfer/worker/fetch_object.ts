import { BoundedQueue } from "../../base/bounded_queue";
import { downloadsPerWorker } from "../limits";
import type { DownloadCalls, DownloadJob } from "../messages";
import type { Transfer } from "./transfer";
import { Watch } from "./watch";

type Bytes = Uint8Array<ArrayBuffer>;

const MAX_REFUSALS = 10;
const MAX_MISSING_ADDRESSES = 4;
const FIRST_REST_MS = 100;
const LONGEST_REST_MS = 5000;

class Refusal extends Error {}
class MissingAddress extends Error {}

/** One place for each request under way. A download that is paused or rests has none. */
const places = new BoundedQueue<string>(downloadsPerWorker);

const noTrouble = { refusals: 0, missingAddresses: 0, restMs: 0 };

/**
 * Brings what the server stores from `received` on, however often the connection breaks. A lost network
 * may take its time; a server that says no is believed after a while.
 */
export async function* fetchObject(
  { uri, storedSize }: DownloadJob,
  received: number,
  calls: DownloadCalls,
  transfer: Transfer,
): AsyncGenerator<Bytes> {
  let position = received;
  let trouble = noTrouble;
  while (position < storedSize) {
    await transfer.rest(trouble.restMs);
    await transfer.whenWorking();
    await places.put(uri);
    const { signal } = transfer;
    const watch = new Watch(signal);
    try {
      signal.throwIfAborted();
      const address = await calls.fileDownloadUrlGet({ uri, rangeStart: position });
      if (!address) throw new MissingAddress();
      const answer = await fetch(address.url, {
        method: address.method.toUpperCase(),
        headers: address.header,
        signal: watch.signal,
        cache: "no-store", // we keep a copy of our own
        credentials: "omit",
      });
      if (answer.status !== 200 && answer.status !== 206) throw new Refusal();

      let surplus = isWhole(answer, storedSize - position) ? position : 0;
      const reader = answer.body?.getReader();
      for (let next = await reader?.read(); next?.value; next = await reader?.read()) {
        watch.moved();
        const bytes = next.value.subarray(surplus);
        surplus -= next.value.length - bytes.length;
        if (bytes.length === 0) continue;
        trouble = noTrouble;
        position += bytes.length;
        yield bytes;
        if (position > storedSize) return; // the receiver finds that it is too much
      }
    } catch (error) {
      if (signal.aborted)
        trouble = noTrouble; // by a pause, or for good
      else if (error instanceof Refusal) trouble = { ...trouble, refusals: trouble.refusals + 1 };
      else if (error instanceof MissingAddress)
        trouble = { ...trouble, missingAddresses: trouble.missingAddresses + 1 };
    } finally {
      watch.end();
      await places.take();
    }
    const { refusals, missingAddresses, restMs } = trouble;
    if (refusals === MAX_REFUSALS || missingAddresses === MAX_MISSING_ADDRESSES) {
      throw new Error("too many retry");
    }
    trouble = { ...trouble, restMs: Math.min(2 * restMs || FIRST_REST_MS, LONGEST_REST_MS) };
  }
}

/**
 * Some servers answer with the whole although a part was asked for. Others put the part into the
 * address and think it the whole, so the length decides.
 */
function isWhole(answer: Response, expectedLength: number): boolean {
  return answer.status === 200 && Number(answer.headers.get("Content-Length")) !== expectedLength;
}
