/*
 * Plays a second client that shows login codes, and lets Ann answer them in the app. Each code is
 * created by that client, scanned in Ann's name and then confirmed or refused through the app's
 * store. What the client learns is read from the status of the code.
 */
import { QrCodeLoginStatus } from "~/dto";
import { TestClient } from "../server/testing/client";
import { begin } from "./member";
import { expect, test } from "./screenless";

test("a client whose code Ann has scanned gets her one answer", async ({ server, ann }) => {
  await begin(ann);
  const desktop = new TestClient(server.url);
  await desktop.start();
  // Scanning goes straight to the server, without the app. Each call gives a fresh code, so the
  // refusal below doesn't touch the one that was allowed.
  const scannedCode = async () => {
    const { qrCodeSession } = await desktop.call("userLoginQrCodeCreate", {});
    await server.as(ann.phoneNumber).userLoginQrCodeScan({ qrCodeSession });
    return qrCodeSession;
  };
  const answer = (session: string, confirmLogin: boolean) =>
    ann.lab(
      async ({ actions, store }, given) => {
        const type = "QR_CODE_LOGIN_CONFIRM";
        const action = new actions.LoginConfirmAction({ ...given, type, isAutoLogin: true });
        return (await store.perform(action)).ok;
      },
      { session, confirmLogin },
    );
  const outcome = (qrCodeSession: string) =>
    desktop.call("userLoginQrCodeStatusGet", { qrCodeSession });

  const allowed = await scannedCode();
  expect(await answer(allowed, true)).toBe(true);
  const { userId, isAutoLogin } = (await outcome(allowed)).success.userAuthInfo;
  expect({ userId, isAutoLogin }).toEqual({ userId: ann.userId, isAutoLogin: true });

  const refused = await scannedCode();
  expect(await answer(refused, false)).toBe(true);
  // The first answer stands: a yes after the no fails, and the client still reads CANCEL below.
  expect(await answer(refused, true), "it is too late").toBe(false);
  expect((await outcome(refused)).status).toBe(QrCodeLoginStatus.CANCEL);
});
