/*
 * Changes are made on the server, by another member or by Ann from another login, and the phone
 * has to follow them without being touched. Small functions run in the lab read the phone's store,
 * and the tests poll them because the news takes a while to arrive. Within a test the steps build
 * on each other: group, membership and read state stay as the step before left them. Where a race
 * matters, a request is held on the server until the change has been made.
 */
import { GroupAllowType, GroupNotifyType, GroupQuitSource, GroupShareType } from "~/dto";
import { changeGroup } from "../server/testing/change_group";
import { msgWith } from "../server/testing/messages";
import { heldUp } from "./held_up";
import { begin } from "./member";
import { expect, test } from "./screenless";

test("a phone follows what happens elsewhere to a group and to its own login", async ({
  server,
  ann,
  bob,
}) => {
  await begin(ann);
  const userIdList = [ann.userId];
  const owner = server.as(bob.phoneNumber);
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", userIdList });
  // Reads a few plain values in the lab, with the chat id handed in because the function can't see
  // the test's variables. While the chat is missing the fields are undefined and `unread` is NaN,
  // so an absent chat can't pass for one with 0 unread.
  const shown = () =>
    ann.lab(({ base, store }, chatId) => {
      const state = store.currentState();
      const chat = store.getChat(state, chatId);
      return {
        name: chat?.chatBase?.groupBase.groupName,
        unread: Number(chat?.chatUnread?.chatUnreadCount),
        isPinned: chat?.chatUserInfo?.isStickOnTop,
        isRemoved: chat?.group?.isRemoved,
        announcement: store.latestAnnouncement(state, chat)?.msgId,
        page: base.nav.top?.name,
      };
    }, chatId);
  await expect.poll(shown).toMatchObject({ name: "Lunch", unread: 0, isPinned: false });

  await changeGroup(owner, chatId, { base: { groupName: "Dinner" } });
  await expect.poll(shown).toMatchObject({ name: "Dinner" });

  const atHerDesk = server.as(ann.phoneNumber);
  // The distance between the newest message and the last one read, as the server knows it: newest
  // 3n and read 1n give 2n. A missing value counts as 0n.
  const unreadSeqIds = async () => {
    const [chat] = (await atHerDesk.chatGet({ itemList: [{ chatId }] })).chatList;
    return (
      (chat?.chatLatestMsg.msg.msgBase.chatSeqId ?? 0n) - (chat?.chatUnread.chatReadSeqId ?? 0n)
    );
  };
  // A read report still on its way could undo the unread mark that follows, so the mark waits
  // until nothing is left to report.
  await expect.poll(unreadSeqIds, { message: "her phone has reported what it read" }).toBe(0n);
  await atHerDesk.chatUnreadMark({ chatId, markUnread: true });
  await expect.poll(shown).toMatchObject({ unread: 1 });
  // The chat is fetched again because the update below carries the version of the settings that it
  // changes.
  const [mine] = (await atHerDesk.chatGet({ itemList: [{ chatId }] })).chatList;
  const { chatUserInfoVersion } = mine?.chatUserInfo ?? {};
  await atHerDesk.chatUserUpdate({
    chatId,
    chatUserInfo: { chatUserInfoVersion, isStickOnTop: true },
  });
  // No announcement has been sent yet, so undefined here is the starting point for the steps
  // below.
  await expect.poll(shown).toMatchObject({ isPinned: true, announcement: undefined });

  // Sends an announcement and returns only when the phone shows it as the latest, so the second
  // can't overtake the first.
  const announce = async (content: string) => {
    const body = { case: "groupAnnouncement", value: { msgText: { content } } } as const;
    const { msgId } = await owner.msgSend({ chatId, ...msgWith(body) });
    await expect.poll(shown).toMatchObject({ announcement: msgId });
    return msgId;
  };
  const first = await announce("At eight");
  const second = await announce("At nine");
  await owner.msgRecall({ msgIdList: [second] });
  await expect.poll(shown, { message: "what is left" }).toMatchObject({ announcement: first });
  // The second was recalled for everybody by its sender. This deletes the first from Ann's side,
  // and none is left for her.
  await atHerDesk.msgDelete({ msgIdList: [first] });
  await expect.poll(shown).toMatchObject({ announcement: undefined });

  await owner.groupMemberListUpdate({ chatId, isRemove: true, userIdList });
  // The field holds the reason for leaving, not a boolean, and is undefined for a member.
  await expect.poll(shown).toMatchObject({ isRemoved: GroupQuitSource.BY_REMOVE });
  const groupMemberJoinNotify = GroupNotifyType.GROUP_NOTIFY_NOBODY;
  // This is changed while she is out, so her return must clear `isRemoved` in a group that tells
  // nobody of a join.
  await changeGroup(owner, chatId, { info: { groupMemberJoinNotify } });
  await owner.groupMemberListUpdate({ chatId, userIdList });
  await expect.poll(shown).toMatchObject({ isRemoved: undefined });

  // The phone's own login is read from its store, so that the call from the desk ends that one.
  const userAuthInfo = await ann.lab(({ store }) => {
    const { userId, userLoginId } = store.currentState().profile.userAuthInfo;
    return { userId, userLoginId };
  });
  await atHerDesk.userLogout({ userAuthInfo });
  // The chat's name has to go as well: after the logout the store no longer gives out the chat.
  await expect.poll(shown).toMatchObject({ page: "/login", name: undefined });
});

