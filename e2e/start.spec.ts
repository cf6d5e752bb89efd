/*
 * Runs the start script as a child process, opens the app in two pages of one browser context
 * under two host names, then interrupts the process and checks that its folder and second port are
 * gone.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync } from "node:fs";
import { createInterface } from "node:readline";
import { expect, test } from "@playwright/test";

test("npm start leads to the app, for two people in one browser", async ({ context }) => {
  // An even number from 20000 to 29998, so port + 1, which the last check probes, never is the
  // first port of another run.
  const port = 20_000 + 2 * Math.floor(Math.random() * 5_000);
  const start = spawn(process.execPath, ["scripts/start.mjs"], {
    env: { ...process.env, PORT: String(port) },
    stdio: ["ignore", "pipe", "inherit"],
  });
  // Listens before the kill, so an exit that comes early isn't missed.
  const ended = once(start, "exit");
  try {
    for await (const line of createInterface(start.stdout)) {
      if (line === `Ready: http://localhost:${port}`) break;
    }
    const [ann, bob] = [await context.newPage(), await context.newPage()];
    await ann.goto(`http://localhost:${port}`);
    await ann.getByRole("button", { name: "同意", exact: true }).click();
    await expect(ann.locator("[data-page='/login']")).toBeVisible();
    // Another person: what Ann agreed to doesn't count.
    await bob.goto(`http://127.0.0.1:${port}`);
    await expect(bob.getByRole("button", { name: "同意", exact: true })).toBeVisible();
  } finally {
    start.kill("SIGINT");
    await ended;
  }
  expect(existsSync(`node_modules/.start-${start.pid}`), "the built app is cleared up").toBe(false);
  await expect(fetch(`http://127.0.0.1:${port + 1}`)).rejects.toThrow();
});
