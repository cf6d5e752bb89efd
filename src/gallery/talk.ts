/** A group that says all that a message can. */
import type { MessageInitShape } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import { UiMentionUser, type UiMsgUpload } from "~/store/records";
import { UiMsgPatch } from "~/store/records/patch";
import { chatsApply, usersApply } from "~/store/server_records";
import { updateState } from "~/store/store";
import { avatar, busyUser, longName } from "./people";
import { cards } from "./talk_cards";
import { media } from "./talk_media";

const { MsgStatus, MsgType } = dto;
/**
 * `as const` keeps the three as literal types, so they fit `keyof typeof names` where a plain
 * string wouldn't.
 */
const [me, ann, max] = ["me", "ann", "max"] as const;
export const chatId = "talk";
const names = { me: "林晓", ann: "张三", max: longName };
const { OWNER, ADMIN, MEMBER } = dto.GroupRole;
const roles: Readonly<Record<string, dto.GroupRole>> = { me: MEMBER, ann: OWNER, max: ADMIN };
const tomorrow = BigInt(Date.now() + 86_400_000);

type Content = MessageInitShape<typeof dto.MsgContentSchema>["body"];
type Base = MessageInitShape<typeof dto.MsgBaseSchema>;

/**
 * One line of the talk in short form: the fields of a message plus a few shortcuts, which `msg`
 * turns into the base and the content. With nothing but `text` it is a text message from ann.
 */
interface Said extends Omit<MessageInitShape<typeof dto.MsgSchema>, "$typeName"> {
  readonly by?: keyof typeof names;
  readonly text?: string;
  readonly body?: Content;
  /**
   * Overrides the type that follows from the body. The vote below uses it to have a type and no
   * content.
   */
  readonly msgType?: dto.MsgType;
  readonly msgStatus?: dto.MsgStatus;
  /**
   * Not part of the message: `fillTalk` lays it on the patch.
   */
  readonly uploadList?: readonly UiMsgUpload[];
}

const emojiList = [{ emojiId: "smile", emojiName: "微笑" }];
const lines = (count: number, text: string) =>
  Array.from({ length: count }, (_, line) => `${line + 1}. ${text}`).join("\n");
/**
 * 40 numbered lines, against the 18 of the passage in the talk that says it still fits.
 */
const essay = lines(40, "会议室里的灯昨晚又没有关，请最后离开的人顺手关一下。");

/**
 * Only the stated size is changed, to one by a million; the picture behind it is still the square
 * avatar, and `change` leaves the avatar itself alone. The id "0" is what `{{attach:0}}` in the
 * text refers to.
 */
const tallPicture = {
  attachmentId: "0",
  attachmentContent: {
    attachment: {
      case: "image",
      value: dto.change(avatar, { imageWidth: 1n, imageHeight: 1_000_000n }),
    },
  },
} as const;

const sticker: Content = {
  case: "sticker",
  value: { sticker: { stickerId: "s1", stickerImage: avatar } },
};

/**
 * The place in this list becomes the id, so order matters: the reply to "talk-6" means the seventh
 * entry, the question right before it. Whoever inserts a line above must adjust that id. The
 * reaction "smile2" has no emoji in the gallery's store, whose ids read "smile-2", and its total
 * of 1500 goes far beyond the five users listed.
 */
