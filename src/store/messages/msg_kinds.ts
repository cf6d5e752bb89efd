/** What each kind of message does. A new one is a line here; then the compiler asks for its view. */
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { isMeeting, isVideoCall } from "~/store/calls/room_kind";
import { cardTitle, fileDisplayName } from "~/store/entries/display_name";
import type { UiMsg, VamuxContext } from "~/store/records";
import { uiMsgFromForwardMsg } from "./merge_forward";
import { textImages, textWithImages, textWithNames } from "./msg_text";
import type { UploadedFiles } from "./msg_upload";

/** These never stand in a chat. What they change is in the push table. */
type News =
  | `update${string}`
  | `user${string}Notify`
  | "userChatOrderUpdate"
  | "userTyping"
  | "userMsgRead"
  | `chat${"User" | "Unread" | "Draft" | "CustomGroupInfo"}UpdateNotify`
  | `rtcRoom${string}Notify`
  | "rtcRoomInvitationCancel"
  | "rtcRoomJoinConfirm"
  | "rtcRoomShareInvitation";

export type ChatMsgKind = Exclude<dto.MsgKind, News>;

/** Ids of the records with which a message is drawn, besides its sender and its chat. */
export interface References {
  readonly userIds?: readonly string[];
  readonly chatIds?: readonly string[];
  readonly departmentIds?: readonly string[];
  readonly stickerIds?: readonly string[];
  readonly rtcRoomIds?: readonly string[];
  /** Messages inside it, which refer to records themselves. */
  readonly msgs?: readonly dto.Msg[];
}

interface MsgTraits<Content> {
  /** It stands between the messages without a bubble, and can't be selected. */
  readonly isNotice?: true;
  /** Its view brings an outline and places the reactions in it; all others stand in the plain bubble. */
  readonly hasOutline?: true;
  /** Stands for it where it has but one line. Texts and notices say theirs themselves. */
  summary?(content: Content, msg: UiMsg): string | undefined;
  references?(content: Content): References;
  /** What it holds once its files are on the server. Nothing when they change nothing. */
  uploaded?(content: Content, files: UploadedFiles): Content | undefined;
  /** It can be forwarded: also by itself, or only merged with others into one. */
  readonly forwarding?: "any" | "merged";
  /** What is sent when it is forwarded, where that isn't the same. */
  forwarded?(content: Content, msg: UiMsg, state: VamuxContext): dto.MsgBody;
  /** What the media gallery shows of it. */
  media?(content: Content): readonly (dto.FileImage | dto.FileVideo)[];
}

const msgKinds = {
  text: {
    forwarding: "any",
    references: mentioned,
    uploaded: (text, { images }) => textWithImages(text, images),
    forwarded: (text, { msgBase }, state) => ({
      case: "text",
      value: textWithNames(text, msgBase?.chatId, state),
    }),
    media: textImages,
  },
  groupAnnouncement: {
    forwarding: "any",
    references: ({ msgText }) => mentioned(msgText),
    uploaded(announcement, { images }) {
      const msgText = textWithImages(announcement.msgText, images);
      return msgText && dto.change(announcement, { msgText });
    },
    forwarded({ msgText }, { msgBase }, state) {
      const text = textWithNames(msgText, msgBase?.chatId, state);
      return { case: "text", value: dto.change(text, { content: `群公告\n${text.content}` }) };
    },
    media: ({ msgText }) => textImages(msgText),
  },
  image: {
    forwarding: "any",
    hasOutline: true,
    summary: () => translate("common.msg_inline.image", "[图片]"),
    uploaded(_, { images }) {
      const [image] = images.values();
      return image && dto.make(dto.MsgImageSchema, { image });
    },
    media: ({ image }) => [image],
  },
  video: {
    forwarding: "any",
    hasOutline: true,
    summary: () => translate("common.msg_inline.video", "[视频]"),
    uploaded: (_, { video }) => video && dto.make(dto.MsgVideoSchema, { video }),
    media: ({ video }) => [video],
  },
  audio: {
    forwarding: "merged",
    hasOutline: true,
    summary: () => translate("common.msg_inline.audio", "[语音]"),
    uploaded: (_, { audio }) => audio && dto.make(dto.MsgAudioSchema, { audio }),
  },
  file: {
    forwarding: "any",
    hasOutline: true,
    summary: ({ file }, msg) =>
      `${translate("common.msg_inline.file", "[文件]")} ${fileDisplayName(msg, file)}`,
    uploaded: (_, { file }) => file && dto.make(dto.MsgFileSchema, { file }),
  },
  sticker: {
    forwarding: "any",
    hasOutline: true,
    summary: () => translate("common.msg_inline.sticker", "[动画表情]"),
    references: ({ sticker }) => ({ stickerIds: [sticker.stickerId] }),
  },
  userCard: {
    forwarding: "any",
    hasOutline: true,
    summary: () => translate("common.msg_inline.user_card", "[个人名片]"),
    references: ({ userId }) => ({ userIds: [userId] }),
  },
  groupCard: {
    forwarding: "any",
    hasOutline: true,
    summary: () => translate("common.msg_inline.group_card", "[群名片]"),
    references: ({ chatId }) => ({ chatIds: [chatId] }),
  },
  mergeForward: {
    forwarding: "any",
    hasOutline: true,
    summary: () => translate("common.msg_inline.merge_forward", "[聊天记录]"),
    references: forwardedMsgs,
    forwarded: (content, { msgId }) => ({
      case: "mergeForward",
      value: dto.change(content, { formerForwardMsgId: msgId }),
    }),
  },
  rtcRoomCard: {
    forwarding: "any",
    hasOutline: true,
    summary: ({ rtcRoomBase }) => roomSummary(rtcRoomBase),
    references: ({ rtcRoomId }) => ({ rtcRoomIds: [rtcRoomId] }),
  },
  rtcRoomInvitation: {
    references: (invitation) => ({ ...people(invitation), rtcRoomIds: [invitation.rtcRoomId] }),
  },
  articleLink: { forwarding: "any" },
  location: { forwarding: "any" },
  vote: {},
  driveCard: {
    hasOutline: true,
    summary: () => translate("common.msg_inline.drive_card", "[云盘分享]"),
  },
  card: { hasOutline: true, summary: cardSummary },

  chatUpdateNotify: { isNotice: true, references: operator },
  groupCreateNotify: { isNotice: true, references: operator },
  groupMemberJoin: { isNotice: true, references: joined },
  groupMemberJoinRequest: { references: joined },
  groupMemberJoinRevokeNotify: {
    isNotice: true,
    references: (notice) => ({
      ...people(notice),
      chatIds: [notice.option.chatId],
      departmentIds: [notice.option.departmentId],
    }),
  },
  groupMemberQuit: {
    isNotice: true,
    references: ({ operatorId, userIdList, isTransfer, newOwnerId }) => ({
      userIds: [operatorId, isTransfer ? newOwnerId : "", ...userIdList],
    }),
  },
  groupManagerUpdateNotify: { isNotice: true, references: people },
  groupTransferNotify: {
    isNotice: true,
    references: ({ operatorId, newOwnerId }) => ({ userIds: [operatorId, newOwnerId] }),
  },
  groupMemberBanNotify: { isNotice: true, references: people },
} satisfies { readonly [Kind in ChatMsgKind]: MsgTraits<dto.MsgContents[Kind]> };

