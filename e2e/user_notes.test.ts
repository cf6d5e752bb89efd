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
  expect(server.asked("friendUpdate"), "none that would have wiped them").toHaveLength(1);
  const notes = server.world.member(ann.userId).notes.get(userId);
  expect(notes?.base).toMatchObject({ ...friendBase, isStarFriend: true });
});
