/*
 * Tests chats through the server's operations, called as Ann, Bob and Cat without any device. One
 * server lasts for the whole file, while each test gets a fresh group of Ann and Bob. Inboxes and
 * settings of members therefore carry over from test to test, so tests look at what was added to
 * an inbox and put back a setting that would disturb others. Where the answers don't show enough,
 * they look straight into the server's world.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { valueText } from "~/base/value";
import * as dto from "~/dto";
import type { ActingMember } from "./acting_member";
import { type LocalServer, startServer } from "./index";
import { changeGroup } from "./testing/change_group";
import { msgWith, textMsg, textOfMsg } from "./testing/messages";
import type { Member } from "./world/member";
import type { MsgBody } from "./world/msg";

const { NEWER, OLDER, LATEST } = dto.PullDirection;

let server: LocalServer;
let ann: ActingMember;
let bob: ActingMember;
let cat: ActingMember;
const phones = { ann: "+8613800138001", bob: "+8613800138002", cat: "+8613800138003" };
/** A fresh group of Ann, who owns it, and Bob. */
let chatId: string;

beforeAll(async () => {
  server = await startServer({ log: () => {} });
  ann = server.as(phones.ann);
  bob = server.as(phones.bob);
  cat = server.as(phones.cat);
});
afterAll(() => server.stop());
// Cat stays outside, so that a test can use Cat as a stranger or as somebody to invite.
beforeEach(async () => {
  ({ chatId } = await ann.groupCreate({ groupName: "午饭", userIdList: [memberOf("bob").id] }));
});

/**
 * Gives the server's own object, not a copy from an answer, so its inbox grows as the server works
 * and a setting assigned to it takes effect.
 */
function memberOf(name: keyof typeof phones): Member {
  const members = [...server.world.members.values()];
  return members.find(({ account }) => account.phone === phones[name]) as Member;
}

const say = async (who: ActingMember, content: string) =>
  (await who.msgSend({ chatId, ...textMsg(content) })).msgId;

/**
 * Someone who can't see the chat gets an empty one here, so a test that wants to prove its absence
 * has to call chatGet itself.
 */
async function chatOf(who: ActingMember) {
  const { chatList } = await who.chatGet({ itemList: [{ chatId }] });
  return chatList[0] ?? dto.emptyOf(dto.ChatSchema);
}

/** The contents of what the member was told since `run` began. */
async function newsOf(name: keyof typeof phones, run: () => Promise<unknown>) {
  // The array is kept and only its length remembered, which works as long as the server appends to
  // it. News that came after `run` had finished would be missed.
  const { inbox } = memberOf(name);
  const before = inbox.length;
  await run();
  return inbox.slice(before).map(({ msgContent }) => msgContent.body);
}

test("pages of a chat begin behind the message they are asked from", async () => {
  for (const text of "abcdef") await say(ann, text);
  const { msgs = [] } = server.world.chats.get(chatId) ?? {};
  // The number of "c" is looked up, not counted, since the chat may hold messages from its
  // creation before "a".
  const c = msgs.find(
    ({ content }) => content.body.case === "text" && content.body.value.content === "c",
  );
  const page = async (direction: dto.PullDirection, begin: bigint) => {
    const request = { chatId, chatSeqIdBegin: begin, direction, limit: 2n };
    const { msgList, hasMore } = await bob.msgPullByChat(request);
    return [msgList.map(textOfMsg).join(""), hasMore];
  };
  const seqId = c?.base.chatSeqId ?? 0n;
  // The message asked from is itself left out: from "c" come "d" and "e", with "f" still to come.
  // Older pages run backwards, so "b" comes before "a", and there is more because the group's
  // beginning lies before them.
  expect(await page(NEWER, seqId)).toEqual(["de", true]);
  expect(await page(NEWER, seqId + 2n)).toEqual(["f", false]);
  expect(await page(OLDER, seqId)).toEqual(["ba", true]);
  expect(await page(LATEST, 0n)).toEqual(["fe", true]);
});

