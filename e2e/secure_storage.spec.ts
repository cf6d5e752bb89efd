/*
 * Checks how the app keeps entries in the browser's `localStorage`, by running code inside the
 * page through `lab` and comparing it with the raw storage. The first tests write and read single
 * entries. The login information is one such entry, changed by reading it, altering it and writing
 * it back. Windows of one phone share the storage but not their memory, so two tests set them
 * against each other. The last test signs in and looks through what is left on the device.
 */
import type { LocalServer } from "../server";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import { Phone } from "./phone";

test("entries outlive the page, and nothing about them can be read off the device", async ({
  ann,
}) => {
  const stored = () => ann.page.evaluate(() => ({ ...localStorage }));
  const write = () =>
    ann.lab(({ api }) => api.deviceStorage.write("lm.theme", { theme: "蓝色", list: [1, null] }));

  expect(await write()).toBe(true);
  const [first] = Object.entries(await stored());
  expect(await write()).toBe(true);
  const [second, ...others] = Object.entries(await stored());
  expect(others).toEqual([]);
  expect(second?.[0]).toBe(first?.[0]);
  // The name has to stay the same for the entry to be found again, while the same value is
  // encrypted to a different text at the second write.
  expect(second?.[1]).not.toBe(first?.[1]);
  expect(JSON.stringify(await stored())).not.toMatch(/lm\.|theme|蓝/);

  await ann.page.reload();
  const read = () => ann.lab(({ api }) => api.deviceStorage.read("lm.theme"));
  expect(await read()).toEqual({ theme: "蓝色", list: [1, null] });
  await ann.page.evaluate((name) => localStorage.setItem(name, "damaged"), first?.[0] ?? "");
  expect(await read()).toBeUndefined();
});

test("of two writes that nobody waits for the later stays", async ({ ann }) => {
  const value = await ann.lab(({ api }) => {
    // A million characters take longer to encrypt than five. If the writes weren't kept in order,
    // the short one would be stored first and then overwritten by the long one.
    void api.deviceStorage.write("lm.theme", "a long one".repeat(100_000));
    void api.deviceStorage.write("lm.theme", "short");
    return api.deviceStorage.read("lm.theme");
  });
  expect(value).toBe("short");
});

test("a device that is full refuses, and what was there stays", async ({ ann }) => {
  const result = await ann.lab(async ({ api }) => {
    await api.deviceStorage.write("lm.theme", "old");
    // Far more than browsers let a site keep in `localStorage`. The write answers false instead of
    // throwing, and the old entry isn't given up beforehand.
    const written = await api.deviceStorage.write("lm.theme", "x".repeat(20_000_000));
    return [written, await api.deviceStorage.read("lm.theme")];
  });
  expect(result).toEqual([false, "old"]);
});

test("a member's own entries open with their key only", async ({ ann }) => {
  const results = await ann.lab(async ({ api, dto }) => {
    const keyOf = (byte: number, encryptionAlgorithm: string) =>
      dto.make(dto.UserClientLocalStorageEncryptionSchema, {
        encryptionAlgorithm,
        encryptionKey: new Uint8Array(32).fill(byte),
      });
    const nothingSpecial = dto.emptyOf(dto.UserClientLocalStorageEncryptionSchema);
    const ciphers = [keyOf(1, "aes-256-gcm"), keyOf(2, "aes-256-cbc"), nothingSpecial, undefined];
    const written = [];
    for (const [index, cipher] of ciphers.entries()) {
      api.setUserLocalStorageCipher(cipher);
      // The name is the same for all four. In a shared place the third write would have replaced
      // the first two, so reading back 0, 1 and 2 shows that each cipher has its own. Without a
      // cipher the write gives false and the read finds nothing.
      written.push(await api.memberStorage.write("lm.setting", index));
    }
    const read = [];
    for (const cipher of ciphers) {
      api.setUserLocalStorageCipher(cipher);
      read.push(await api.memberStorage.read("lm.setting"));
    }
    return { written, read };
  });
  expect(results).toEqual({
    written: [true, true, true, false],
    read: [0, 1, 2, undefined],
  });
});

