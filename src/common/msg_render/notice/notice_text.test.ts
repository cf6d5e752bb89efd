/*
 * Checks the sentences that noticeText gives for group notices, and banDurationText by itself. A
 * helper wraps a notice body in a message, renders it and swaps each token for the values in its
 * payload, so the expected strings hold plain ids. Most tables merge a small override into a base
 * notice, which keeps a row down to what it tests. Values without a name must throw, save for the
 * source of a join, which falls back to a plain sentence.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { describe, expect, test } from "vitest";
import { decodeTokenPayload, parseMarkup } from "~/base/token";
import * as dto from "~/dto";
import { UiMsg } from "~/store/records";
import { banDurationText } from "./member_ban_notice";
import { noticeText } from "./notice_text";

type Body = MessageInitShape<typeof dto.MsgContentSchema>["body"];
const { ChatUpdateType, GroupAllowType, GroupJoinSource, GroupQuitSource } = dto;

/** What "me" reads, with ids for names. */
function read(body: Body, isSentByMyself = false): string {
  // The reader is fixed as "me" and the 12-hour clock is off, so the body and isSentByMyself are
  // all that vary between cases.
  const msg = new UiMsg({ msgContent: dto.make(dto.MsgContentSchema, { body }) });
  const pieces = parseMarkup(noticeText(msg, { profileId: "me", isSentByMyself }, false));
  // Text passes unchanged. The payload values of a token are flattened first, so a list of ids
  // reads "bob、cat" and a single id stands alone.
  return pieces
    .map((piece) =>
      "text" in piece
        ? piece.text
        : Object.values(decodeTokenPayload(piece.payload)).flat().join("、"),
    )
    .join("");
}

/**
 * Milliseconds in a day, as a bigint because the value fields of the notices are 64-bit.
 */
const DAY = 86_400_000n;

describe("who came", () => {
  // Here bob is invited both directly and through the department, so the first row, which names
  // him once, also covers duplicates.
  const joined = {
    operatorId: "ann",
    userIdList: ["bob"],
    chatList: [{ chatId: "Lunch", userIdList: ["cat"] }],
    departmentList: [{ departmentId: "Sales", userIdList: ["dan", "bob", "eve"] }],
  };
  const sees = "新成员可以查看全部的历史消息";

  // When the reader is the operator, the chat and the department are named as such. For another
  // reader they are replaced by their members, after those invited directly.
  test.each([
    [{}, `ann 邀请 bob、cat、dan、eve 加入群聊，${sees}`],
    [{ operatorId: "me" }, `me 邀请 bob、群聊 (Lunch)、部门 (Sales) 加入群聊，${sees}`],
    [
      { operatorId: "me", userIdList: [], departmentList: [] },
      `me 邀请 群聊 (Lunch) 加入群聊，${sees}`,
    ],
    [
      { ...only("bob"), source: GroupJoinSource.GROUP_JOIN_BY_LINK },
      `bob 通过 ann 分享的群链接加入群聊，${sees}`,
    ],
    [
      { ...only("bob"), source: GroupJoinSource.GROUP_JOIN_BY_DEPARTMENT_AUTO_JOIN },
      `因部门变更 bob 加入群聊，${sees}`,
    ],
    [{ ...only("bob"), source: unnamed }, `bob 加入群聊，${sees}`],
  ])("%o", (notice, sentence) => {
    expect(read({ case: "groupMemberJoin", value: { ...joined, ...notice } })).toBe(sentence);
  });

  // Empties the other two lists so that one newcomer remains. It is a function declaration, which
  // is hoisted, because the table above already calls it.
  function only(userId: string) {
    return { userIdList: [userId], chatList: [], departmentList: [] };
  }
});

describe("who went", () => {
  // The new owner is set for every row but shows only in the one with isTransfer.
  const left = { operatorId: "ann", userIdList: ["bob", "cat"], newOwnerId: "dan" };
  test.each([
    [{ source: GroupQuitSource.BY_REMOVE }, "ann 将 bob、cat 移出群聊"],
    [{ source: GroupQuitSource.BY_SELF }, "ann 退出群聊"],
    [{ source: GroupQuitSource.BY_SELF, isTransfer: true }, "ann 将群主转让给 dan 并退出群聊"],
    [{ source: GroupQuitSource.BY_DEPARTMENT_AUTO_QUIT }, "因部门变更 bob、cat 退出群聊"],
    [{ source: GroupQuitSource.BY_DISBAND }, "ann 将群聊解散"],
  ])("%o", (notice, sentence) => {
    expect(read({ case: "groupMemberQuit", value: { ...left, ...notice } })).toBe(sentence);
  });

  const revoked = { operatorId: "ann", userIdList: ["bob", "cat", "dan"] };
  // The 3 is the length of userIdList. In the rows where the message is my own, the department or
  // chat stands for its people; in the other one they are listed by id.
  test.each([
    [{ departmentId: "Sales" }, true, "部门 (Sales，共 3 人)"],
    [{ chatId: "Lunch" }, true, "群聊 (Lunch，共 3 人)"],
    [{ userId: "bob", chatId: "Lunch" }, false, "bob、cat、dan"],
  ])("with an invitation taken back: %o, by me: %s", (option, isMine, who) => {
    const value = { ...revoked, option };
    expect(read({ case: "groupMemberJoinRevokeNotify", value }, isMine)).toBe(
      `ann 撤销了入群申请，${who} 被移出了群聊`,
    );
  });
});

