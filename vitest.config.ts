import { defineConfig } from "vitest/config";

export default defineConfig({
  resolve: { alias: { "~": "/src" } },
  test: {
    silent: "passed-only",
    // Only what fails waits that long, and a busy machine is no failure.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    projects: [
      {
        extends: true,
        test: { name: "parts", include: ["{src,server,scripts}/**/*.test.ts"] },
      },
      {
        extends: true,
        test: {
          name: "stories",
          include: ["e2e/**/*.test.ts"],
          globalSetup: "e2e/build_lab.ts",
          expect: { poll: { timeout: 30_000 } },
        },
      },
    ],
  },
});
