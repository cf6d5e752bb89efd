/*
 * Checks what becomes of calls that the server refuses until a second factor is given. Both tests
 * put the app at "/home", start a session without a WebSocket and have `msgPullByUser` refused,
 * which opens "/two_factor_auth". The refused calls stay pending while that page is open: an
 * accepted proof lets them go out again, and going back rejects them with the refusal.
 */
import { expect, test } from "./screenless";

test("calls that need a second factor wait for the one that the user gives", async ({
  ann,
  scriptedServer,
}) => {
  let attempts = 0;
  const server = await scriptedServer({
    msgPullByUser: () => (attempts < 2 ? 40000011 : {}),
    // Counts before it compares: the first proof makes `attempts` 1 and is refused, the second
    // makes it 2 and is accepted, and from then on `msgPullByUser` succeeds too.
    userTwoFactorAuthVerify: () => (++attempts < 2 ? 40000011 : {}),
  });
  const results = await ann.lab(async ({ session, api, base, dto }, backendUrl) => {
    base.nav.replaceAll("/home");
    await session.start(
      { appInfo: new api.AppInfo({ backendUrl }), connectWs: false },
      api.apiErrorHandler(() => {}),
    );
    const { msgPullByUser } = api.throwingApiClient;
    const calls = Promise.allSettled([msgPullByUser({}), msgPullByUser({})]);

    const page = await session.opened("/two_factor_auth");
    const { onVerify } = page.args as unknown as import("~/api").TwoFactorPageProps;
    const proof = dto.make(dto.UserTwoFactorAuthVerifySchema);
    await onVerify(proof);
    const openAfterMistake = base.nav.top === page;
    await onVerify(proof);
    const outcomes = (await calls).map(({ status }) => status);
    return { openAfterMistake, outcomes, top: base.nav.top?.name };
  }, server.url);

  expect(results).toEqual({
    openAfterMistake: true,
    outcomes: ["fulfilled", "fulfilled"],
    top: "/home",
  });
  // Two refused calls and one repeat of each make four; a repeat after the mistaken proof would
  // add more.
  expect(server.calls.filter((call) => call === "msgPullByUser")).toHaveLength(4);
});

test("who leaves the page gets the refusal", async ({ ann, scriptedServer }) => {
  const server = await scriptedServer({ msgPullByUser: 40000011 });
  const outcome = await ann.lab(async ({ session, api, base }, backendUrl) => {
    base.nav.replaceAll("/home");
    await session.start(
      { appInfo: new api.AppInfo({ backendUrl }), connectWs: false },
      api.apiErrorHandler(() => {}),
    );
    const call = api.throwingApiClient.msgPullByUser({}).catch(String);
    await session.opened("/two_factor_auth");
    base.nav.back();
    return call;
  }, server.url);
  expect(outcome).toBe("ApiError(code=40000011, msg=refused with 40000011)");
  expect(server.calls.filter((call) => call === "msgPullByUser")).toHaveLength(1);
});
