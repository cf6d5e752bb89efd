import { defineConfig } from "vitest/config";
import { alias } from "./vite.config";

export default defineConfig({
  resolve: { alias },
  test: { include: ["{src,server,scripts}/**/*.test.ts"], silent: "passed-only" },
});