test("the inbox is read oldest first on the way to newer news, else newest first", async () => {
  // Earlier tests have left news in Bob's inbox, so numbers are measured from its present length.
  const start = BigInt(memberOf("bob").inbox.length);
  for (const text of "abc") await say(ann, text);
  const page = async (direction: dto.PullDirection, userSeqIdBegin: bigint) => {
    const { msgList, userSeqIdNextBegin } = await bob.msgPullByUser({
      userSeqIdBegin,
      direction,
      limit: 2n,
    });
    return [msgList.map(textOfMsg).join(""), userSeqIdNextBegin - start];
  };
  // Here "a", "b" and "c" have the numbers 1 to 3 after the start. The next beginning is the
  // number of the last message on the page, whichever way it was read: "ab" ends at 2, "cb" also
  // at 2, and "ba" at 1. Asking from there neither repeats nor skips one.
  expect(await page(NEWER, start)).toEqual(["ab", 2n]);
  expect(await page(NEWER, start + 2n)).toEqual(["c", 3n]);
  expect(await page(LATEST, 0n)).toEqual(["cb", 2n]);
  expect(await page(OLDER, start + 3n)).toEqual(["ba", 1n]);
});

test("who isn't in a chat neither sees it nor takes part", async () => {
  const msgId = await say(ann, "秘密");
  // Looking something up gives an empty list, while acting on it fails. The recall says that the
  // message doesn't exist, not that it is forbidden, so a stranger doesn't learn that there is
  // one.
  expect((await cat.chatGet({ itemList: [{ chatId }] })).chatList).toEqual([]);
  expect((await cat.msgGet({ msgIdList: [msgId] })).msgList).toEqual([]);
  await expect(say(cat, "我也在")).rejects.toThrow("会话不存在");
  await expect(cat.msgPullByChat({ chatId })).rejects.toThrow("会话不存在");
  await expect(cat.msgRecall({ msgIdList: [msgId] })).rejects.toThrow("消息不存在");
});

test("who runs a group decides about those below, and nobody runs a private chat", async () => {
  const [anns, bobs, cats] = [[ann.userId], [bob.userId], [cat.userId]];
  await ann.groupMemberListUpdate({ chatId, userIdList: cats });
  // The attempt below carries the current version, so that it is refused for Bob's role and not
  // for being out of date.
  const { chatBaseVersion } = (await chatOf(bob)).chatBase;
  const chatBase = { chatBaseVersion, groupBase: { groupIsPublic: true } };
  const remove = (userIdList: string[]) =>
    bob.groupMemberListUpdate({ chatId, userIdList, isRemove: true });
  const ban = (userIdList: string[]) =>
    bob.groupMemberBan({ chatId, userIdList, banInfo: { isBan: true } });
  // Functions, not promises, so that each attempt starts when its turn comes and its rejection is
  // awaited at once.
  for (const attempt of [
    () => remove(cats),
    () => ban(cats),
    () => bob.chatUpdate({ chatId, chatBase }),
    () => bob.groupManagerUpdate({ chatId, userIdList: bobs }),
    () => bob.groupTransfer({ chatId, newOwnerId: bob.userId }),
    () => bob.groupDisband({ chatId }),
  ]) {
    // A string given to toThrow has to be just a part of the message, so this also matches where
    // managers are named next to the owner.
    await expect(attempt()).rejects.toThrow("仅群主");
  }

  // Bob and Cat are now both managers. Bob may act neither on the owner above nor on an equal
  // beside him; once Cat is an ordinary member again, the same removal succeeds and leaves two.
  await ann.groupManagerUpdate({ chatId, userIdList: [...bobs, ...cats] });
  for (const notBelow of [anns, cats]) {
    await expect(remove(notBelow)).rejects.toThrow("无权操作该成员");
    await expect(ban(notBelow)).rejects.toThrow("无权操作该成员");
  }
  await ann.groupManagerUpdate({ chatId, userIdList: cats, isRemove: true });
  await remove(cats);
  expect((await chatOf(ann)).group.groupMemberCount).toBe(2n);

  // Ann opened this chat, yet has no more rights in it than Bob: what belongs to groups is refused
  // there for what the chat is, whatever her role.
  const { chat } = await ann.privateCreateOrGet({ userId: bob.userId });
  const third = { chatId: chat.chatId, userIdList: cats };
  await expect(ann.groupMemberListUpdate(third)).rejects.toThrow("仅群聊");
  await expect(ann.groupDisband({ chatId: chat.chatId })).rejects.toThrow("仅群聊");
});

