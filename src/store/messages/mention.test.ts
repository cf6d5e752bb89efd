/*
 * Checks when a message counts as calling me, which mentioned people the server still has to be
 * asked about, and what becomes of mention tokens when a text is forwarded or copied. The builders
 * wrap one kind of text body as a text message or as an announcement, so both can go through the
 * same functions. States grow out of one shared starting state by upserts that return the next
 * state.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { userUpsert } from "~/store/entries/user_upsert";
import { UiMentionUser, UiMsg, UiProfile, VamuxContext } from "~/store/records";
import { isMsgMentioningMe, mentionsToAsk, msgMentionReadSet } from "./mention";
import { msgForwardOrder, msgForwardPrepare } from "./msg_forward";
import { msgCopyText } from "./msg_text";

const create = { createIfMissing: true };
const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });

/** A text that mentions people: "bob" was called "bob!" when it was written. */
const text = (content: string, ...ids: string[]) =>
  dto.make(dto.MsgTextSchema, {
    content,
    mentionUserList: ids.map((userId) => ({ userId, userName: `${userId}!` })),
  });
/**
 * The fixed id "m1" is the one under which the read test stores and looks up its message.
 */
const textMsg = (value: dto.MsgText) =>
  new UiMsg({
    msgId: "m1",
    msgBase: dto.make(dto.MsgBaseSchema, { msgType: dto.MsgType.TEXT }),
    msgContent: dto.make(dto.MsgContentSchema, { body: { case: "text", value } }),
  });
const announcement = (msgText: dto.MsgText) =>
  new UiMsg({
    msgBase: dto.make(dto.MsgBaseSchema, { msgType: dto.MsgType.GROUP_ANNOUNCEMENT }),
    msgContent: dto.make(dto.MsgContentSchema, {
      body: { case: "groupAnnouncement", value: { msgText } },
    }),
  });

// The columns are the name, the message, the options and the result. Both options default to true,
// so {} asks about my name and about everybody. The "lunch?" row has an empty mention list and is
// found by the token in its content alone. The last row has no content at all, which gives false
// instead of throwing.
test.each([
  ["me by name", textMsg(text("", "ann", "me")), {}, true],
  ["everybody, in an announcement", announcement(text("", "all")), {}, true],
  ["everybody, though nobody is listed", textMsg(text("{{mention:all}} lunch?")), {}, true],
  ["everybody, where only my name counts", textMsg(text("", "all")), { mentionAll: false }, false],
  ["someone else", textMsg(text("", "ann")), {}, false],
  ["nobody", new UiMsg(), {}, false],
])("a message mentions %s", (_, msg, options, expected) => {
  expect(isMsgMentioningMe(me, msg, options)).toBe(expected);
});

test("the server is asked once who has read a mention", () => {
  const msg = textMsg(text("", "ann", "bob", "cat", "all"));
  // Two lists share this name: the one in the message content says who is mentioned, this one on
  // the stored message says who is known to have read it.
  const mentionUserList = [new UiMentionUser({ userId: "ann", isRead: true })];
  const state = msgUpsert(me, "m1", msg.with({ mentionUserList }), create);
  const asked = mentionsToAsk(getMsg(state, "m1"));
  // "ann" is left out because she has read it, and "all" because it is no person.
  expect(asked).toEqual(["bob", "cat"]);

  const answer = { readUserIdList: ["cat"], unreadUserIdList: ["bob"] };
  // The asked ids tell whose old entries are replaced. "ann" wasn't asked about, so her entry
  // stays and comes first, followed by the readers and then by those who haven't read.
  const next = msgMentionReadSet(
    state,
    "m1",
    asked,
    dto.make(dto.MsgReadUserGetRespSchema, answer),
  );
  expect(getMsg(next, "m1")?.mentionUserList?.map((user) => [user.userId, user.isRead])).toEqual([
    ["ann", true],
    ["cat", true],
    ["bob", false],
  ]);
  // Only readers drop out: "bob" was answered as unread, so he is still to be asked about.
  expect(mentionsToAsk(getMsg(next, "m1"))).toEqual(["bob"]);
});