const talk: readonly Said[] = [
  { body: { case: "groupCreateNotify", value: { operatorId: ann } } },
  {
    body: {
      case: "groupMemberJoin",
      value: {
        operatorId: ann,
        userIdList: [me, max],
        source: dto.GroupJoinSource.GROUP_JOIN_BY_ADD,
      },
    },
  },
  { text: "早" },
  { text: "今天下午三点在大会议室开周会，大家把上周的进展准备一下，每人五分钟。" },
  { by: me, text: "收到{{emoji:smile}}{{emoji:smile}}", msgPropRead: { userReadCount: 2n } },
  {
    by: max,
    text: "The agenda is at lumora.example.com/agenda and https://docs.example.com/a/very/long/path/that/does/not/fit?into=one&line=of#text",
    msgPropReaction: {
      reactionList: [
        { emojiId: "smile", userIdList: [me, ann], userTotalCount: 2n, isReaction: true },
        { emojiId: "smile2", userIdList: [ann, max, me, "u4", "u5"], userTotalCount: 1500n },
      ],
    },
  },
  { text: "{{mention:me}} 你来做记录可以吗？{{mention:all}} 请准时" },
  {
    by: me,
    text: "{{mention:ann}} {{mention:max}} 没问题",
    msgPropRead: { userReadCount: 0n },
    msgPropReply: { replyMsgId: "talk-6" },
    msgPropReaction: {
      reactionList: [{ emojiId: "smile", userIdList: [ann], userTotalCount: 1n }],
    },
  },
  { body: sticker },
  {
    by: me,
    body: sticker,
    msgPropReaction: {
      reactionList: [{ emojiId: "smile", userIdList: [ann, max], userTotalCount: 2n }],
    },
  },
  { by: me, text: "还在路上", msgStatus: MsgStatus.SENDING },
  { by: me, text: "这条没有发出去，因为电梯里没有信号", msgStatus: MsgStatus.SENT_FAILED },
  { by: me, text: "写错了", msgStatus: MsgStatus.RECALLED },
  { text: "会议纪要的模板放在云盘里了", msgPropPin: { isPin: true, userId: max } },
  { msgType: MsgType.VOTE },
  { text: lines(18, "这段还放得下") },
  { text: essay },
  { by: me, text: essay, msgPropRead: { userReadCount: 12n } },
  {
    body: {
      case: "groupMemberBanNotify",
      value: { operatorId: ann, userIdList: [max], banInfo: { isBan: true, value: tomorrow } },
    },
  },
  { text: "\u202e倒着写的 cn.example.com" },
  {
    body: {
      case: "text",
      value: { content: "细长的图{{attach:0}}", attachmentList: [tallPicture] },
    },
  },
  ...cards,
  ...media,
];

export const msgIds = talk.map((_, index) => `talk-${index}`);

/**
 * `body` wins over `text`; with neither, the content stays empty and the type is unknown unless
 * `msgType` says otherwise. For "早" the body's case is "text", and the type is looked up from
 * that. `props` is spread first, so the id always comes from the index.
 */
function msg({ by = ann, text, body, msgType, msgStatus, ...props }: Said, index: number): dto.Msg {
  const words = { content: text, emojiList, mentionUserList: [ann, me].map(member) };
  const content = dto.make(dto.MsgContentSchema, {
    body: body ?? (text ? { case: "text", value: words } : undefined),
  });
  const msgBase: Base = {
    chatId,
    senderId: by,
    msgType: msgType ?? dto.msgTypeOf(content.body.case),
    msgStatus,
    msgCreatedAt: BigInt(Date.now() - 60_000),
  };
  return dto.make(dto.MsgSchema, {
    ...props,
    msgId: msgIds[index],
    msgBase,
    msgContent: content,
  });
}

/**
 * Used by `msg` further up, which works because `msg` is first called from `fillTalk`, after the
 * whole module has run.
 */
const member = (userId: keyof typeof names) => ({
  userId,
  userName: names[userId],
  isInChat: true,
});

export function fillTalk(): void {
  const users = Object.entries(names).map(([userId, userName]) =>
    dto.make(dto.UserSchema, {
      userId,
      userBase: {
        userBaseVersion: 1n,
        userName,
        userAvatar: avatar,
        ...(userId === ann && {
          userIntro: { introText: "周五不在办公室，有事请发邮件给我" },
          userStatus: busyUser.userStatus,
          leaveEndAt: busyUser.leaveEndAt,
        }),
      },
      chatUserList: [{ chatId, chatUserBase: { groupUserBase: { groupRole: roles[userId] } } }],
    }),
  );
  const chat = dto.make(dto.ChatSchema, {
    chatId,
    chatBase: { chatBaseVersion: 1n, chatType: dto.ChatType.GROUP },
    chatUserInfo: { chatUserInfoVersion: 1n, groupUserInfo: { groupShowAlias: true } },
  });
  const patches = talk.map((said, index) => {
    // Each message is marked as if ann had read a mention of her, whatever its text says. It
    // replaces any such list that came with the patch.
    const mentionUserList = [new UiMentionUser({ userId: ann, isRead: true })];
    const patch = UiMsgPatch.fromMsg(msg(said, index));
    return [
      msgIds[index] ?? "",
      { ...patch, mentionUserList, uploadList: said.uploadList },
    ] as const;
  });
  updateState((state) => {
    const mine = state.with({ profile: state.profile.with({ userId: me }) });
    const known = chatsApply(usersApply(mine, users), [chat]);
    return msgUpsertMany(known, patches, { createIfMissing: true });
  });
}
