import { oneByOne } from "~/base/ordered";
import type { PhotoLibrary, Platform } from "~/platform";

const stored = new Map<string, string>();
const inTurn = oneByOne();

/** Stands in the place of the browser's. What is missing wants a browser, and so does a story about it. */
export const browserPlatform = {
  preferences: {
    read: (key) => stored.get(key),
    write: (key, text) => Boolean(stored.set(key, text)),
    remove: (key) => void stored.delete(key),
    listen: () => () => {},
  },
  describeDevice: async () => ({
    osVersion: "",
    model: "",
    name: "Node.js",
    screenWidth: 390,
    screenHeight: 844,
  }),
  photoLibrary: { clear() {} } as PhotoLibrary,
  audioOutputs: async () => [],
  workingFolderClear: async () => {},
  screenshotsAllow() {},
  listenToNetwork: () => () => {},
  freeNameTake: async (names) => names,
  inTurn: (_, task) => inTurn(task),
  listenToEnd: () => () => {},
  isInForeground: () => true,
  listenToForeground: () => () => {},
  notificationsClear: async () => {},
} satisfies Partial<Platform>;
