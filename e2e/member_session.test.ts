/*
 * Puts a member's session through lost, late, refused and overlapping requests and looks at the
 * state and the stored login that result, without opening any of the app's pages. The tests sign
 * in with begin, except where a password login is itself the point, and then work inside ann.lab
 * with the app's store, actions and api. The server is told beforehand which calls to lose, delay
 * or fail, and its record of requests shows afterwards what was asked for and how often.
 */
import { setTimeout as delay } from "node:timers/promises";
import type * as dto from "~/dto";
import { setClock } from "./clock";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

const logout = (phone: Phone) => phone.lab(({ actions }) => actions.logout());

test("a new token that comes in the moment of signing out isn't kept", async ({ ann }) => {
  await begin(ann);
  const kept = await ann.lab(async ({ actions, api, dto, store }) => {
    // Nothing is awaited between this change and the signing out, so any storing of the new token
    // that the change sets going meets the logout.
    store.updateState((state) => {
      const { profile } = state;
      const userAuthInfo = dto.change(profile.userAuthInfo, { userAuthToken: "new" });
      return state.with({ profile: profile.with({ userAuthInfo }) });
    });
    await actions.logout();
    await api.changeLoginInfo((info) => info); // after those under way
    return (await api.loadLoginInfo()).userAuthInfo?.userAuthToken;
  });
  expect(kept).toBeUndefined();
});

test("nothing is kept of a member over whom another signs in, in another window", async ({
  ann,
}) => {
  const kept = await ann.lab(async ({ actions, api, session }, { handle, password }) => {
    // Plants what another member would have left in the storage. The name and the picture must go
    // with the new login, while the account last used for a phone code stays.
    await api.changeLoginInfo((info) =>
      info.with({ userName: "李四", userAvatarBase64: "AAAA", lastPhoneCodeLoginAccount: "1" }),
    );
    await actions.visitServer(session.backendUrl, { agreed: true });
    await actions.passwordLogin(handle, password);
    const { userAuthInfo, ...others } = await api.loadLoginInfo();
    return { ...others, userId: userAuthInfo?.userId };
  }, ann.account);
  expect(kept).toMatchObject({ userId: ann.userId, lastPhoneCodeLoginAccount: "1" });
  // The match above looks only at the keys it is given, so the two that must be gone are checked
  // by themselves.
  expect([kept.userName, kept.userAvatarBase64]).toEqual([undefined, undefined]);
});

test("with the server away the session begins by itself once it is back", async ({
  server,
  ann,
}) => {
  // At this speed the half second waited below amounts to about ten seconds on the phone.
  await setClock(ann, { speed: 20 });
  await begin(ann);
  await server.suspend();
  // Waits until the server's version is gone from the state, so that the phone has noticed the
  // absence before the server comes back.
  await ann.lab(({ actions, member, store }) => {
    store.emit(new actions.ClientInitAction());
    return member.until((state) => !state.appInfo.init.serverVersion);
  });
  await delay(500);
  await server.resume();
  await ann.lab(({ member }) => member.until((state) => state.user.byId.size > 0));
});

test("what gets lost while a session starts comes with the next connection", async ({
  server,
  ann,
}) => {
  const chatCustomGroupInfo = {
    chatCustomGroupList: [{ chatGroupId: "1", chatGroupName: "朋友" }],
  };
  // Written directly to the server before the session starts, so the phone can learn of the group
  // only by asking.
  await server.as(ann.phoneNumber).chatCustomGroupInfoUpdate({ chatCustomGroupInfo });
  const lost = ["userProfileGet", "emojiInitListGet", "chatCustomGroupInfoGet"] as const;
  // The first two calls of each method get no answer, so the third is the earliest that can
  // succeed.
  for (const method of lost) server.interfere(method, { lose: true, times: 2 });
  await begin(ann);
  // Each of the three conditions stands for one of the lost methods, and all must hold at the same
  // time.
  await ann.lab(({ member }) =>
    member.until(
      ({ profile, emoji, chat }) =>
        profile.userSetting !== undefined &&
        emoji.initIdList.length > 0 &&
        chat.chatCustomGroupInfo.chatCustomGroupList.length === 1,
    ),
  );
});

