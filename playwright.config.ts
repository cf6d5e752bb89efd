import { rmSync } from "node:fs";
import { availableParallelism, tmpdir } from "node:os";
import { join } from "node:path";
import { defineConfig } from "@playwright/test";
import { phoneDevice } from "./e2e/phone";
import { findChromium } from "./scripts/chromium.mjs";

// A run empties its folder first: one for each, so that several can go on side by side. The runner's
// workers read this file too and find the name there. Only what has failed is worth keeping.
if (!process.env.E2E_RESULTS) {
  const folder = join(tmpdir(), `e2e-results-${process.pid}`);
  process.env.E2E_RESULTS = folder;
  process.on("exit", (code) => {
    if (code === 0) rmSync(folder, { recursive: true, force: true });
  });
}

const calls = /(call|meeting)_\w+\.spec\.ts$/;

export default defineConfig({
  testDir: "e2e",
  outputDir: process.env.E2E_RESULTS,
  globalSetup: "./e2e/serve_pages.ts",
  fullyParallel: true,
  projects: [
    { name: "pages", testMatch: "*.spec.ts", testIgnore: calls },
    // Up to three phones send and show pictures, which takes as many cores.
    { name: "calls", testMatch: calls, workers: Math.ceil(availableParallelism() / 3) },
  ],
  // Only what fails waits that long, and a busy machine is no failure.
  timeout: 120_000,
  expect: { timeout: 30_000 },
  forbidOnly: Boolean(process.env.CI),
  // What passes only the second time is listed as flaky.
  retries: process.env.CI ? 1 : 0,
  reporter: "list",
  use: {
    launchOptions: {
      executablePath: findChromium(),
      // A microphone that hears a beep every second, and a camera that sees it.
      args: ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"],
    },
    baseURL: process.env.PAGES_URL,
    ...phoneDevice,
  },
});
