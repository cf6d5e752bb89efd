/*
 * Checks what a running app tells the server about itself: the language, and whether it is in the
 * background and so wants offline pushes for new messages.
 */
import { expect, test } from "./fixtures";
import { begin } from "./member";

test("the server hears which language I read and whether I look at the app", async ({
  server,
  ann,
}) => {
  await begin(ann);
  await ann.lab(({ base }) => base.loadLanguage("en"));
  await expect
    .poll(() => server.asked("userDeviceUpdate").at(-1)?.userDeviceInfo.clientInfo)
    .toMatchObject({ clientLanguage: "en" });

  for (const visibilityState of ["hidden", "visible"] as const) {
    await ann.setVisibility(visibilityState);
    const offlinePushNewMessage = visibilityState === "hidden";
    // The value differs from step to step, so the latest update matches only once this step's own
    // has arrived.
    await expect
      .poll(() => server.asked("clientConnectionUpdate").at(-1))
      .toMatchObject({ connectionState: { offlinePushNewMessage } });
  }
});

test("who leaves the app before it has connected is away all the same", async ({ server, ann }) => {
  await ann.lab(() => {});
  await ann.setVisibility("hidden");
  await begin(ann);
  // The news may travel with any of the requests whose names begin alike, so the last of them
  // counts.
  const told = () =>
    server.requests.findLast(({ method }) => method.startsWith("clientConnection"))?.content;
  await expect.poll(told).toMatchObject({ connectionState: { offlinePushNewMessage: true } });
  expect(await ann.lab(({ store }) => store.currentState().uiGlobal.backgroundMode)).toBe(true);
});