test("a forwarded text names people without mentioning them", () => {
  const userBase = dto.make(dto.UserBaseSchema, { userName: "Ann" });
  const friendBase = dto.make(dto.FriendBaseSchema, { friendRemark: "my private name for her" });
  const state = userUpsert(me, "ann", { userBase, friendBase }, create);
  const content = "hi {{mention:ann}}, {{mention:bob}}, {{mention:all}} {{mention:x}}";
  const copy = msgForwardPrepare(state, textMsg(text(content, "ann", "bob")));
  // "ann" gets her own user name, not my remark, which must not reach others. "bob" has no user
  // record, so the name written in the message serves. "x" is not listed, and its token stays as
  // it was. The expected text lists nobody, so the mention list has to be emptied too.
  expect(copy.msgContent?.body.value).toEqual(text("hi @Ann, @bob!, @所有人 {{mention:x}}"));
});

test("someone's name calls nobody where a text is forwarded to", () => {
  // The third closing brace matters for the second name below: "{{mention:all}" followed by the
  // leftover "}" would spell the token for everybody, which isMsgMentioningMe looks for in the
  // content.
  const forged = textMsg(text("{{mention:ann}}}", "ann"));
  const name = (userName: string) => {
    const userBase = dto.make(dto.UserBaseSchema, { userName });
    return userUpsert(me, "ann", { userBase }, create);
  };
  for (const userName of ["{{mention:all}}", "{{mention:all}"]) {
    const copy = msgForwardPrepare(name(userName), forged);
    expect(isMsgMentioningMe(me, copy)).toBe(false);
  }
});

test("an announcement is forwarded as a text, which calls nobody either", () => {
  const copy = msgForwardPrepare(me, announcement(text("lunch {{mention:all}}")));
  expect(copy.msgBase?.msgType).toBe(dto.MsgType.TEXT);
  expect(copy.msgContent?.body).toMatchObject({
    case: "text",
    value: { content: "群公告\nlunch @所有人" },
  });
});

test("a text is copied with words for its people, emoji and pictures", () => {
  const userBase = dto.make(dto.UserBaseSchema, { userName: "Ann" });
  const state = userUpsert(me, "ann", { userBase }, create);
  const words = dto.make(dto.MsgTextSchema, {
    content: " $01hi {{mention:ann}}\n\n{{emoji:smile}}{{attach:a1}} a.cn {{mention:all}}",
    emojiList: [{ emojiId: "smile", emojiName: "微笑" }],
  });
  // The emoji's word comes from the emojiList of the message, and the line breaks and the leading
  // space are kept.
  expect(msgCopyText(state, textMsg(words))).toBe(" {hi @Ann\n\n[微笑][图片] a.cn @");
  expect(msgCopyText(state, announcement(text("lunch")))).toBe("群公告lunch");
  expect(msgCopyText(state, new UiMsg())).toBe("");
});

test("messages are forwarded in the order of their chat", () => {
  const msg = (msgId: string, chatSeqIdClient: bigint, chatSeqId: bigint) =>
    new UiMsg({ msgId, chatSeqIdClient, msgBase: dto.make(dto.MsgBaseSchema, { chatSeqId }) });
  const msgs = [msg("d", 9n, 1n), msg("c", 5n, 3n), msg("b", 5n, 2n), msg("a", 5n, 3n)];
  // "d" goes last despite its lowest chatSeqId, since chatSeqIdClient is compared first (9 against
  // 5). Then 2 puts "b" before the two with 3, and the message id settles the tie between "a" and
  // "c".
  expect(msgs.sort(msgForwardOrder).map(({ msgId }) => msgId)).toEqual(["b", "a", "c", "d"]);
});
