/** Browser tests tell stories about people: `test("…", async ({ server, ann, bob }) => …)`. */
import { type Browser, test as base, type TestInfo } from "@playwright/test";
import { type LocalServer, startServer } from "../server";
import { Phone } from "./phone";

export { expect } from "@playwright/test";

interface People {
  readonly ann: Phone;
  readonly bob: Phone;
  readonly cat: Phone;
}

export const test = base.extend<People & { server: LocalServer }>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the needs of a fixture off it
  server: async ({}, use) => {
    const server = await startServer();
    await use(server);
    await server.stop();
  },
  ann: person("张三", "13800138001"),
  bob: person("李四", "13800138002"),
  cat: person("王五", "13800138003"),
});

function person(name: string, phoneNumber: string) {
  return async (
    { browser, server }: { browser: Browser; server: LocalServer },
    use: (phone: Phone) => Promise<void>,
    testInfo: TestInfo,
  ) => {
    const phone = await Phone.of(name, phoneNumber, browser, server);
    await use(phone);
    await phone.context.close();
    const [error] = phone.uncaughtErrors;
    if (phone.log.length > 0 && (error || testInfo.status !== testInfo.expectedStatus)) {
      await testInfo.attach(`${name}'s console`, { body: phone.log.join("\n") });
    }
    if (error) throw error;
  };
}
