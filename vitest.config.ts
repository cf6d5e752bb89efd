import { defineConfig } from "vitest/config";

export default defineConfig({
  resolve: { alias: { "~": "/src" } },
  test: { include: ["{src,server,scripts}/**/*.test.ts"], silent: "passed-only" },
});