test("others' messages count as unread until they are read", async () => {
  const user = { userId: memberOf("bob").id, userName: "李四", isInChat: true };
  // The text holds a placeholder with the id, and the list beside it says whom that means. Both
  // are filled in here, as a device would do.
  const mention = { content: `{{mention:${user.userId}}} 几点？`, mentionUserList: [user] };
  await say(ann, "吃饭吗");
  const { msgId } = await ann.msgSend({
    chatId,
    msgType: dto.MsgType.TEXT,
    msgContent: { body: { case: "text", value: mention } },
  });
  // Both messages count, and the second also as a mention. For Ann, who wrote them, neither does.
  expect((await chatOf(bob)).chatUnread).toMatchObject({
    chatUnreadCount: 2n,
    chatUnreadMentionCount: 1n,
  });
  expect((await chatOf(ann)).chatUnread.chatUnreadCount).toBe(0n);

  const news = await newsOf("ann", () => bob.msgRead({ msgIdList: [msgId] }));
  // Ann is told twice: how many have read the message, and that it was read.
  expect(news).toMatchObject([
    {
      case: "updatePropRead",
      value: { itemList: [{ msgId, msgPropRead: { userReadCount: 1n } }] },
    },
    { case: "userMsgRead", value: { msgIdList: [msgId] } },
  ]);
  // Bob's phone counted before this one reached it.
  const { chatSeqId } = (await chatOf(bob)).chatLatestMsg.msg.msgBase;
  await say(ann, "人呢");
  await bob.chatUnreadUpdate({ chatId, chatUnread: { chatReadSeqId: chatSeqId } });
  // Bob's request names the place he has read to but no count, and the server counts what lies
  // behind it: the one message since.
  expect((await chatOf(bob)).chatUnread.chatUnreadCount).toBe(1n);
  await bob.chatUnreadMark({ chatId, markUnread: false });
  expect((await chatOf(bob)).chatUnread.chatUnreadCount).toBe(0n);
  // Sums with such a count would fit into no answer.
  await bob.chatUnreadUpdate({ chatId, chatUnread: { chatUnreadCount: 2n ** 64n - 1n } });
  // Just an upper bound, since what matters is that the huge number wasn't taken over as it came.
  expect((await chatOf(bob)).chatUnread.chatUnreadCount).toBeLessThan(10n);
});

test("who answers hasn't read what came before", async () => {
  await say(ann, "一");
  const { chatSeqId } = (await chatOf(bob)).chatLatestMsg.msg.msgBase;
  await say(ann, "二");
  await say(bob, "我来晚了");
  await say(ann, "三");
  // Bob's phone has shown him the first one, and doesn't know of the last yet.
  const chatUnread = { chatReadSeqId: chatSeqId, chatUnreadCount: 1n };
  await bob.chatUnreadUpdate({ chatId, chatUnread });
  // The phone knows of one unread message, "二". The server keeps the phone's position but counts
  // again: "二" and "三" make 2, while Bob's own answer between them neither counts nor moves the
  // position.
  expect((await chatOf(bob)).chatUnread).toMatchObject({ ...chatUnread, chatUnreadCount: 2n });
});

test("a recalled message is gone for all, a deleted one for the one who deleted it", async () => {
  const [first, second] = [await say(ann, "一"), await say(ann, "二")];
  // Bob neither wrote the message nor runs the group.
  await expect(bob.msgRecall({ msgIdList: [first] })).rejects.toThrow("不能撤回该消息");

  const news = await newsOf("bob", () => ann.msgRecall({ msgIdList: [first] }));
  expect(news).toMatchObject([{ case: "updateRecall", value: { msgIdList: [first] } }]);
  const [recalled] = (await bob.msgGet({ msgIdList: [first] })).msgList;
  expect(recalled?.msgBase.msgStatus).toBe(dto.MsgStatus.RECALLED);
  // The message stays, with its id and status, but its content is no longer given out.
  expect(recalled && dto.isSet(recalled, "msgContent")).toBe(false);

  // Deleting concerns Bob alone, so Ann hears nothing of it. His latest message is then the
  // recalled first one, which still has its place in the chat, while hers is still the second.
  expect(await newsOf("ann", () => bob.msgDelete({ msgIdList: [second] }))).toEqual([]);
  const latest = { chatId, direction: LATEST, limit: 1n };
  expect((await bob.msgPullByChat(latest)).msgList.map(({ msgId }) => msgId)).toEqual([first]);
  expect((await ann.msgPullByChat(latest)).msgList.map(({ msgId }) => msgId)).toEqual([second]);
});