type MsgKinds = typeof msgKinds;
export type NoticeKind = {
  [Kind in ChatMsgKind]: MsgKinds[Kind] extends { isNotice: true } ? Kind : never;
}[ChatMsgKind];

/** What a message does by its kind, and its content to do it with. */
export function msgTraitsOf(msg: dto.SomeMsg) {
  const table: Readonly<Partial<Record<dto.MsgKind, MsgTraits<unknown>>>> = msgKinds;
  const { case: kind, value: content } = dto.msgBodyOf(msg) ?? {};
  return { traits: (kind && table[kind]) ?? {}, kind, content };
}

function roomSummary(room: dto.RtcRoomBase): string {
  if (isMeeting(room)) return translate("common.msg_inline.rtc_room_card.meeting", "[视频会议]");
  return isVideoCall(room)
    ? translate("common.msg_inline.rtc_room_card.camera", "[视频通话]")
    : translate("common.msg_inline.rtc_room_card.microphone", "[语音通话]");
}

function cardSummary(card: dto.MsgCard): string | undefined {
  if (!isCardKnown(card)) return undefined;
  return `${translate("common.msg_inline.card", "[卡片]")} ${cardTitle(card.v1.header)}`;
}

/** Later versions of the protocol may lay them out in another way. */
export function isCardKnown({ schema }: dto.MsgCard): boolean {
  return schema === "1.0";
}

function mentioned({ mentionUserList }: dto.MsgText): References {
  return { userIds: mentionUserList.map(({ userId }) => userId) };
}

function operator({ operatorId }: { operatorId: string }): References {
  return { userIds: [operatorId] };
}

function people(notice: { operatorId: string; userIdList: readonly string[] }): References {
  return { userIds: [notice.operatorId, ...notice.userIdList] };
}

type Joined = dto.MsgGroupMemberJoin | dto.MsgGroupMemberJoinRequest;

function joined(notice: Joined): References {
  return {
    userIds: [notice.operatorId, ...joinedUserIds(notice)],
    chatIds: notice.chatList.map(({ chatId }) => chatId),
    departmentIds: notice.departmentList.map(({ departmentId }) => departmentId),
  };
}

/** They were chosen one by one, or with a whole group or department. */
export function joinedUserIds({ userIdList, chatList, departmentList }: Joined): string[] {
  return [userIdList, ...[...chatList, ...departmentList].map((item) => item.userIdList)].flat();
}

function forwardedMsgs({ chatId, forwardMsgList }: dto.MsgMergeForward): References {
  return { msgs: forwardMsgList.map((msg) => uiMsgFromForwardMsg(msg, chatId).toMsg()) };
}
