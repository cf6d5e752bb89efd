import { BoundedQueue } from "~/base/bounded_queue";
import type { Bytes } from "~/base/bytes";
import { downloadsPerWorker } from "~/transfer/limits";
import type { DownloadCalls, DownloadJob } from "~/transfer/messages";
import { ServerRefusal } from "./server_refusal";
import { takePlace } from "./take_place";
import type { Transfer } from "./transfer";
import { Watch } from "./watch";

const MAX_REFUSALS = 10;
const MAX_MISSING_ADDRESSES = 4;
const FIRST_REST_MS = 100;
const LONGEST_REST_MS = 5000;

class MissingAddress extends Error {}

/** One place for each request under way. A download that is paused or rests has none. */
const places = new BoundedQueue<string>(downloadsPerWorker);

/**
 * Brings what the server stores from `received` on, however often the connection breaks. An empty piece
 * tells of each break.
 */
export async function* fetchObject(
  job: DownloadJob,
  received: number,
  calls: DownloadCalls,
  transfer: Transfer,
): AsyncGenerator<Bytes> {
  let position = received;
  let patience = new Patience();
  while (position < job.storedSize) {
    await transfer.rest(patience.restMs);
    await transfer.whenWorking();
    const { signal } = transfer;
    const placed = places.put(job.uri);
    try {
      await transfer.waitFor(placed);
      for await (const bytes of fetchOnce(job, position, calls, signal)) {
        patience = new Patience();
        position += bytes.length;
        yield bytes;
        if (position > job.storedSize) return; // the receiver finds that it is too much
      }
      patience.wear();
    } catch (error) {
      if (signal.aborted)
        patience = new Patience(); // by a pause, or for good
      else patience.wear(error);
    } finally {
      void placed.then(() => places.take());
    }
    yield new Uint8Array(); // the next connection may take its time
  }
}

/** A lost network may take its time; a server that says no is believed after a while. */
class Patience {
  restMs = 0;
  private refusals = 0;
  private missingAddresses = 0;

  /** Fails when there is none left. */
  wear(error?: unknown): void {
    if (error instanceof ServerRefusal) this.refusals++;
    if (error instanceof MissingAddress) this.missingAddresses++;
    if (this.refusals === MAX_REFUSALS || this.missingAddresses === MAX_MISSING_ADDRESSES) {
      throw new Error("too many retry");
    }
    this.restMs = Math.min(2 * this.restMs || FIRST_REST_MS, LONGEST_REST_MS);
  }
}

/** What one request gives, which may be less than all. */
async function* fetchOnce(
  { uri, storedSize, isPatient }: DownloadJob,
  position: number,
  calls: DownloadCalls,
  signal: AbortSignal,
): AsyncGenerator<Bytes> {
  const leavePlace = await takePlace(storedSize - position, isPatient, signal);
  const watch = new Watch(signal);
  try {
    signal.throwIfAborted();
    watch.expectMore();
    const address = await calls.fileDownloadUrlGet({ uri, rangeStart: position });
    if (!address) throw new MissingAddress();
    const answer = await fetch(address.url, {
      method: address.method.toUpperCase(),
      headers: address.header,
      signal: watch.signal,
      cache: "no-store", // we keep a copy of our own
      credentials: "omit",
      priority: "low", // where connections are few, what the app asks the server goes first
    });
    if (answer.status !== 200 && answer.status !== 206) throw new ServerRefusal();

    let surplus = isWhole(answer, storedSize - position) ? position : 0;
    for await (const received of answer.body ?? []) {
      watch.expectMore();
      const bytes = received.subarray(surplus);
      surplus -= received.length - bytes.length;
      if (bytes.length > 0) yield bytes;
    }
  } finally {
    watch.end();
    leavePlace();
  }
}

/**
 * Some servers answer with the whole although a part was asked for. Others put the part into the
 * address and think it the whole, so the length decides.
 */
function isWhole(answer: Response, expectedLength: number): boolean {
  return answer.status === 200 && Number(answer.headers.get("Content-Length")) !== expectedLength;
}