test("a change needs the latest version and comes back with a higher one", async () => {
  const { chatBase } = await chatOf(ann);
  // The copy keeps the version that was read along with the old name, which is what the server
  // compares.
  const renamed = dto.change(chatBase, {
    groupBase: dto.change(chatBase.groupBase, { groupName: "晚饭" }),
  });
  const news = await newsOf("bob", () => ann.chatUpdate({ chatId, chatBase: renamed }));
  expect(news).toMatchObject([
    {
      value: {
        updateType: dto.ChatUpdateType.GROUP_NAME,
        chat: { chatBase: { groupBase: { groupName: "晚饭" } } },
      },
    },
  ]);
  expect((await chatOf(bob)).chatBase.chatBaseVersion).toBeGreaterThan(chatBase.chatBaseVersion);
  // The very same request fails the second time, because the first one raised the version.
  await expect(bob.chatUpdate({ chatId, chatBase: renamed })).rejects.toMatchObject({
    code: 40000010,
  });
});

test("a group takes members in, also on request, and lets them go", async () => {
  await changeGroup(ann, chatId, { base: { groupJoinConfirm: true } });
  const invite = { chatId, userIdList: [memberOf("cat").id] };
  // Bob's invitation only makes a request, so Cat doesn't see the group yet.
  expect((await bob.groupMemberListUpdate(invite)).needToConfirm).toBe(true);
  expect((await cat.chatGet({ itemList: [{ chatId }] })).chatList).toEqual([]);

  const requests = { chatId, direction: OLDER, inboxTag: dto.ChatInboxTag.GROUP_JOIN };
  // Requests are kept apart under their own tag. Bob finds none there although he made this one;
  // Ann, who decides, does.
  expect((await bob.msgPullByChat(requests)).msgList).toEqual([]);
  const [request] = (await ann.msgPullByChat(requests)).msgList;
  const decision = { chatId, joinRequestMsgId: request?.msgId, allow: true };
  await ann.groupMemberJoinInvitationConfirm(decision);
  expect((await chatOf(cat)).group.groupMemberCount).toBe(3n);
  // Cat is in by now, and inviting a member again is an error of its own.
  await expect(ann.groupMemberListUpdate(invite)).rejects.toMatchObject({ code: 40203004 });

  // The one who is removed has to hear of it as well, though the chat can't be looked up
  // afterwards.
  const news = await newsOf("cat", () => ann.groupMemberListUpdate({ ...invite, isRemove: true }));
  expect(news).toMatchObject([
    { case: "groupMemberQuit", value: { userIdList: invite.userIdList } },
  ]);
  expect((await cat.chatGet({ itemList: [{ chatId }] })).chatList).toEqual([]);
});

test("agreeing to an old request leaves who is in by now as he is", async () => {
  await changeGroup(ann, chatId, { base: { groupJoinConfirm: true } });
  const invite = { chatId, userIdList: [cat.userId] };
  await bob.groupMemberListUpdate(invite);
  // The id is noted while the request is open; Ann then lets Cat in directly and hands over the
  // group, so the request is out of date when Cat agrees to it.
  const { groupLatestJoinRequest } = (await chatOf(ann)).group;
  await ann.groupMemberListUpdate(invite);
  await ann.groupTransfer({ chatId, newOwnerId: cat.userId });

  const decision = { chatId, joinRequestMsgId: groupLatestJoinRequest.msgId, allow: true };
  const news = await newsOf("bob", () => cat.groupMemberJoinInvitationConfirm(decision));
  expect(news, "nobody has joined").toEqual([]);
  // Had the agreement added Cat once more, the new owner might have become an ordinary member.
  expect((await chatOf(cat)).chatUserBase.groupUserBase.groupRole).toBe(dto.GroupRole.OWNER);
});

