import { relative, resolve } from "node:path";
import { gzipSync } from "node:zlib";

/** What a new user waits for. Each comes with all that it reaches by plain imports. */
export const firstModules = ["src/main.tsx", "src/pages/login/LoginPage.tsx"].map((path) =>
  resolve(path),
);
/** For compressed scripts. Raise it for what must show first, and for nothing else. */
const limit = 110_000;

/**
 * Fails a build of the app in which a careless import lets the first screen wait for what only later
 * ones need.
 * @returns {import("vite").Plugin}
 */
export function firstScreenGuard() {
  return {
    name: "first-screen-guard",
    apply: "build",
    generateBundle(_, bundle) {
      const chunks = Object.values(bundle).filter((file) => file.type === "chunk");
      const isApp = chunks.some(({ moduleIds }) => moduleIds.includes(firstModules[0] ?? ""));
      if (!isApp) return; // pages for tests may load what they like
      const loaded = new Set(
        chunks.filter(({ moduleIds }) => firstModules.some((id) => moduleIds.includes(id))),
      );
      for (const { imports } of loaded) {
        for (const chunk of chunks) if (imports.includes(chunk.fileName)) loaded.add(chunk);
      }
      const size = [...loaded].reduce((sum, { code }) => sum + gzipSync(code).length, 0);
      if (size <= limit) return;

      // The shortest way of plain imports to each module.
      const ways = new Map(firstModules.map((id) => [id, relative("", id)]));
      for (const [id, way] of ways) {
        for (const next of this.getModuleInfo(id)?.importedIds ?? []) {
          if (!ways.has(next)) ways.set(next, `${way} → ${relative("", next)}`);
        }
      }
      const largest = [...loaded]
        .flatMap(({ modules }) => Object.entries(modules))
        .filter(([id]) => !/node_modules\/(react|scheduler)/.test(id))
        .sort(([, a], [, b]) => b.renderedLength - a.renderedLength)
        .slice(0, 5)
        .map(([id, { renderedLength }]) => `\n${kilobytes(renderedLength)}: ${ways.get(id) ?? id}`);
      this.error(
        `The first screen loads ${kilobytes(size)} of compressed scripts; ${kilobytes(limit)} are allowed.` +
          ` Besides React these are its largest modules, and the imports that bring them:${largest.join("")}`,
      );
    },
  };
}

/** @param {number} bytes */
function kilobytes(bytes) {
  return `${Math.round(bytes / 1000)} kB`;
}
