/** The lab in a thread of Node. Files and all that shows want a browser. */
import type { Platform } from "~/platform";
import * as rooms from "./rooms";

const stored = new Map<string, string>();
const device: Partial<Platform> = {
  preferences: {
    read: (key) => stored.get(key),
    write: (key, text) => Boolean(stored.set(key, text)),
    remove: (key) => stored.delete(key),
  },
  describeDevice: async () => ({
    osVersion: "",
    model: "",
    name: "Node.js",
    screenWidth: 0,
    screenHeight: 0,
  }),
  workingFolderClear: async () => {},
  listenToNetwork: () => () => {},
  isInForeground: () => true,
  listenToForeground: () => () => {},
};
Object.assign(rooms.platform, device);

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
