/*
 * A scripted server claims that there is more history but gives no position for the next request.
 * Loading must then report `hasMore: false`, or a phone could ask for the same page without end.
 */
import { expect, test } from "./screenless";

test("a page that names no place to go on from is the last one", async ({
  ann,
  scriptedServer,
}) => {
  const server = await scriptedServer({ msgPullByUser: { hasMore: true } });
  const outcome = await ann.lab(async ({ session, actions, store, api }, backendUrl) => {
    await session.start({ appInfo: new api.AppInfo({ backendUrl }), connectWs: false });
    actions.storeReducersRegister();
    return store.perform(new actions.RtcHistoryLoadAction({ userSeqIdBegin: 40n }));
  }, server.url);
  expect(outcome).toMatchObject({ ok: true, value: { hasMore: false } });
});
