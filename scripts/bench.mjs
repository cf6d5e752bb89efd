// `npm run bench`. Benchmarks are built first, so that they measure what users run.
import { rmSync } from "node:fs";
import { install } from "./install.mjs";

install();
const { build } = await import("vite");
// Below the packages, which the built file looks for on its way up.
const outDir = `node_modules/.bench-${process.pid}`;
process.on("exit", () => rmSync(outDir, { recursive: true, force: true }));
await build({ logLevel: "warn", build: { ssr: "bench/run.ts", outDir, copyPublicDir: false } });
await import(`../${outDir}/run.js`);