describe("who may do what", () => {
  type GroupInfo = MessageInitShape<typeof dto.ChatInfo_GroupInfoSchema>;
  // Fields left out of groupInfo take their protobuf defaults, so the rows with {} test what an
  // unset name, flag or permission says.
  const settingSentence = (updateType: dto.ChatUpdateType, groupInfo: GroupInfo) => {
    const value = { operatorId: "ann", updateType, chat: { chatInfo: { groupInfo } } };
    return read({ case: "chatUpdateNotify", value });
  };
  const { GROUP_ALLOW_ADMIN } = GroupAllowType;
  test.each([
    [ChatUpdateType.GROUP_NAME, {}, "恢复了默认群名称"],
    [ChatUpdateType.GROUP_JOIN_CONFIRM, {}, "关闭了进群确认，新成员进群不需要群主或管理员确认"],
    [
      ChatUpdateType.GROUP_ALLOW_PIN,
      { groupAllowPin: GROUP_ALLOW_ADMIN },
      "设置了仅群主和管理员可以标记或取消重要消息",
    ],
    [ChatUpdateType.GROUP_ALLOW_SEND_MSG, {}, "设置了所有成员可以发送消息"],
    [ChatUpdateType.GROUP_MEMBER_QUIT_NOTIFY, {}, "设置了成员退群消息所有成员可见"],
  ])("setting %s as %o", (updateType, groupInfo, phrase) => {
    expect(settingSentence(updateType, groupInfo)).toBe(`ann ${phrase}`);
  });

  // With isDuration the value is a length, and 0 means no history at all. Without it the value is
  // a moment, and 0 means no limit. A length of 365 days must read as 1 year.
  test.each([
    [false, 0n, "可以查看全部的"],
    [true, 0n, "不可查看"],
    [true, 3n * DAY, "可以查看 3 天内的"],
    [true, 365n * DAY, "可以查看 1 年内的"],
    [false, 1_741_962_030_000n, "可以查看 2025年3月14日 "],
  ])("history of isDuration %s and %o", (isDuration, value, phrase) => {
    const groupNewMemberViewHistory = { isDuration, value };
    // Just the beginning is compared, because the sentence goes on after the phrase.
    expect(
      settingSentence(ChatUpdateType.GROUP_NEW_MEMBER_VIEW_HISTORY, { groupNewMemberViewHistory }),
    ).toContain(`ann 设置了新成员${phrase}`);
  });

  // The name is shaped like a user token. If it were parsed as one, read would put the payload in
  // its place and the name would not come back letter for letter.
  test("a group's name can't pass for a member", () => {
    const groupName = "{{user:$01$02}}";
    const chat = { chatBase: { groupBase: { groupName } } };
    const value = { operatorId: "ann", updateType: ChatUpdateType.GROUP_NAME, chat };
    expect(read({ case: "chatUpdateNotify", value })).toBe(`ann 将群名称修改为 "${groupName}"`);
  });

  const banned = { operatorId: "ann", userIdList: ["bob"] };
  // The row without isBan lifts the ban although its value is a whole day, so the flag wins over
  // the value. The row without a value is permanent, as an unset value is 0n.
  test.each([
    [{ isBan: true, isDuration: true, value: DAY }, "将 bob 禁言 1 天"],
    [{ isBan: true, value: 1_741_962_030_000n }, "将 bob 禁言至 2025年3月14日 "],
    [{ isBan: true }, "将 bob 永久禁言"],
    [{ value: DAY }, "将 bob 解除禁言"],
  ])("%o", (banInfo, phrase) => {
    const sentence = read({ case: "groupMemberBanNotify", value: { ...banned, banInfo } });
    expect(sentence).toContain(`ann ${phrase}`);
  });

  test.each([
    [{ case: "groupManagerUpdateNotify", value: banned }, "ann 将 bob 添加为群管理员"],
    [
      { case: "groupTransferNotify", value: { operatorId: "ann", newOwnerId: "bob" } },
      "ann 将群主转让给 bob",
    ],
    [{ case: "groupCreateNotify", value: { operatorId: "ann" } }, "ann 发起群聊"],
  ] satisfies [Body, string][])("%o", (body, sentence) => expect(read(body)).toBe(sentence));
});

/** A value that this version has no name for. */
const unnamed = 99 as never;

// The rows are an unknown setting, an unknown permission within a known setting, an unknown reason
// for leaving, and a message with no body.
test.each([
  { case: "chatUpdateNotify", value: { updateType: unnamed } },
  {
    case: "chatUpdateNotify",
    value: {
      updateType: ChatUpdateType.GROUP_ALLOW_PIN,
      chat: { chatInfo: { groupInfo: { groupAllowPin: unnamed } } },
    },
  },
  { case: "groupMemberQuit", value: { source: unnamed } },
  undefined,
] satisfies Body[])("news from a newer server fail: %o", (body) => {
  // The call is wrapped in a function so that expect can catch the error; called directly, it
  // would throw before expect ran.
  expect(() => read(body)).toThrow("UNRECOGNIZED");
});

// The first row uses every unit once, the next two drop those that are zero, and the last is under
// a second, which leaves nothing to say.
test.each([
  [90_061_000, "1 天 1 时 1 分 1 秒"],
  [3_600_000, "1 时"],
  [172_800_000, "2 天"],
  [999, ""],
])("%i ms: %o", (ms, text) => expect(banDurationText(ms)).toBe(text));