test("the login information takes what it knows and leaves out what is damaged", async ({
  ann,
}) => {
  const info = await ann.lab(async ({ api, dto }) => {
    // Written past `changeLoginInfo` to get damaged values in. Long numbers are stored as strings,
    // so "1700000000000" and "-1" are read, while a number as the URL is dropped without harm to
    // the name beside it.
    await api.deviceStorage.write("lm.login_info", {
      backendUrl: 7,
      userName: "张三",
      userNameI18n: { en: "Zhang San" },
      orgNameI18n: { en: 1 },
      splashLegalAgreement: true,
      userAuthInfo: {
        userAuthToken: "token",
        userAuthTokenExpiresAt: "",
        userLoginAutoExpiresAt: "1700000000000",
        userLoginAutoPhoneExpiresAt: "-1",
        isAutoLogin: "yes",
      },
    });
    const info = await api.loadLoginInfo();
    const auth = info.userAuthInfo ?? dto.emptyOf(dto.UserAuthInfoSchema);
    return [
      String(info),
      dto.isSet(auth, "userAuthTokenExpiresAt"),
      auth.userLoginAutoExpiresAt,
      auth.userLoginAutoPhoneExpiresAt,
    ];
  });
  expect(info).toEqual([
    expect.stringContaining("backendUrl: null, userName: 张三"),
    false,
    1700000000000n,
    -1n,
  ]);
});

test("changes of the login information lose nothing, and write only what is new", async ({
  ann,
}) => {
  const result = await ann.lab(async ({ api, dto }) => {
    const userAuthInfo = dto.make(dto.UserAuthInfoSchema, {
      userAuthToken: "token",
      userAuthTokenExpiresAt: 5n,
    });
    await Promise.all([
      api.changeLoginInfo((info) => info.with({ userAuthInfo })),
      api.changeLoginInfo((info) => info.with({ backendUrl: "https://a" })),
    ]);
    // Encrypting the same value again would change the stored text, so an equal text proves that
    // nothing was written.
    const before = JSON.stringify(localStorage);
    await api.changeLoginInfo((info) => info.with({ userAuthInfo }));
    const info = await api.loadLoginInfo();
    return {
      unwritten: JSON.stringify(localStorage) === before,
      backendUrl: info.backendUrl,
      token: info.userAuthInfo?.userAuthToken,
    };
  });
  expect(result).toEqual({ unwritten: true, backendUrl: "https://a", token: "token" });
});

/** Two windows of the app on her phone, in which whatever is written takes its time. */
async function slowWindows({ context }: Phone, server: LocalServer): Promise<Phone[]> {
  // Runs ahead of the app's own scripts in pages opened from here on. The 50 ms widen the gap
  // between reading an entry and storing its new version, in which the other window can step in.
  await context.addInitScript(() => {
    const { encrypt } = SubtleCrypto.prototype;
    SubtleCrypto.prototype.encrypt = async function (...given) {
      await new Promise((done) => setTimeout(done, 50));
      return encrypt.apply(this, given);
    };
  });
  const windows = [await Phone.of("ann", context, server), await Phone.of("ann", context, server)];
  for (const window of windows) await window.lab(() => {});
  return windows;
}

test("two windows that change the login information at the same time lose nothing", async ({
  server,
  ann,
}) => {
  const windows = await slowWindows(ann, server);
  const change = (window: Phone, index: number) =>
    window.lab(async ({ api }, index) => {
      for (let count = 0; count < 5; count++) {
        await api.changeLoginInfo((info) => {
          // Adds a key that no other change uses, from `0 0` to `1 4`. A window building on an
          // outdated copy would drop keys of the other, leaving fewer than 2 × 5 = 10.
          const userNameI18n = { ...info.userNameI18n, [`${index} ${count}`]: "" };
          return info.with({ userNameI18n });
        });
      }
    }, index);
  await Promise.all(windows.map(change));
  const { userNameI18n = {} } = await ann.lab(({ api }) => api.loadLoginInfo());
  expect(Object.keys(userNameI18n)).toHaveLength(10);
});

test("a device keeps the id that it made for itself, in all windows", async ({ server, ann }) => {
  const windows = await slowWindows(ann, server);
  const ids = () =>
    Promise.all(
      windows.map((window) =>
        window.lab(async ({ api }) => (await api.buildDeviceInfo()).deviceId),
      ),
    );
  // Both windows ask at once, so without an agreement between them each could make an id of its
  // own.
  const [first, second] = await ids();
  expect(first).toMatch(/^android_android_[A-Za-z0-9]{32}$/);
  expect(second).toBe(first);
  // The reloaded window has lost its memory and must find the id in the storage.
  await windows[0]?.page.reload();
  expect(await ids()).toEqual([first, first]);
});

test("after signing in the device shows neither names nor the token", async ({ ann }) => {
  await begin(ann);
  const token = await ann.lab(
    ({ store }) => store.currentState().profile.userAuthInfo.userAuthToken,
  );
  const stored = await ann.page.evaluate(() => Object.entries(localStorage));
  expect(stored.length).toBeGreaterThan(1);
  // `lm.dark` is stored under its plain name and is left out here. The token is looked for in the
  // whole list, this entry included.
  const readable = stored.filter(([name]) => name !== "lm.dark");
  expect(JSON.stringify(readable)).not.toMatch(/lm\./);
  expect(token).not.toBe("");
  expect(JSON.stringify(stored)).not.toContain(token);
});
