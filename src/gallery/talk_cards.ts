/** What people send that isn't in words of their own. */
import type { MessageInitShape } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import { avatar, longName } from "./people";

/**
 * An entry is a message cut down to what differs between examples: the body, whose `case` picks
 * the kind of content, and perhaps reactions. `by` takes no value but "me", so an entry that isn't
 * one's own leaves it out instead of naming a sender.
 */
type Said = Pick<MessageInitShape<typeof dto.MsgSchema>, "msgPropReaction"> & {
  readonly by?: "me";
  readonly body: MessageInitShape<typeof dto.MsgContentSchema>["body"];
};
type ForwardMsg = MessageInitShape<typeof dto.MsgMergeForward_ForwardMsgSchema>;

/**
 * One object shared by the entries that show reactions, so a change here shows in all of them. The
 * total is a bigint and has to be kept in step with the list by hand: two ids, hence 2n.
 */
const msgPropReaction = {
  reactionList: [{ emojiId: "smile", userIdList: ["ann", "max"], userTotalCount: 2n }],
};
/**
 * Builds what forwarded messages have in common, all from the index. Odd and even indexes
 * alternate between two senders: 0 gives "forwarded-0", sequence 1n, "max" under the long name; 1
 * gives "forwarded-1", sequence 2n, "ann" under the short one. The time is the same throughout, so
 * only the sequence tells their order.
 */
const said = (index: number, msgType: dto.MsgType) => ({
  msgId: `forwarded-${index}`,
  msgBase: {
    chatSeqId: BigInt(index + 1),
    senderId: index % 2 ? "ann" : "max",
    msgType,
    msgCreatedAt: 1_741_962_030_000n,
  },
  senderName: index % 2 ? "张三" : longName,
});
/**
 * `as const` keeps `case` as the literal "text". Widened to string, it would no longer pick a
 * member of the body union and the messages below wouldn't type-check.
 */
const text = (content: string) => ({ body: { case: "text", value: { content } } }) as const;

/**
 * The order matters: `cards` shows the whole list once, then cuts out the first entry and the
 * second by position for two private forwards. Anything put in before them changes those cards
 * too. The second entry answers "forwarded-0", quoting just the first line of its text, and the
 * third and last have no content at all.
 */
const forwardMsgList: ForwardMsg[] = [
  { ...said(0, dto.MsgType.TEXT), msgContent: text("一段不长的话\n分成两行") },
  {
    ...said(1, dto.MsgType.TEXT),
    msgContent: text("回答 {{mention:max}}"),
    msgReply: { ...said(0, dto.MsgType.TEXT), msgContent: text("一段不长的话") },
  },
  { ...said(2, dto.MsgType.MERGE_FORWARD), isTooDeep: true },
  {
    ...said(3, dto.MsgType.GROUP_ANNOUNCEMENT),
    msgContent: {
      body: { case: "groupAnnouncement", value: { msgText: { content: "停电通知" } } },
    },
  },
  { ...said(4, dto.MsgType.VOTE) },
];
const { GROUP, PRIVATE } = dto.ChatType;

/**
 * Label and template vary, while the link is the same for each button made here.
 */
const button = (buttonText: string, template: string) => ({
  buttonText,
  template,
  link: { androidUrl: "intent:refused", url: "https://docs.example.com" },
});

/**
 * The result has no `by` and no reactions. A card that needs them spreads the result and adds its
 * own, as two of the rooms in `cards` do.
 */
function roomCard(rtcRoomBase: MessageInitShape<typeof dto.RtcRoomBaseSchema>): Said {
  // The room number comes before the spread, so it is a default: a caller that passes
  // `rtcRoomNumberId` replaces it.
  const value = { rtcRoomBase: { rtcRoomNumberId: "1234567", ...rtcRoomBase } };
  return { body: { case: "rtcRoomCard", value } };
}

/** A room that was open for so many seconds. */
const ended = (seconds: number) => ({
  rtcRoomStatus: dto.RtcRoomStatus.RTC_ROOM_STATUS_END,
  rtcRoomCreatedAt: 1_741_962_030_000n,
  rtcRoomEndedAt: 1_741_962_030_000n + BigInt(seconds * 1000),
});

