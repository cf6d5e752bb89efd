/*
 * Checks what stays on a phone when members sign in and out, one after another or in two windows
 * at once. Sessions start with begin and end with actions.logout, and what was kept is read back
 * through api.loadLoginInfo. Where a change may still be under way, a change that alters nothing
 * is awaited first, so that the reading comes after it.
 */
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { begin } from "./member";
import { Phone } from "./phone";

const logout = (phone: Phone) => phone.lab(({ actions }) => actions.logout());

test("nothing of a member stays on the phone for the next one", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  for (const member of [ann, bob, cat]) {
    await begin(ann, member);
    const found = await ann.lab(async ({ actions, api, store }) => {
      // Read before it is changed: each member leaves false behind, so the next one finds true
      // only if nothing was carried over.
      const { messageAlignRight } = store.getSettings(store.currentState());
      const changes = { messageAlignRight: false };
      store.emit(new actions.SettingsUpdateAction({ changes }));
      await api.changeLoginInfo((info) => info); // after those under way
      const { userName } = await api.loadLoginInfo();
      return { messageAlignRight, userName };
    });
    expect(found).toEqual({ messageAlignRight: true, userName: member.name });

    const { chatIdList } = await server.as(member.phoneNumber).chatListGet({ limit: 100n });
    const copies = () =>
      ann.lab(async ({ transfer }) =>
        transfer.namesIn(await transfer.openFolder("cache/download")),
      );
    // There must be copies before signing out, or finding none afterwards would prove nothing.
    await expect.poll(copies).not.toEqual([]);
    const chatIds = () => ann.lab(({ store }) => [...store.currentState().chat.byId.keys()]);
    await expect.poll(async () => (await chatIds()).sort()).toEqual([...chatIdList].sort());
    // The last member stays signed in, to send the message after the loop.
    if (member === cat) break;

    await logout(ann);
    expect(await copies()).toEqual([]);
    // Names whose value is undefined are dropped, so { backendUrl: "x", userName: undefined }
    // gives just ["backendUrl"].
    const left = await ann.lab(async ({ api, base, store }) => ({
      isFresh: store.currentState().equals(new store.VamuxContext()),
      page: base.nav.top?.name,
      stored: Object.entries(await api.loadLoginInfo()).flatMap(([name, value]) =>
        value === undefined ? [] : name,
      ),
    }));
    expect(left).toEqual({ isFresh: true, page: "/login", stored: ["backendUrl"] });
  }

  await ann.lab(({ actions, store }) => {
    const target = store.currentState().chat.byId.keySeq().first("");
    return store.perform(new actions.TextMsgSendAction({ target, text: "Hello" }));
  });
  // Three sessions have run in this page by now. Anything still listening from the first two would
  // send the message again.
  expect(server.asked("msgSend")).toHaveLength(1);
});

test("the names for the next start are kept at once, the picture when it has come", async ({
  server,
  ann,
}) => {
  const { until, goOn } = heldUp();
  // Files are held back until goOn is called, so the first look is sure to come before the
  // picture.
  server.files.interfere = () => ({ until });
  await begin(ann);
  const kept = () =>
    ann.lab(async ({ api }) => {
      await api.changeLoginInfo((info) => info); // after those under way
      const { userName, userAvatarBase64 } = await api.loadLoginInfo();
      return [userName, Boolean(userAvatarBase64)];
    });
  expect(await kept()).toEqual([ann.name, false]);
  goOn();
  await expect.poll(kept).toEqual([ann.name, true]);
});

test("a full device can't keep the phone signed in, nor signing out from working again", async ({
  ann,
}) => {
  for (let round = 0; round < 2; round++) {
    await begin(ann);
    const token = await ann.lab(async ({ actions, api }) => {
      // Replaced on the prototype, this fails for every storage of the page. It is put back before
      // the token is read and the next round signs in.
      const { setItem } = Storage.prototype;
      Storage.prototype.setItem = () => {
        throw new DOMException("full", "QuotaExceededError");
      };
      await actions.logout();
      Storage.prototype.setItem = setItem;
      return (await api.loadLoginInfo()).userAuthInfo?.userAuthToken;
    });
    expect(token).toBeUndefined();
  }
});

test("the end of a login leaves alone who has signed in since, in another window", async ({
  server,
  ann,
  bob,
}) => {
  // Both windows belong to one browser context and so share what is stored.
  const otherWindow = await Phone.of("ann", ann.context, server);
  for (const member of [bob, ann]) {
    await begin(ann);
    const { logins } = server.world.member(ann.userId);
    // This has to come before the other window signs in. In the second round that is ann again,
    // and her new login must not be cleared along with the old one.
    logins.clear();
    await begin(otherWindow, member);
    server.cutSockets();
    await ann.lab(({ member, store }) =>
      member.until(({ profile }) => profile.authStatus === store.AuthStatus.expired),
    );
    await logout(ann);
    const { userAuthInfo } = await otherWindow.lab(({ api }) => api.loadLoginInfo());
    expect(userAuthInfo?.userId).toBe(member.userId);
  }
});
