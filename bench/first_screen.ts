import { setTimeout as delay } from "node:timers/promises";
import { gzipSync } from "node:zlib";
import type { Page, Response } from "@playwright/test";
import { signedInBefore } from "../e2e/signed_in_before";
import type { Bench, Figure } from "./tools/bench";

/** A phone opens the app: what it loads, and how long it takes, until there is something to tap. */
export default async function* firstScreen(bench: Bench): AsyncIterable<Figure> {
  const fresh = await bench.phone({ slowdown: 4 });
  const freshCode = codeOf(fresh.page);
  const start = performance.now();
  await fresh.page.goto("/");
  await fresh.page.getByRole("button").or(fresh.page.getByRole("textbox")).first().waitFor();
  const ms = performance.now() - start;
  yield { name: "scripts and styles, compressed", value: await freshCode(), unit: "kB" };
  yield { name: "time, on a processor 4 times slower", value: ms, unit: "ms" };

  const member = await bench.phone();
  await signedInBefore(member);
  const memberCode = codeOf(member.page);
  await member.page.goto("/");
  await member.page.locator("li[aria-posinset]").first().waitFor();
  await delay(2000);
  yield { name: "the same, until 2 s after the first chat", value: await memberCode(), unit: "kB" };
}

/** How many kB of code a page has loaded from now on, its workers included, each file once. */
function codeOf(page: Page): () => Promise<number> {
  const files = new Map<string, Response>();
  page.on("response", (response) => {
    const isNew = response.ok() && !files.has(response.url()); // threads share files with the page
    if (isNew && /\.(js|css)$/.test(response.url())) files.set(response.url(), response);
  });
  return async () => {
    const bodies = await Promise.all([...files.values()].map((response) => response.body()));
    return bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) / 1000;
  };
}
