import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { UiMsg, VamuxContext } from "~/store/records";
import { chatsApply, usersApply } from "~/store/server_records";
import { msgRights } from "./msg_rights";

const { OWNER, ADMIN, MEMBER } = dto.GroupRole;
/**
 * The keys are user ids as well. Two admins and two plain members let a case set somebody against
 * another of the same rank, such as admin against deputy.
 */
const roles = { owner: OWNER, admin: ADMIN, deputy: ADMIN, member: MEMBER, guest: MEMBER };
type Who = keyof typeof roles;

interface Case {
  readonly me?: Who;
  /** Who wrote the message; me, unless told. */
  readonly by?: Who;
  readonly type?: dto.MsgType;
  readonly status?: dto.MsgStatus;
  /** The server hasn't got it. */
  readonly isLocal?: boolean;
  readonly isPinned?: boolean;
  readonly isPrivate?: boolean;
  /** What the group allows. */
  readonly groupInfo?: object;
  readonly hasLeft?: boolean;
}

const chatId = "c";

/**
 * The default of by is me, so me has to stand before it in the pattern. A case without either has
 * "member" reading a message of their own.
 */
function rightsOn({ me = "member", by = me, groupInfo = {}, ...about }: Case): string {
  const { type, status, isLocal, isPinned, isPrivate, hasLeft } = about;
  // A role is told twice, in the user's own record and, for me, in the chat. A private chat has no
  // roles, so both stay empty there.
  const chatUserBase = (who: Who) =>
    isPrivate ? {} : { groupUserBase: { groupRole: roles[who] } };
  const users = Object.keys(roles).map((userId) =>
    dto.make(dto.UserSchema, {
      userId,
      userBase: { userBaseVersion: 1n },
      chatUserList: [{ chatId, chatUserBase: chatUserBase(userId as Who) }],
    }),
  );
  const { GROUP, PRIVATE } = dto.ChatType;
  const shown = dto.make(dto.ChatSchema, {
    chatId,
    chatBase: { chatBaseVersion: 1n, chatType: isPrivate ? PRIVATE : GROUP },
    chatUserBase: { chatUserBaseVersion: 1n, ...chatUserBase(me) },
    chatInfo: { chatInfoVersion: 1n, groupInfo },
  });
  const blank = new VamuxContext();
  const mine = blank.with({ profile: blank.profile.with({ userId: me }) });
  // What makes a message local is msgIdClient being the same as msgId, "1" and "1", where one on
  // the server has "a" and "1". The status is set apart from that, so a case for an unsent message
  // gives both.
  const msg = new UiMsg({
    msgId: "1",
    msgBase: dto.make(dto.MsgBaseSchema, {
      chatId,
      senderId: by,
      msgIdClient: isLocal ? "1" : "a",
      msgType: type ?? dto.MsgType.TEXT,
      msgStatus: status ?? dto.MsgStatus.VISIBLE,
    }),
    msgPropPin: dto.make(dto.MsgPropPinSchema, { isPin: isPinned }),
  });
  const state = chatsApply(usersApply(mine, users), [shown]);
  const isRemoved = hasLeft ? dto.GroupQuitSource.BY_SELF : undefined;
  // Leaving is put on last, over the chat that chatsApply has already stored.
  const rights = msgRights(chatUpsert(state, chatId, { group: { isRemoved } }), msg);
  // An empty array vanishes in flatMap, so { copy: true, forward: false, reply: true } becomes
  // "copy reply".
  return Object.entries(rights)
    .flatMap(([name, has]) => (has ? name : []))
    .join(" ");
}

const { AUDIO, GROUP_ANNOUNCEMENT, RTC_ROOM_CARD } = dto.MsgType;
const { RECALLED, SENT_FAILED, SENDING } = dto.MsgStatus;
const onlyAdmins = dto.GroupAllowType.GROUP_ALLOW_ADMIN;

// Each row holds the title that fills %s, the case, and the rights in full. Ranks show in recall:
// an admin has it for a member's message, but not for another admin's or the owner's. Where only
// admins write, a member loses reply, react, pin and recall at once, as all four need a chat that
// can be written to, and keeps copy, forward and favorite.
test.each<[string, Case, string]>([
  ["my text", {}, "copy forward reply react pin favorite recall"],
  ["one on its way", { isLocal: true, status: SENDING }, "copy"],
  ["one that failed", { isLocal: true, status: SENT_FAILED }, "copy resend"],
  ["a recalled one", { status: RECALLED }, "reply react"],
  ["one recalled but still marked", { status: RECALLED, isPinned: true }, "reply react unpin"],
  ["a voice message", { type: AUDIO }, "viewAudio reply react pin favorite recall"],
  ["a call", { type: RTC_ROOM_CARD }, "forward reply react"],
  [
    "what a colleague wrote to me",
    { by: "guest", isPrivate: true },
    "copy forward reply react pin favorite",
  ],
  [
    "a member's, to the admin",
    { me: "admin", by: "member" },
    "copy forward reply react pin favorite recall",
  ],
  [
    "another admin's, to the admin",
    { me: "admin", by: "deputy" },
    "copy forward reply react pin favorite",
  ],
  [
    "the owner's, to the admin",
    { me: "admin", by: "owner" },
    "copy forward reply react pin favorite",
  ],
  [
    "an admin's, to the owner",
    { me: "owner", by: "admin" },
    "copy forward reply react pin favorite recall",
  ],
  [
    "an announcement where only admins mark",
    { by: "owner", type: GROUP_ANNOUNCEMENT, groupInfo: { groupAllowPin: onlyAdmins } },
    "copy forward reply react favorite",
  ],
  [
    "mine where only admins write",
    { groupInfo: { groupAllowSendMsg: onlyAdmins } },
    "copy forward favorite",
  ],
  ["mine in a group that I have left", { hasLeft: true }, "copy forward favorite"],
])("I can act on %s", (_, about, rights) => {
  // The whole string is compared, so a right too many fails just like one that is absent.
  expect(rightsOn(about)).toBe(rights);
});
