import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { contentPolicy } from "./scripts/content_policy.mjs";
import { firstScreenGuard } from "./scripts/first_screen.mjs";
import { joinedFiles } from "./scripts/joined_files.mjs";
import { lastingAssets } from "./scripts/lasting_assets.mjs";
import { sharedThreads } from "./scripts/shared_threads.mjs";

export default defineConfig(({ mode }) => ({
  // The folder works wherever a server offers it.
  base: "./",
  plugins: [
    react(),
    contentPolicy(),
    firstScreenGuard(),
    joinedFiles(),
    sharedThreads(),
    lastingAssets(),
  ],
  resolve: { alias: { "~": "/src" } },
  // Each browser test has a server of its own, so its pages learn the address when they open.
  define: mode === "test" ? { "import.meta.env.VITE_BACKEND_URL": "globalThis.backendUrl" } : {},
  worker: {
    format: "es",
    // What the page and one worker load only when they need it may be the daily work of another.
    rolldownOptions: { checks: { ineffectiveDynamicImport: false } },
  },
  // Where `npm run dev` looks for packages. One that it only finds as a thread starts reloads the page.
  optimizeDeps: { entries: ["*.html", "src/**/worker/*.ts", "!**/*.test.ts"] },
  build: { target: "chrome111", modulePreload: { polyfill: false } },
}));