test("a group without a name goes by who is in it", async ({ server, ann, bob, cat }) => {
  await begin(ann);
  const owner = server.as(bob.phoneNumber);
  const { chatId } = await owner.groupCreate({ userIdList: [ann.userId] });
  const shownName = () =>
    ann.lab(
      ({ store }, chatId) => store.getChat(store.currentState(), chatId)?.group?.groupNameDefault,
      chatId,
    );
  // Bob made the group and comes first. The others follow in the order in which they were added.
  await expect.poll(shownName).toBe("李四、张三");
  await owner.groupMemberListUpdate({ chatId, userIdList: [cat.userId] });
  await expect.poll(shownName).toBe("李四、张三、王五");

  // With `force` a request goes out although the phone has the chat already. The count of requests
  // below relies on that.
  const fetch = () =>
    ann.lab(async ({ store }, chatId) => {
      await store.entityCache.fetchChats([chatId], { force: true });
    }, chatId);
  // For whoever is outside it keeps the name that they knew, though it is open to them by a link.
  const shareType = GroupShareType.QR_CODE;
  await owner.groupShareLinkGet({ chatId, shareType });
  const { until, goOn } = heldUp();
  server.interfere("chatGet", { until, times: 1 });
  // Counted before the fetch starts, as earlier requests for chats are in the list too.
  const asked = server.asked("chatGet").length;
  const late = fetch();
  // Ann is removed only after the server has received the request, so the removal falls in the
  // middle of the fetch.
  await expect.poll(() => server.asked("chatGet").length).toBe(asked + 1);
  await owner.groupMemberListUpdate({ chatId, userIdList: [ann.userId], isRemove: true });
  goOn();
  await late;
  // No polling is needed, since the held fetch has ended. Whatever it brought must not have
  // replaced the name with all three.
  expect(await shownName()).toBe("李四、张三、王五");

  // Cat leaves while Ann is outside. The shorter name can therefore only come from what the phone
  // learns on her return.
  await owner.groupMemberListUpdate({ chatId, userIdList: [cat.userId], isRemove: true });
  await owner.groupMemberListUpdate({ chatId, userIdList: [ann.userId] });
  await expect.poll(shownName, { message: "she is back" }).toBe("李四、张三");

  await owner.groupDisband({ chatId });
  const isOver = () =>
    ann.lab(
      ({ store }, chatId) => store.getChat(store.currentState(), chatId)?.group?.isRemoved,
      chatId,
    );
  await expect.poll(isOver).toBe(GroupQuitSource.BY_DISBAND);
  // Fetching a group that is over must not wipe the name either.
  await fetch();
  expect(await shownName()).toBe("李四、张三");
});

test("when I delete the latest message elsewhere, my phone shows the one before it", async ({
  server,
  ann,
}) => {
  await begin(ann);
  const atHerDesk = server.as(ann.phoneNumber);
  const [chatId = ""] = (await atHerDesk.chatListGet({ limit: 1n })).chatIdList;
  // `latestId` asks the server and `shownId` asks the phone, so the test compares the two without
  // knowing the messages.
  const latestId = async () => {
    const { chatList } = await atHerDesk.chatGet({ itemList: [{ chatId }] });
    return chatList[0]?.chatLatestMsg.msg.msgId ?? "";
  };
  const shownId = () =>
    ann.lab(({ store }, chatId) => {
      const state = store.currentState();
      return store.chatLatestMsg(state, store.getChat(state, chatId))?.msgId;
    }, chatId);

  const deletedId = await latestId();
  await expect.poll(shownId).toBe(deletedId);
  await atHerDesk.msgDelete({ msgIdList: [deletedId] });
  // The server is asked once, after the deletion and before polling starts, so the expected id is
  // that of the message before.
  await expect.poll(shownId).toBe(await latestId());
});

test("a group may forbid screenshots while it is open, though never to those who run it", async ({
  server,
  ann,
  bob,
}) => {
  await begin(ann);
  const userIdList = [ann.userId];
  const owner = server.as(bob.phoneNumber);
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", userIdList });
  const allow = (groupAllowScreenshot: GroupAllowType) =>
    changeGroup(owner, chatId, { info: { groupAllowScreenshot } });

  await ann.lab(({ actions, platform, store }, chatId) => {
    const screenshotsAllow = (allowed: boolean) => Object.assign(globalThis, { allowed });
    Object.assign(platform, { screenshotsAllow });
    store.emit(new actions.GoToChatAction({ chatId }));
  }, chatId);
  // Undefined until the first call, so the first `true` shows that opening the chat has set it.
  const isAllowed = () => ann.lab(() => (globalThis as { allowed?: boolean }).allowed);
  await expect.poll(isAllowed).toBe(true);
  await allow(GroupAllowType.GROUP_ALLOW_ADMIN);
  await expect.poll(isAllowed).toBe(false);
  // The group's setting stays as it is. Only Ann's role changes, and the ban goes and comes back
  // with it.
  await owner.groupManagerUpdate({ chatId, userIdList });
  await expect.poll(isAllowed).toBe(true);
  await owner.groupManagerUpdate({ chatId, userIdList, isRemove: true });
  await expect.poll(isAllowed).toBe(false);
  // The group still forbids screenshots here, so it is leaving the chat that lifts the ban.
  await ann.lab(({ base }) => base.nav.replaceAll("/home"));
  await expect.poll(isAllowed).toBe(true);
});
