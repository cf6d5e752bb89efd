import { gzipSync } from "node:zlib";
import type { Response } from "@playwright/test";
import type { Bench, Figure } from "./tools/bench";

/** A fresh phone opens the app: what it loads, and how long it takes, until there is something to tap. */
export default async function* firstScreen(bench: Bench): AsyncIterable<Figure> {
  const { page } = await bench.phone({ slowdown: 4 });
  const code: Response[] = [];
  page.on("response", (response) => {
    if (["script", "stylesheet"].includes(response.request().resourceType())) code.push(response);
  });
  const start = performance.now();
  await page.goto("/");
  await page.getByRole("button").or(page.getByRole("textbox")).first().waitFor();
  const ms = performance.now() - start;

  const bodies = await Promise.all(code.map((response) => response.body()));
  const bytes = bodies.reduce((sum, body) => sum + gzipSync(body).length, 0);
  yield { name: "scripts and styles, compressed", value: bytes / 1000, unit: "kB" };
  yield { name: "time, on a processor 4 times slower", value: ms, unit: "ms" };
}
