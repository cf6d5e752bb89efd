import { resolve } from "node:path";
import { firstModules } from "./first_screen.mjs";
import { isForBrowsers } from "./shared_threads.mjs";

/** What a file is made of, with all that it reaches by plain imports. */
const entries = {
  home: ["src/pages/splash/session_start.ts", "src/pages/home/HomePage.tsx"],
  chat: ["src/pages/chat/ChatPage.tsx"],
};
/** What these reach is wanted without the others too, and finds its file by itself. */
const apart = [...firstModules, "src/api/worker/main.ts", "src/transfer/worker/main.ts"];

/**
 * Puts the code of the home into one file, and that of a chat. Left to itself the build tool makes a file
 * of each few modules that the same pages share, and a phone far from the server asks for over a hundred.
 * @returns {import("vite").Plugin}
 */
export function joinedFiles() {
  const group = { debugName: "joined files", name: fileOf, includeDependenciesRecursively: false };
  const output = { codeSplitting: { groups: [group] } };
  return {
    name: "joined-files",
    apply: isForBrowsers,
    config: () => ({ build: { rolldownOptions: { output } } }),
  };
}

/** Of each build. @type {WeakMap<object, Map<string, string>>} */
const builds = new WeakMap();

/**
 * @param {string} id
 * @param {{ getModuleInfo(id: string): { importedIds: string[] } | null }} graph
 */
function fileOf(id, graph) {
  const files = builds.get(graph) ?? filesOf(graph);
  builds.set(graph, files);
  return files.get(id) || null;
}

/** @param {Parameters<typeof fileOf>[1]} graph */
function filesOf(graph) {
  const files = new Map();
  for (const [name, paths] of Object.entries({ "": apart, ...entries })) {
    const reached = new Set(paths.map((path) => resolve(path)));
    for (const id of reached) {
      for (const next of graph.getModuleInfo(id)?.importedIds ?? []) reached.add(next);
      if (!files.has(id)) files.set(id, name);
    }
  }
  return files;
}
