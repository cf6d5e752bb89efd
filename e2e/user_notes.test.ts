/*
 * Checks, without drawing pages, that `FriendUpdateAction` neither loses nor hides what was noted
 * about someone. Each test performs it in Ann's store: one for a user whose notes so far were
 * written only on the server, the other for a user already loaded, while further loading fails.
 * The results are read from the server's world and from the store's current state.
 */
import { begin } from "./member";
import { expect, test } from "./screenless";

test("a star given before someone's record has come keeps what I noted about them", async ({
  server,
  ann,
}) => {
  const stranger = [...server.world.members.values()].at(-1);
  const userId = stranger?.id ?? "";
  const friendBase = { friendRemark: "小李" };
  await server.as(ann.phoneNumber).friendUpdate({ userId, friendBase });
  await begin(ann);
  const { ok } = await ann.lab(
    ({ actions, store }, userId) =>
      store.perform(new actions.FriendUpdateAction({ userId, base: { isStarFriend: true } })),
    userId,
  );
  expect(ok).toBe(true);
  // Only the star is counted, since the remark above went through `server.as`.
  expect(server.asked("friendUpdate"), "none that would have wiped them").toHaveLength(1);
  const notes = server.world.member(ann.userId).notes.get(userId);
  expect(notes?.base).toMatchObject({ ...friendBase, isStarFriend: true });
});

test("a saved remark shows, also when nothing more can be loaded", async ({ server, ann, bob }) => {
  await begin(ann);
  const load = (userId: string) =>
    ann.lab(({ store }, id) => store.entityCache.fetchUsers([id], { fullInfo: true }), userId);
  await load(bob.userId);
  // Fails from here on, as no `times` is given. Bob had to be loaded before, and the new remarks
  // can only come from the action itself.
  server.interfere("userGet", { fail: 500 });
  const remarks = await ann.lab(async ({ actions, store }, userId) => {
    const noted = async (friendRemark: string) => {
      await store.perform(new actions.FriendUpdateAction({ userId, base: { friendRemark } }));
      return store.getUser(store.currentState(), userId)?.friendBase?.friendRemark;
    };
    return { first: await noted("小李"), second: await noted("老李") };
  }, bob.userId);
  expect(remarks).toEqual({ first: "小李", second: "老李" });
});
