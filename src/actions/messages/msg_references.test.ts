/*
 * Checks which ids MsgReferences gathers from messages. The table builds one message per case,
 * flattens the collected sets into one string and compares it with the expected one, so the order
 * of the ids counts as well as their presence. A separate test covers one user who is seen in
 * several chats.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { MsgReferences } from "./msg_references";

type Body = MessageInitShape<typeof dto.MsgContentSchema>["body"];

/** Bob writes in the chat "c". */
const msg = (body: Body, properties: MessageInitShape<typeof dto.MsgSchema> = {}) =>
  dto.make(dto.MsgSchema, {
    msgBase: { chatId: "c", senderId: "bob", msgType: dto.msgTypeOf(body?.case) },
    msgContent: { body },
    ...properties,
  });

/**
 * Shared by two notices with different results: a group that begins yields ann alone, while people
 * who join also yield the second chat, the members and the department.
 */
const joined = {
  operatorId: "ann",
  userIdList: ["cat"],
  chatList: [{ chatId: "c2", userIdList: ["dan"] }],
  departmentList: [{ departmentId: "d", userIdList: ["eve"] }],
};

const text = { case: "text", value: { mentionUserList: [{ userId: "ann" }] } } as const;

test.each<[string, dto.Msg, string]>([
  ["a text with a mention", msg(text), "c bob ann"],
  ["a quote", msg(undefined, { msgPropReply: { replyMsgId: "m" } }), "c bob m"],
  [
    "a reaction",
    msg(undefined, { msgPropReaction: { reactionList: [{ userIdList: ["cat", "cat"] }] } }),
    "c bob cat",
  ],
  [
    "forwarded messages",
    msg({
      case: "mergeForward",
      value: {
        chatId: "c0",
        forwardMsgList: [
          {
            msgBase: { senderId: "eve", msgType: dto.MsgType.TEXT },
            msgContent: { body: text },
            msgReply: { msgId: "m" },
          },
        ],
      },
    }),
    "c c0 bob eve ann m",
  ],
  ["a group that begins", msg({ case: "groupCreateNotify", value: joined }), "c bob ann"],
  [
    "people who join",
    msg({ case: "groupMemberJoin", value: joined }),
    "c c2 bob ann cat dan eve d",
  ],
  [
    "an owner who leaves",
    msg({
      case: "groupMemberQuit",
      value: { userIdList: ["ann"], isTransfer: true, newOwnerId: "cat" },
    }),
    "c bob cat ann",
  ],
  [
    "an invitation to a call",
    msg({ case: "rtcRoomInvitation", value: { rtcRoomId: "r", userIdList: ["ann"] } }),
    "c bob ann r",
  ],
])("with %s come the records that it is drawn with", (_, message, expected) => {
  const found = new MsgReferences([message]);
  // Chats come first, then users, quotes, departments and calls, and within each the order of
  // insertion. For the forwarded messages that is c c0, then bob eve ann, then m. Sticker ids
  // aren't looked at.
  const ids = [
    ...found.chatIds,
    ...found.chatIdsByUser.keys(),
    ...found.quotedMsgIds,
    ...found.departmentIds,
    ...found.rtcRoomIds,
  ];
  // A message without a quote leaves an empty id in its set, which would otherwise show as an
  // extra space.
  expect(ids.filter((id) => id !== "").join(" ")).toBe(expected);
});

test("a user is looked up with every chat in which he is seen", () => {
  const elsewhere = dto.make(dto.MsgSchema, { msgBase: { chatId: "c2", senderId: "bob" } });
  // Bob writes twice in c and once in c2. The repeated chat is kept once, at its first place.
  const { chatIdsByUser } = new MsgReferences([msg(undefined), elsewhere, msg(undefined)]);
  expect([...(chatIdsByUser.get("bob") ?? [])]).toEqual(["c", "c2"]);
});
