/*
 * Checks which new messages the device tells of, and in what words. said builds a state with one
 * chat and two users, together with a message that is passed straight to isMsgNotified or
 * notificationTexts and never stored in the state. Its defaults describe a message that is
 * notified, so a row names only what differs from that.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { UiMsg, UiProfile, VamuxContext } from "~/store/records";
import { chatsApply, usersApply } from "~/store/server_records";
import { isMsgNotified, notificationTexts } from "./notification";

type Switches = MessageInitShape<typeof dto.UserDeviceInfo_NotificationSettingSchema>;

/** 王五 has said something in the group "午饭" or in private. */
function said(
  content: dto.MsgBody | string,
  {
    switches = undefined as Switches | undefined,
    unread = 1n,
    isPrivate = false,
    isMuted = false,
    senderId = "cat",
    statusEndAt = 0n,
  } = {},
) {
  const userDevice = dto.make(dto.UserDeviceSchema, {
    userDeviceInfo: { notificationSetting: switches },
  });
  // Without switches the profile has no device, which stands for the time before the server has
  // told of it: messages aren't filtered by switches, and details show. An empty object still
  // makes a device, with its switches off.
  const profile = new UiProfile({ userId: "me", userDevice: switches && userDevice });
  const chatType = isPrivate ? dto.ChatType.PRIVATE : dto.ChatType.GROUP;
  // Names for both kinds of chat are given, and chatType decides which counts: the group's own
  // name, or that of the other member.
  const chat = dto.make(dto.ChatSchema, {
    chatId: "c",
    chatBase: {
      chatBaseVersion: 1n,
      chatType,
      groupBase: { groupName: "午饭" },
      privateBase: { minUserId: "cat", maxUserId: "me" },
    },
    chatUserInfo: { chatUserInfoVersion: 1n, isMuteNotification: isMuted },
    chatUnread: { chatUnreadCount: unread },
  });
  const user = (userId: string, userName: string, userStatus = {}) =>
    dto.make(dto.UserSchema, { userId, userBase: { userBaseVersion: 1n, userName, userStatus } });
  // The mute is set in each case, and the end time decides whether it holds. The default 0 is long
  // past, while 9_999_999_999_999 ms is far ahead of the server's clock.
  const myStatus = { isMuteNotification: true, statusEndAt };
  const state = usersApply(chatsApply(new VamuxContext({ profile }), [chat]), [
    user("cat", "王五"),
    user("me", "我", myStatus),
  ]);

  const body: dto.MsgBody =
    typeof content === "string"
      ? { case: "text", value: dto.make(dto.MsgTextSchema, { content }) }
      : content;
  // A message that doesn't count as unread is turned down before any switch is looked at, so this
  // flag has to be set.
  const msg = new UiMsg({
    msgId: "m",
    msgBase: dto.make(dto.MsgBaseSchema, {
      msgType: dto.msgTypeOf(body.case),
      chatId: "c",
      senderId,
      isCountUnread: true,
    }),
    msgContent: dto.make(dto.MsgContentSchema, { body }),
  });
  return { state, msg };
}

/**
 * The general switch is needed but wants nothing by itself, so each set below adds one reason to
 * it.
 */
const on: Switches = { enableNewMessageNotification: true };
const mentions: Switches = { ...on, enableNewMessageNotificationMentionMe: true };
const calls: Switches = { ...on, enableNewMessageNotificationMentionAll: true };
const privately: Switches = { ...on, enableNewMessageNotificationPrivateChat: true };
const myName: dto.MsgBody = {
  case: "text",
  value: dto.make(dto.MsgTextSchema, {
    content: "{{mention:me}}",
    mentionUserList: [{ userId: "me" }],
  }),
};

// The rows for a muted chat, my own message and my status have no switches. They would be notified
// if those checks didn't come first.
test.each([
  ["before the server has told of this device", said("hi"), true],
  ["in a muted chat", said("hi", { isMuted: true }), false],
  ["what I have said elsewhere", said("hi", { senderId: "me" }), false],
  ["while I don't want to be disturbed", said("hi", { statusEndAt: 9_999_999_999_999n }), false],
  ["with all switches off", said(myName, { switches: {} }), false],
  ["of all", said("hi", { switches: { ...on, enableNewMessageNotificationAll: true } }), true],
  ["of mentions: my name", said(myName, { switches: mentions }), true],
  ["of mentions: everybody", said("{{mention:all}}", { switches: mentions }), false],
  ["of calls to everybody", said("{{mention:all}}", { switches: calls }), true],
  ["of private chats", said("hi", { switches: privately, isPrivate: true }), true],
  ["of private chats: a group", said("hi", { switches: privately }), false],
])("the device tells %s", (_, { state, msg }, expected) => {
  expect(isMsgNotified(state, msg)).toBe(expected);
});

const emoji = dto.make(dto.MsgTextSchema, {
  content: "{{emoji:e1}} {{mention:all}}",
  emojiList: [{ emojiId: "e1", emojiName: "微笑" }],
});
const image: dto.MsgBody = { case: "image", value: dto.emptyOf(dto.MsgImageSchema) };
const location: dto.MsgBody = { case: "location", value: dto.emptyOf(dto.MsgLocationSchema) };
const announcement = dto.make(dto.MsgGroupAnnouncementSchema, { msgText: { content: "三点开会" } });
const sticker = dto.make(dto.MsgStickerSchema, { sticker: { stickerName: "加油" } });
const driveCard = dto.make(dto.MsgDriveCardSchema, { name: "合同.pdf" });
const hidden = { switches: { notificationBarShowMsgDetail: false } };

// One unread message gets no count in front, 5 give "[5条]", and 120 are cut to "[99+条]". A private
// chat leaves out the sender, whom the title names already. An empty text has no summary, so only
// the count is told, still under the chat's name; with details hidden the title is the app's name
// as well.
test.each([
  [said("你好", { unread: 5n }), "午饭", "[5条]王五: 你好"],
  [said("你好", { unread: 120n }), "午饭", "[99+条]王五: 你好"],
  [said({ case: "text", value: emoji }), "午饭", "王五: [微笑] @所有人"],
  [said({ case: "groupAnnouncement", value: announcement }), "午饭", "王五: [群公告] 三点开会"],
  [said(image, { isPrivate: true }), "王五", "[图片]"],
  [said({ case: "sticker", value: sticker }), "午饭", "王五: [加油]"],
  [said({ case: "driveCard", value: driveCard }), "午饭", "王五: [云盘分享] 合同.pdf"],
  [said(location), "午饭", "王五: [不支持的消息类型]"],
  [said("", { unread: 3n }), "午饭", "您收到了3条消息"],
  [said("你好", hidden), "Lumora", "您收到了1条消息"],
  [said("你好", { ...hidden, unread: 120n }), "Lumora", "您收到了99+条消息"],
])("text %#", ({ state, msg }, title, body) => {
  expect(notificationTexts(state, msg)).toEqual({ title, body });
});