/**
 * Built once, when the module is loaded. The room that is still online therefore began 3,723,000
 * ms, or 1 h 2 min 3 s, before loading, and its age grows while the page stays open. Closed rooms
 * have fixed times: `ended(754)` puts the end 754,000 ms after the start, which is 12 min 34 s,
 * and `ended(65)` makes 1 min 5 s. Seconds given to `ended` must come to whole milliseconds, as
 * BigInt throws on a fraction.
 */
export const cards: readonly Said[] = [
  {
    body: {
      case: "userCard",
      value: { userId: "unknown", userName: longName, userAvatar: avatar },
    },
  },
  { by: "me", body: { case: "userCard", value: { userId: "ann" } }, msgPropReaction },
  { body: { case: "groupCard", value: { chatId: "talk", groupName: "周会" } } },
  {
    body: {
      case: "groupCard",
      value: { chatId: "unknown", groupName: "读书会", groupJoinSessionExpiresAt: 1n },
    },
  },
  {
    body: {
      case: "driveCard",
      value: { type: dto.DriveNodeType.DRIVE_DIRECTORY, name: `${longName} 的资料` },
    },
  },
  {
    by: "me",
    body: { case: "driveCard", value: { name: "年度报告.pdf", mime: "application/pdf" } },
    msgPropReaction,
  },
  {
    by: "me",
    body: { case: "mergeForward", value: { chatType: GROUP, forwardMsgList } },
    msgPropReaction,
  },
  // As it stands until the server has filled it in.
  {
    by: "me",
    body: {
      case: "mergeForward",
      value: { chatType: GROUP, forwardMsgList: [{ msgId: "talk-2" }, { msgId: "talk-3" }] },
    },
  },
  {
    body: {
      case: "mergeForward",
      value: {
        chatType: PRIVATE,
        titleNameList: ["张三", longName],
        forwardMsgList: forwardMsgList.slice(0, 1),
      },
    },
  },
  {
    body: {
      case: "mergeForward",
      value: {
        chatType: PRIVATE,
        titleNameList: ["张三"],
        forwardMsgList: forwardMsgList.slice(1, 2),
      },
    },
  },
  {
    body: {
      case: "card",
      value: {
        schema: "1.0",
        v1: {
          header: {
            title: "构建失败",
            titleI18n: { en: "The build has failed" },
            template: "orange",
          },
          body: {
            msgText: text("主干上的第 2048 次构建没有通过，{{mention:ann}} 请看一下").body.value,
          },
          footer: {
            buttonList: [
              button("查看", "primary_filled"),
              button("重试", "primary"),
              button("停止", "danger"),
              button(longName, "secondary"),
              button("忽略", "danger_text"),
            ],
            buttonAlign: "right",
          },
        },
      },
    },
    msgPropReaction,
  },
  {
    body: {
      case: "card",
      value: {
        schema: "1.0",
        v1: { header: { title: `只有标题的卡片 ${longName}`, template: "blue" } },
      },
    },
  },
  { by: "me", body: { case: "card", value: { schema: "2.0" } }, msgPropReaction },
  roomCard({
    rtcRoomName: "周会",
    rtcRoomStatus: dto.RtcRoomStatus.RTC_ROOM_STATUS_ONLINE,
    rtcRoomCreatedAt: BigInt(Date.now() - 3_723_000),
  }),
  { ...roomCard({ rtcRoomName: longName, ...ended(754) }), by: "me", msgPropReaction },
  roomCard({
    chatId: "talk",
    rtcRoomType: dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA,
    rtcRoomEndReason: dto.RtcRoomEndReason.REJECT,
    ...ended(5),
  }),
  {
    ...roomCard({
      chatId: "talk",
      rtcRoomType: dto.RtcRoomType.RTC_ROOM_TYPE_MICROPHONE,
      ...ended(65),
    }),
    by: "me",
    msgPropReaction,
  },
];
