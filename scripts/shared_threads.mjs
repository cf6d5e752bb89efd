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
    transformIndexHtml(_, { bundle = {} }) {
      const attrs = { name: "thread-files", content: filesOfThreads(bundle).join(" ") };
      return [{ tag: "meta", attrs, injectTo: "head" }];
    },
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
 * Whatever runs in threads alone. The page finds their names in its head, and fetches them ahead.
 * @param {import("rolldown").OutputBundle} bundle
 */
function filesOfThreads(bundle) {
  const files = Object.values(bundle);
  const ofPages = new Set(
    files.filter((file) => file.type === "chunk" && file.isEntry && !file.name.startsWith(prefix)),
  );
  for (const file of ofPages) {
    const next = file.type === "chunk" ? [...file.imports, ...file.dynamicImports] : [];
    for (const name of next) if (bundle[name]) ofPages.add(bundle[name]);
  }
  return files
    .filter((file) => !ofPages.has(file) && /\.(js|wasm)$/.test(file.fileName))
    .map(({ fileName }) => fileName);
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
