/** The lab in a thread of Node. */
import * as rooms from "./rooms";

/** A function that a story wants to run here, and what it is given. */
export interface Run {
  readonly id: number;
  readonly source: string;
  readonly arg: unknown;
}

export interface RunEnd {
  readonly id: number;
  readonly result?: unknown;
  readonly error?: unknown;
}

addEventListener("message", async ({ data: { id, source, arg } }: MessageEvent<Run>) => {
  const answer = (end: Omit<RunEnd, "id">) => postMessage({ id, ...end });
  try {
    // biome-ignore lint/security/noGlobalEval: it comes from the story
    answer({ result: await globalThis.eval(`(${source})`)(rooms, arg) });
  } catch (error) {
    answer({ error });
  }
});
