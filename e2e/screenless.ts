/**
 * Stories in which nobody looks at a screen, keeps anything on a device or moves files. They run in
 * Node, which takes a fraction of the time: `test("…", async ({ server, ann, bob }) => …)`.
 */
import { test as base, inject } from "vitest";
import { type LocalServer, startServer } from "../server";
import type { Owner } from "./person";
import { ScreenlessPhone } from "./screenless_phone";
import { type Script, type ScriptedServer, startScriptedServer } from "./scripted_server";

export { expect } from "vitest";
export type { ScreenlessPhone as Phone } from "./screenless_phone";

interface Cast extends Record<Owner, ScreenlessPhone> {
  server: LocalServer;
  /** Starts a server that says what the local server never would. */
  scriptedServer: (script: Script) => Promise<ScriptedServer>;
}

export const test = base.extend<Cast>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the needs of a fixture off it
  server: async ({}, use) => {
    const server = await startServer();
    await use(server);
    await server.stop();
  },
  // biome-ignore lint/correctness/noEmptyPattern: as above
  scriptedServer: async ({}, use) => {
    const servers: ScriptedServer[] = [];
    await use(async (script) => {
      const server = await startScriptedServer(script);
      servers.push(server);
      return server;
    });
    for (const server of servers) server.stop();
  },
  ann: phoneOf("ann"),
  bob: phoneOf("bob"),
  cat: phoneOf("cat"),
});

function phoneOf(owner: Owner) {
  return async (
    { server }: { server: LocalServer },
    use: (phone: ScreenlessPhone) => Promise<void>,
  ) => {
    const phone = new ScreenlessPhone(owner, server, inject("labUrl"));
    await use(phone);
    await phone.end();
    console.log(`${owner}'s console:`, ...phone.log.map((line) => `\n  ${line}`)); // shown when it failed
    const [error] = phone.uncaughtErrors;
    if (error) throw error;
  };
}
