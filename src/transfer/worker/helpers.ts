import type { Bytes } from "~/base/bytes";
import {
  doTask,
  type HelperAnswer,
  type HelperRequest,
  type HelperTask,
  type HelperWork,
} from "./helper_work";
import { RunningHash } from "./running_hash";

/** Smaller files are through before a thread would have started. */
const BIG_SIZE = 16 * 1024 * 1024;

/**
 * Of one file worker, whatever it moves at the same time. Each takes one of the few memories for digests
 * that a page gets.
 */
const MAX_HELPERS = 3;
let helperCount = 0;

/** Messages between threads pile up when nobody waits for answers. */
const MAX_PIECES_ON_THE_WAY = 16;

interface PassingHash {
  /** The bytes may be gone afterwards. */
  update(bytes: Bytes): unknown;
  digest(): string | Promise<string>;
}

interface PendingWork {
  complete(result: unknown): void;
  fail(error: Error): void;
}

/** Threads that share the heavy work on one file. A small file has none, nor has one too many. */
export class Helpers {
  private readonly helpers: readonly Helper[];

  constructor(fileSize: number, count: number) {
    const length = fileSize < BIG_SIZE ? 0 : Math.min(count, MAX_HELPERS - helperCount);
    helperCount += length;
    this.helpers = Array.from({ length }, () => new Helper());
  }

  /** Done by the one with the least to do, or else right here. */
  run<Name extends keyof HelperWork>(
    name: Name,
    ...args: Parameters<HelperWork[Name]>
  ): ReturnType<HelperWork[Name]>;
  async run(name: keyof HelperWork, ...args: unknown[]): Promise<unknown> {
    const task = { name, args };
    for (;;) {
      const { idlest } = this;
      if (!idlest) return doTask(task);
      try {
        return await idlest.run(task);
      } catch (error) {
        if (!idlest.isMissing) throw error;
      }
    }
  }

  /** A digest of what passes by, made by a single helper. */
  async runningHash(algorithm: string): Promise<PassingHash> {
    const helper = this.idlest;
    try {
      await helper?.run({ name: "digestBegin", args: [algorithm] });
    } catch (error) {
      if (!helper?.isMissing) throw error;
    }
    if (!helper || helper.isMissing) return RunningHash.of(algorithm);
    const onTheWay: Promise<unknown>[] = [];
    return {
      update: async (bytes) => {
        onTheWay.push(helper.run({ name: "digestAdd", args: [bytes] }));
        if (onTheWay.length > MAX_PIECES_ON_THE_WAY) await onTheWay.shift();
      },
      digest: async () => {
        await Promise.all(onTheWay);
        return (await helper.run({ name: "digestEnd", args: [] })) as string;
      },
    };
  }

  private get idlest(): Helper | undefined {
    const [idlest] = this.helpers
      .filter(({ isMissing }) => !isMissing)
      .toSorted((a, b) => a.pending.size - b.pending.size);
    return idlest;
  }

  /** What they were doing is never answered. */
  end(): void {
    helperCount -= this.helpers.length;
    for (const { thread } of this.helpers) thread.terminate();
  }
}

class Helper {
  readonly thread = new Worker(new URL("./helper_main.ts", import.meta.url), {
    type: "module",
    name: "files",
  });
  readonly pending = new Map<number, PendingWork>();
  /** Without a network its script may not come. Whatever it does fails by an answer. */
  isMissing = false;
  private lastId = 0;

  constructor() {
    this.thread.onmessage = ({ data }: MessageEvent<HelperAnswer>) => {
      const { id, result, failure } = data;
      const work = this.pending.get(id);
      this.pending.delete(id);
      if (failure === undefined) work?.complete(result);
      else work?.fail(new Error(failure));
    };
    this.thread.onerror = ({ message }) => {
      this.isMissing = true;
      for (const { fail } of this.pending.values()) fail(new Error(message));
    };
  }

  run(task: HelperTask): Promise<unknown> {
    return new Promise((complete, fail) => {
      const id = ++this.lastId;
      this.pending.set(id, { complete, fail });
      const request: HelperRequest = { ...task, id };
      const moved = task.args.flatMap((arg) => (arg instanceof Uint8Array ? arg.buffer : []));
      this.thread.postMessage(request, moved);
    });
  }
}
