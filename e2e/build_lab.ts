/** Builds the lab once for all phones without a screen. */
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import { build } from "vite";
import type { TestProject } from "vitest/node";

declare module "vitest" {
  interface ProvidedContext {
    labUrl: string;
  }
}

export default async function buildLab(project: TestProject) {
  const outDir = await mkdtemp(join(tmpdir(), "e2e-lab-"));
  await build({
    mode: "test",
    logLevel: "error",
    // A list, since that goes before the aliases of the app.
    resolve: {
      alias: [{ find: "~/platform/browser", replacement: "/e2e/lab/screenless_platform" }],
    },
    build: {
      outDir,
      minify: false,
      lib: { entry: "e2e/lab/screenless.ts", formats: ["es"], fileName: "lab" },
    },
  });
  project.provide("labUrl", pathToFileURL(join(outDir, "lab.js")).href);
  return () => rm(outDir, { recursive: true });
}
