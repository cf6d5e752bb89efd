/** What helpers can do for a file worker. */
import type { Bytes } from "~/base/bytes";
import { makeChunk } from "./make_chunk";
import { release } from "./pieces";
import { digestOf, RunningHash } from "./running_hash";

/** Of what is handed to this thread piece by piece. */
let passing: RunningHash | undefined;

const helperWork = {
  makeChunk,
  digestOf,

  async digestBegin(algorithm: string) {
    passing = await RunningHash.of(algorithm);
  },

  async digestAdd(bytes: Bytes) {
    passing?.update(bytes);
    release(bytes);
  },

  async digestEnd() {
    return passing?.digest() ?? "";
  },
};
export type HelperWork = typeof helperWork;

export interface HelperTask {
  readonly name: keyof HelperWork;
  readonly args: readonly unknown[];
}

export type HelperRequest = HelperTask & { readonly id: number };

export interface HelperAnswer {
  /** That of the request. */
  readonly id: number;
  readonly result?: unknown;
  readonly failure?: string;
}

export function doTask({ name, args }: HelperTask): Promise<unknown> {
  const work: (...args: never[]) => Promise<unknown> = helperWork[name];
  return work(...(args as never[]));
}
