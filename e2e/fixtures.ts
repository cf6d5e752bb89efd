/** Browser tests tell stories about people: `test("…", async ({ server, ann, bob }) => …)`. */
import { type Browser, test as base, type TestInfo } from "@playwright/test";
import { type LocalServer, startServer } from "../server";
import { Phone, type people } from "./phone";

export { expect } from "@playwright/test";

export const test = base.extend<Record<keyof typeof people, Phone> & { server: LocalServer }>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the needs of a fixture off it
  server: async ({}, use) => {
    const server = await startServer();
    await use(server);
    await server.stop();
  },
  ann: phoneOf("ann"),
  bob: phoneOf("bob"),
  cat: phoneOf("cat"),
});

function phoneOf(owner: keyof typeof people) {
  return async (
    { browser, server }: { browser: Browser; server: LocalServer },
    use: (phone: Phone) => Promise<void>,
    testInfo: TestInfo,
  ) => {
    const phone = await Phone.of(owner, await browser.newContext(), server);
    await use(phone);
    await phone.context.close();
    const [error] = phone.uncaughtErrors;
    if (phone.log.length > 0 && (error || testInfo.status !== testInfo.expectedStatus)) {
      await testInfo.attach(`${owner}'s console`, { body: phone.log.join("\n") });
    }
    if (error) throw error;
  };
}
