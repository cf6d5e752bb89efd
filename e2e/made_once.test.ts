/*
 * Disturbs the server's answers and checks that the app neither loses nor doubles what the user
 * made. The first test creates three kinds of things at once, renames one of them and counts them
 * on the server. The second keeps a message as a favourite while answers are dropped or late, and
 * tells a repeated attempt from the wish for another copy.
 */
import { textMsg } from "../server/testing/messages";
import { begin } from "./member";
import { expect, test } from "./screenless";

test("what was made, though the answer got lost, isn't made again", async ({ server, ann }) => {
  await begin(ann);
  // The sticker info has to be in Ann's state before a sticker group is added.
  await ann.lab(({ member }) =>
    member.until(({ profile }) => profile.userStickerInfo !== undefined),
  );
  const lost = { again: true, times: 1 };
  server.interfere("chatCustomGroupInfoUpdate", lost);
  server.interfere("userStickerInfoUpdate", lost);
  server.interfere("userUpdate", lost);
  // The three actions run at the same time, each with the answer to its own request disturbed.
  const outcomes = await ann.lab(async ({ actions, dto, store }) => {
    const item = dto.make(dto.UserSetting_UserStatusItemSchema, { statusText: "午睡" });
    const choice = { item, isDefault: false, suitsMeetings: false };
    const stickerGroupAvatar = dto.emptyOf(dto.FileImageSchema);
    const made = await Promise.all([
      store.perform(new actions.CreateChatCustomGroupAction({ name: "午饭" })),
      store.perform(
        new actions.StickerGroupCreateAction({ stickerGroupName: "午饭", stickerGroupAvatar }),
      ),
      store.perform(new actions.StatusSaveAction({ choice })),
    ]);
    // A failure shows its reason instead of a bare false, so that the comparison below tells what
    // went wrong.
    return made.map(({ ok, reason }) => reason ?? ok);
  });
  expect(outcomes).toEqual([true, true, true]);

  server.interfere("chatCustomGroupInfoUpdate", lost);
  const renamed = await ann.lab(({ actions, store }) => {
    const { chatCustomGroupList } = store.currentState().chat.chatCustomGroupInfo;
    // The group just made is taken to be the last one in the list.
    const groupId = chatCustomGroupList.at(-1)?.chatGroupId ?? "";
    return store.perform(new actions.RenameChatCustomGroupAction({ groupId, name: "晚饭" }));
  });
  expect(renamed).toMatchObject({ ok: true });

  // The counts come from the server and not from Ann's store, which might hide a double.
  const me = server.as(ann.phoneNumber);
  const { chatCustomGroupInfo } = await me.chatCustomGroupInfoGet({});
  const { userStickerInfo } = await me.userStickerInfoGet({});
  const { userSetting } = await me.userProfileGet({});
  const count = (names: readonly string[], name: string) =>
    names.filter((each) => each === name).length;
  // Each count has to be exactly 1: 0 would mean that something got lost, 2 that a repeated
  // request made it twice. The chat group is counted under its new name.
  expect([
    count(
      chatCustomGroupInfo.chatCustomGroupList.map((group) => group.chatGroupName),
      "晚饭",
    ),
    count(
      userStickerInfo.stickerGroupList.map((group) => group.stickerGroupName),
      "午饭",
    ),
    count(
      userSetting.userStatusItemList.map((item) => item.statusText),
      "午睡",
    ),
  ]).toEqual([1, 1, 1]);
});

test("a message whose keeping gets no answer is kept, and only once", async ({ server, ann }) => {
  await begin(ann);
  const me = server.as(ann.phoneNumber);
  // Ann's chat with herself is enough to have a message to keep.
  const { chat } = await me.privateCreateOrGet({ userId: ann.userId });
  const { msgId } = await me.msgSend({ chatId: chat.chatId, ...textMsg("12:30") });
  const keep = () =>
    ann.lab(async ({ actions, store }, msgId) => {
      const { ok } = await store.perform(new actions.MsgFavoriteAction({ msgId }));
      return ok;
    }, msgId);
  const kept = async () => (await me.userFavoriteSearch({ limit: 30n })).userFavoriteList;

  server.interfere("userFavoriteAdd", { drop: true, times: 2 });
  expect(await keep(), "she is told what is true").toBe(true);
  // Clears what the first attempt has kept, so that the lengths below count from zero.
  await me.userFavoriteRemove({
    userFavoriteIdList: (await kept()).map((it) => it.userFavoriteId),
  });

  // Set only now, because `kept` above asks for the same search.
  server.interfere("userFavoriteSearch", { answerDelayMs: 14_000, times: 1 });
  const askedAt = Date.now();
  expect(await keep(), "nobody knows").toBe(false);
  expect(Date.now() - askedAt, "and she isn't kept waiting").toBeLessThan(10_000);
  // After an unknown outcome the next try succeeds and still leaves one copy. Once a try has
  // succeeded, keeping the message again is a new wish, and the number goes from 1 to 2.
  expect(await keep()).toBe(true);
  expect(await kept()).toHaveLength(1);
  expect(await keep(), "she wants another copy").toBe(true);
  expect(await kept()).toHaveLength(2);
});
