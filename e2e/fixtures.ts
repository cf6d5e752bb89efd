/** Browser tests tell stories about people: `test("…", async ({ server, ann, bob }) => …)`. */
import { type Browser, test as base, type TestInfo } from "@playwright/test";
import { type LocalServer, type ServerOptions, startServer } from "../server";
import { glidesAwait } from "./on_screen";
import type { Owner } from "./person";
import { Phone } from "./phone";
import { toastsNote } from "./toasts";

export { expect } from "@playwright/test";

/**
 * Extending the record obliges the cast to have one phone for each owner.
 */
interface Cast extends Record<Owner, Phone> {
  server: LocalServer;
  /** For a server that is set up in another way: `test.use({ serverSettings: { … } })`. */
  serverSettings: ServerOptions["settings"];
}

/**
 * Fixtures are set up only for tests that name them, so a story without Bob opens no phone for
 * him.
 */
export const test = base.extend<Cast>({
  serverSettings: [{}, { option: true }],
  server: async ({ serverSettings: settings }, use, testInfo) => {
    const log: string[] = [];
    const server = await startServer({ log: (line) => log.push(line), settings });
    await use(server);
    await server.stop();
    // The log is gathered in every run but attached only when the test did not end as expected.
    if (hasFailed(testInfo)) await showLog(testInfo, "the server's log", log);
  },
  // This prepares the built-in page only. The phones of the cast have browser contexts of their
  // own and do not pass through here.
  page: async ({ page }, use) => {
    await toastsNote(page);
    await glidesAwait(page);
    await use(page);
  },
  ann: phoneOf("ann"),
  bob: phoneOf("bob"),
  cat: phoneOf("cat"),
});

function phoneOf(owner: Owner) {
  return async (
    { browser, server }: { browser: Browser; server: LocalServer },
    use: (phone: Phone) => Promise<void>,
    testInfo: TestInfo,
  ) => {
    const phone = await Phone.of(owner, await browser.newContext(), server);
    await use(phone);
    // Closing comes before the errors are read, so one thrown up to that moment still counts.
    await phone.context.close();
    const [error] = phone.uncaughtErrors;
    if (error || hasFailed(testInfo)) await showLog(testInfo, `${owner}'s console`, phone.log);
    // An uncaught error in the page fails even a story whose steps all passed. The console is
    // attached first, because throwing ends this function.
    if (error) throw error;
  };
}

function hasFailed({ status, expectedStatus }: TestInfo) {
  return status !== expectedStatus;
}

async function showLog(testInfo: TestInfo, name: string, lines: readonly string[]) {
  if (lines.length > 0) await testInfo.attach(name, { body: lines.join("\n") });
}
