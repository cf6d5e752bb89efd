import { basename, dirname, resolve } from "node:path";

const prefix = "thread_";

/**
 * Whether a build makes pages. Tests without a screen, and benchmarks, build the app for Node.
 * @param {import("vite").UserConfig} config
 * @param {import("vite").ConfigEnv} env
 */
export function isForBrowsers({ build }, { command }) {
  return command === "build" && !build?.lib && !build?.ssr;
}

/**
 * Builds threads together with the page, so that both load the same files for what they share, such as the
 * protocol. By itself the build tool would give each thread a copy of its own.
 * @returns {import("vite").Plugin}
 */
export function sharedThreads() {
  return {
    name: "shared-threads",
    apply: isForBrowsers,
    enforce: "pre",
    config: () => ({ build: { modulePreload: { resolveDependencies: announcedFiles } } }),
    transform(code, id) {
      if (!code.includes("new Worker(")) return null;
      return code.replace(
        /(new Worker\()new URL\("([^"]+)", import\.meta\.url\)/g,
        (_, start, path) => {
          const name = prefix + basename(path, ".ts");
          const file = {
            type: /** @type {const} */ ("chunk"),
            id: resolve(dirname(id), path),
            name,
          };
          return `${start}import.meta.ROLLUP_FILE_URL_${this.emitFile(file)}`;
        },
      );
    },
  };
}

/**
 * What a page fetches along with a file that it wants later. A thread has no document to ask for that.
 * @param {string} _
 * @param {string[]} files
 * @param {{ hostId: string }} importer
 */
function announcedFiles(_, files, { hostId }) {
  return basename(hostId).startsWith(prefix) ? [] : files;
}
