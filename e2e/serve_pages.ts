/** Builds the pages once for all browser tests, as users get them, and serves them meanwhile. */
import { mkdtemp, readFile, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build, type Plugin, preview } from "vite";

const pages = ["index.html", "gallery.html", "e2e/lab/index.html"];

export default async function servePages() {
  const outDir = await mkdtemp(join(tmpdir(), "e2e-pages-"));
  await Promise.all(pages.map((page) => buildPage(page, outDir)));
  const server = await preview({
    appType: "mpa",
    build: { outDir },
    preview: { port: 0 },
    plugins: [preludes(outDir)],
    logLevel: "warn",
  });
  process.env.PAGES_URL = server.resolvedUrls?.local[0];
  return async () => {
    await server.close();
    await rm(outDir, { recursive: true });
  };
}

/**
 * Each page by itself, so that the app is split into the same files as in a release, and one that
 * can't be built fails only the tests that open it.
 */
async function buildPage(page: string, outDir: string): Promise<void> {
  try {
    await build({
      mode: "test",
      logLevel: "error",
      build: {
        outDir,
        emptyOutDir: false,
        reportCompressedSize: false,
        // The type check reports these; the rest of a room can be tested meanwhile.
        rolldownOptions: { input: page, shimMissingExports: true },
      },
    });
  } catch (error) {
    console.error(`${page} could not be built.`, error);
  }
}

/** Whoever asks for a script may have another in front of it: `?prelude=…`. */
function preludes(outDir: string): Plugin {
  return {
    name: "preludes",
    configurePreviewServer({ middlewares }) {
      middlewares.use(async ({ url = "" }, response, next) => {
        const { pathname, searchParams } = new URL(url, "http://localhost");
        const prelude = searchParams.get("prelude");
        if (!prelude) return next();
        const script = await readFile(join(outDir, pathname), "utf8");
        response.setHeader("Content-Type", "text/javascript").end(`${prelude}\n${script}`);
      });
    },
  };
}
