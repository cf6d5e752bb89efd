import { expect, test } from "./fixtures";

test("a call goes to the server and comes back", async ({ server, ann }) => {
  const name = await ann.lab(
    async ({ session, api }, [url, phone, password]) => {
      await session.signIn(url, phone, password);
      return String(api.sharedApiContext().appInfo.init.orgName);
    },
    [server.url, "+86" + ann.phoneNumber, ann.password] as const,
  );
  expect(name).toBe("星河科技");
});
