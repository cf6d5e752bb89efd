import { existsSync } from "node:fs";
import { join, resolve } from "node:path";

/**
 * Lets browsers keep the assets of a built app without asking again, as the README tells an organisation to.
 * Their names change with their content.
 * @returns {import("vite").Plugin}
 */
export function lastingAssets() {
  return {
    name: "lasting-assets",
    configurePreviewServer({ middlewares, config }) {
      const folder = resolve(config.root, config.build.outDir);
      middlewares.use(({ url = "" }, response, next) => {
        const [path = ""] = url.split("?");
        if (path.startsWith("/assets/") && existsSync(join(folder, path))) {
          response.setHeader("Cache-Control", "max-age=31536000, immutable");
        }
        next();
      });
    },
  };
}