test("of changes in quick succession none undoes another, and a refused one changes nothing", async ({
  server,
  ann,
}) => {
  await begin(ann);
  const change = () =>
    ann.lab(async ({ actions, dto, store }) => {
      // Takes only the fields to change and merges them into the info that it is given when it
      // runs. From { detail: true, disable: false } the first change makes false and false, and
      // the second then false and true. Built on a copy taken earlier, the second would bring the
      // first field back to true.
      const ofDevice = (changes: Partial<dto.UserDeviceInfo_NotificationSetting>) =>
        new actions.UserDeviceInfoUpdateAction({
          update: (info) =>
            dto.change(info, {
              notificationSetting: dto.change(info.notificationSetting, changes),
            }),
        });
      // All four start before any has been answered: two on the user's settings and two on the
      // device's.
      const outcomes = await Promise.all([
        store.perform(new actions.SettingsUpdateAction({ changes: { messageAlignRight: false } })),
        store.perform(
          new actions.SettingsUpdateAction({ changes: { enableTime24hFormat: false } }),
        ),
        store.perform(ofDevice({ notificationBarShowMsgDetail: false })),
        store.perform(ofDevice({ disableNewMessageNotificationDuringMeeting: true })),
      ]);
      return outcomes.map(({ ok }) => ok);
    });
  const seen = () =>
    ann.lab(({ store }) => {
      const { messageAlignRight, enableTime24hFormat } = store.getSettings(store.currentState());
      const device = store.currentState().profile.userDevice?.userDeviceInfo.notificationSetting;
      return [
        messageAlignRight,
        enableTime24hFormat,
        device?.notificationBarShowMsgDetail,
        device?.disableNewMessageNotificationDuringMeeting,
      ];
    });
  const changes = ["userUpdate", "userDeviceUpdate"] as const;
  for (const method of changes) server.interfere(method, { fail: 500 });
  expect(await change()).toEqual([false, false, false, false]);
  // These are the values from before the changes, so whatever a refused change may have shown for
  // a while has been taken back.
  expect(await seen()).toEqual([true, true, true, false]);

  // An empty object replaces the failure set above, and the same four changes go through.
  for (const method of changes) server.interfere(method, {});
  expect(await change()).toEqual([true, true, true, true]);
  await expect.poll(seen).toEqual([false, false, false, true]);
});

test("an answer about my account that was overtaken changes nothing", async ({ server, ann }) => {
  await begin(ann);
  server.interfere("userProfileGet", { answerDelayMs: 1000, times: 1 });
  const email = await ann.lab(async ({ actions, member, store }) => {
    // The load goes out at 0 ms and its answer is held back for 1000. The address changes after
    // 200, and the last wait ends at 1400 at the earliest, so the old answer has come by then and
    // must not have brought the former address back.
    store.emit(new actions.UserProfileLoadAction());
    await new Promise((done) => setTimeout(done, 200));
    await store.perform(new actions.LoginAddressUpdateAction({ by: "email" }));
    await member.until(({ profile }) => profile.userSecret?.userLoginEmail === "");
    await new Promise((done) => setTimeout(done, 1200));
    return store.currentState().profile.userSecret?.userLoginEmail;
  });
  expect(email).toBe("");
});

test("120 ids go in three calls, and one asked for twice goes once", async ({ server, ann }) => {
  await begin(ann);
  await ann.lab(async ({ store }) => {
    const ids = Array.from({ length: 120 }, (_, index) => `chat${index}`);
    // Both fetches start together, so chat7 is in the first list and still unanswered when it is
    // asked for again.
    await Promise.all([store.entityCache.fetchChats(ids), store.entityCache.fetchChats(["chat7"])]);
  });
  // The session asks for chats of its own meanwhile.
  const counts = server
    .asked("chatGet")
    .map(({ itemList }) => itemList.filter(({ chatId }) => chatId.startsWith("chat")).length);
  // Calls that held only the session's own chats count 0 and are dropped. The rest are sorted, as
  // their order doesn't matter: 120 is 50 + 50 + 20, and a second request for chat7 would make the
  // sum 121.
  expect(counts.filter(Boolean).sort((a, b) => b - a)).toEqual([50, 50, 20]);
});

test("who wrote last in the chats came with them, so they aren't asked for again", async ({
  server,
  ann,
}) => {
  await begin(ann);
  const senders = await ann.lab(async ({ member, store }) => {
    await member.until((state) => state.uiMessagePage.chatListLoaded);
    const state = store.currentState();
    const latest = [...state.chat.byId.values()].flatMap(
      (chat) => store.chatLatestMsg(state, chat)?.msgBase ?? [],
    );
    const chatIdsByUser = new Map(latest.map(({ senderId, chatId }) => [senderId, [chatId]]));
    await store.entityCache.fetchUsers([...chatIdsByUser.keys()], { chatIdsByUser });
    // A user is asked for together with chats, so the pair of both is compared, not the user
    // alone.
    return latest.map(({ senderId, chatId }) => `${senderId} in ${chatId}`);
  });
  // With no senders at all, the check at the end would pass without having shown anything.
  expect(senders.length).toBeGreaterThan(1);
  const asked = server.asked("userGet").flatMap(({ itemList }) => itemList);
  const members = asked.flatMap(({ userId, chatIdList }) =>
    chatIdList.map((chatId) => `${userId} in ${chatId}`),
  );
  expect(senders.filter((sender) => members.includes(sender))).toEqual([]);
});

test("what was fresh for one member is loaded anew for the next", async ({ ann, bob }) => {
  // Users bring the names of their departments, but not how many people these have.
  const allCounted = () =>
    ann.lab(async ({ member, store }) => {
      await member.until((state) => state.uiMessagePage.chatListLoaded);
      const ids = [...store.currentState().department.byId.keys()];
      const departments = await store.entityCache.fetchDepartments(ids);
      // If the fetch yields nothing this is undefined, which the caller's toBe(true) rejects.
      return departments?.every(({ departmentMemberCount }) => departmentMemberCount !== undefined);
    });
  await begin(ann);
  expect(await allCounted()).toBe(true);
  await logout(ann);
  // The same phone goes on with bob. If the note that a department is fresh outlived ann's
  // session, his would not be loaded and would lack their counts.
  await begin(ann, bob);
  expect(await allCounted()).toBe(true);
});
