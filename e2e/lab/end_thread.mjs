import { once } from "node:events";

export const END = "end of the thread";

/**
 * Asks a thread to end between two of its tasks. Node crashes as a whole when `terminate` cuts one off
 * that is just about to pack or unpack something.
 *
 * @param {import("node:worker_threads").Worker} thread
 */
export async function endThread(thread) {
  if (thread.threadId < 0) return; // it has ended by itself
  thread.postMessage(END);
  await once(thread, "exit");
}