const { GROUP_NOTIFY_ALL, GROUP_NOTIFY_ADMIN, GROUP_NOTIFY_NOBODY } = dto.GroupNotifyType;

test.each([
  ["all", GROUP_NOTIFY_ALL, "ann bob"],
  ["who runs it", GROUP_NOTIFY_ADMIN, "ann"],
  ["nobody", GROUP_NOTIFY_NOBODY, ""],
])("a group shows to %s that members come and go", async (_, notified, readers) => {
  const info = { groupMemberJoinNotify: notified, groupMemberQuitNotify: notified };
  await changeGroup(ann, chatId, { info });
  const invite = { chatId, userIdList: [cat.userId] };
  // The setting decides what the chat shows, not what devices are told: Bob's inbox gets both
  // changes in all three cases.
  const news = await newsOf("bob", async () => {
    await ann.groupMemberListUpdate(invite);
    await ann.groupMemberListUpdate({ ...invite, isRemove: true });
  });
  expect(news, "his phone has to know").toMatchObject([
    { case: "groupMemberJoin" },
    { case: "groupMemberQuit" },
  ]);
  const seenBy = async (who: ActingMember) => {
    const { msgList } = await who.msgPullByChat({ chatId, direction: LATEST, limit: 2n });
    return msgList.map(({ msgContent }) => msgContent.body.case).join(" ");
  };
  for (const [name, who] of Object.entries({ ann, bob })) {
    const isReader = readers.includes(name);
    // The latest page runs newest first, so leaving comes before joining. Someone who isn't a
    // reader finds other messages, or none, in these two places. `readers` is searched as text, so
    // "ann bob" has both names in it.
    expect((await seenBy(who)) === "groupMemberQuit groupMemberJoin", name).toBe(isReader);
  }
});

test("nobody brings in outsiders or the unwilling, or calls everybody, where that isn't allowed", async () => {
  const { GROUP_ALLOW_ADMIN } = dto.GroupAllowType;
  const outsider = [...server.world.members.values()].find(
    ({ base }) => base.orgId !== memberOf("ann").base.orgId,
  );
  // The default only satisfies the type: find could come back empty, and then the empty id would
  // be sent.
  const invite = (userId = "") => ann.groupMemberListUpdate({ chatId, userIdList: [userId] });
  await expect(invite(outsider?.id)).rejects.toThrow("本群不允许加入外部组织用户");
  await changeGroup(ann, chatId, { info: { groupAllowExternalMember: true } });
  await invite(outsider?.id);

  const { userSetting } = await cat.userProfileGet({});
  const disallowCollaborationRange = dto.make(dto.UserSelectRangeSchema, {
    userRangeType: dto.UserRangeType.USER_RANGE_ALL,
  });
  // The other settings are sent along unchanged, and the range now shuts out everybody. Creating a
  // group with Cat is refused just like inviting, so it offers no way around the wish.
  await cat.userUpdate({ userSetting: { ...userSetting, disallowCollaborationRange } });
  await expect(invite(cat.userId)).rejects.toThrow("您不能邀请对方入群");
  await expect(ann.groupCreate({ userIdList: [cat.userId] })).rejects.toThrow("您不能邀请对方入群");
  // The server outlives this test, and later ones need to invite Cat again.
  memberOf("cat").setting = userSetting;

  // Bob may call everybody until the group reserves it for those who run it; the same text then
  // fails for him and still works for Ann.
  await say(bob, "{{mention:all}} 开会");
  await changeGroup(ann, chatId, { info: { groupAllowMentionAll: GROUP_ALLOW_ADMIN } });
  await expect(say(bob, "{{mention:all}} 开会")).rejects.toThrow("仅群主和管理员");
  await say(ann, "{{mention:all}} 开会");
});

