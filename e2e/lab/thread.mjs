/**
 * Runs the app's code in a thread of Node, which finds there what browsers give to theirs. The threads
 * that it begins are of this kind too.
 */
import { format } from "node:util";
import { parentPort, Worker as Thread, workerData } from "node:worker_threads";
import { WebSocket as NodeSocket } from "ws";
import { END, endThread } from "./end_thread.mjs";

class WebSocket extends NodeSocket {
  /** @param {string} address */
  constructor(address) {
    super(address);
    this.on("error", () => {}); // in browsers none of them ends the thread
  }
}

/** @type {Set<Thread>} */
const threads = new Set();

class Worker {
  /** @type {((event: { data: unknown }) => void) | undefined} */
  onmessage;
  /** @type {((event: { message: string }) => void) | undefined} */
  onerror;
  /** @type {Thread | undefined} */
  thread;

  /**
   * @param {URL} url
   * @param {{ name: string }} options
   */
  constructor(url, { name }) {
    if (name === "files") return; // they want a browser, and here they never come
    const data = { ...workerData, url: url.href };
    this.thread = new Thread(new URL(import.meta.url), { workerData: data });
    threads.add(this.thread);
    this.thread.on("message", (data) => this.onmessage?.({ data }));
    this.thread.on("error", ({ message }) => this.onerror?.({ message }));
  }

  /** @type {Thread["postMessage"]} */
  postMessage(message, moved) {
    this.thread?.postMessage(message, moved);
  }

  terminate() {
    if (!this.thread) return;
    this.thread.removeAllListeners("message");
    void endThread(this.thread);
    threads.delete(this.thread);
  }
}

Object.assign(globalThis, {
  backendUrl: workerData.backendUrl,
  navigator: { language: "zh-CN", platform: "Node.js" },
  WebSocket,
  Worker,
  /** @type {(type: "message", listener: (event: { data: unknown }) => void) => void} */
  addEventListener: (_, listener) =>
    parentPort?.on("message", (data) => data !== END && listener({ data })),
  /** @type {Thread["postMessage"]} */
  postMessage: (message, moved) => parentPort?.postMessage(message, moved),
});
for (const type of /** @type {const} */ (["info", "warn", "error"])) {
  console[type] = (...args) => process.stdout.write(`${type}: ${format(...args)}\n`);
}
// biome-ignore lint/security/noGlobalEval: it comes from the test
globalThis.eval(workerData.prelude);

await import(workerData.url);

parentPort?.on("message", async (data) => {
  if (data !== END) return;
  await Promise.all([...threads].map(endThread));
  process.exit();
});