test("of what was said before my time I only see that it was", async () => {
  const msgId = await say(ann, "只有老人知道");
  const groupNewMemberViewHistory = dto.make(
    dto.ChatInfo_GroupInfo_GroupNewMemberViewHistorySchema,
    { value: server.world.nowMs() + 1000n },
  );
  await changeGroup(ann, chatId, { info: { groupNewMemberViewHistory } });
  const invite = { chatId, userIdList: [memberOf("cat").id] };
  const news = await newsOf("cat", () => ann.groupMemberListUpdate(invite));
  expect(news).toMatchObject([{ case: "groupMemberJoin", value: { groupNewMemberViewHistory } }]);

  const [hidden] = (await cat.msgGet({ msgIdList: [msgId] })).msgList;
  // The message isn't left out of the answer but comes without content, so Cat can tell that
  // something was said.
  expect(hidden?.msgBase.msgStatus).toBe(dto.MsgStatus.INVISIBLE);
  expect(hidden && dto.isSet(hidden, "msgContent")).toBe(false);
});

const forward = (...forwardMsgList: { msgId: string; msgContent?: object }[]) =>
  msgWith({ case: "mergeForward", value: { forwardMsgList } });

test("messages forwarded as one say what was really said, and nothing that was taken back", async () => {
  const msgId = await say(ann, "五点集合");
  // A real id with words that Ann never wrote. The server has to take the content from its own
  // copy, since a sender could otherwise put words into her mouth.
  const invented = { msgId, msgContent: textMsg("六点集合").msgContent };
  const unseen = { msgId: await say(ann, "只给两个人看") };
  const recalled = { msgId: await say(ann, "发错群了") };
  // Cat isn't in the group, so the forwarded copy has to carry the name and the content itself.
  const { chat } = await bob.privateCreateOrGet({ userId: memberOf("cat").id });
  await bob.msgDelete({ msgIdList: [unseen.msgId] });
  await ann.msgRecall({ msgIdList: [recalled.msgId] });
  const send = (...msgs: Parameters<typeof forward>) =>
    bob.msgSend({ chatId: chat.chatId, ...forward(...msgs) });
  const news = await newsOf("cat", () => send(invented, unseen, recalled));
  const forwarded = [{ senderName: "张三", msgContent: textMsg("五点集合").msgContent }];
  // The list must match in length too, so of the three just the first has arrived: Bob deleted the
  // second for himself, and Ann recalled the third.
  expect(news).toMatchObject([{ value: { forwardMsgList: forwarded } }]);
  // With nothing left to forward the whole message is refused, not sent empty.
  await expect(send(recalled)).rejects.toThrow("没有可以转发的消息");
});

test("what is forwarded again and again is hidden at last", async () => {
  let msgId = await say(ann, "五点集合");
  const inside = async (times: number) => {
    for (let time = 0; time < times; time++) {
      // Each round forwards the result of the one before, so the first text sinks one level
      // deeper. `msgId` lives outside, so the next call goes on from there: after three rounds the
      // text is still there, and the fourth hides it.
      ({ msgId } = await ann.msgSend({ chatId, ...forward({ msgId }) }));
    }
    return valueText(server.world.msgs.get(msgId)?.content);
  };
  expect(await inside(3)).toContain("五点集合");
  const hidden = await inside(1);
  expect(hidden).toContain("isTooDeep: true");
  expect(hidden).not.toContain("五点集合");
});

test("cards tell the true name of what they recommend", async () => {
  const invented = { userId: memberOf("bob").id, userName: "老板" };
  // The session from the share link stands for the group. With it Cat, who isn't a member, can
  // recommend the group, and the server finds the true name and chatId, which the card didn't
  // give.
  const { groupJoinSession } = await ann.groupShareLinkGet({ chatId });
  // A chat of Cat with Cat alone is enough here, as the cards come back through Cat's own inbox.
  const { chat } = await cat.privateCreateOrGet({ userId: memberOf("cat").id });
  const send = (body: MsgBody) => cat.msgSend({ chatId: chat.chatId, ...msgWith(body) });
  const news = await newsOf("cat", async () => {
    await send({ case: "userCard", value: invented });
    await send({ case: "groupCard", value: { groupJoinSession, groupName: "晚饭" } });
  });
  expect(news).toMatchObject([
    { value: { userName: "李四" } },
    { value: { groupName: "午饭", chatId } },
  ]);
});
