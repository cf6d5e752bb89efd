/** How chats come about, and how members come and go. */
import type { MessageInitShape } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import { type Chat, isPrivate, type Membership, membersOf } from "./chat";
import { allMembers } from "./department";
import type { Member } from "./member";
import type { MsgBody } from "./msg";
import { postMsg } from "./posting";
import type { World } from "./world";

/** The private chat of two members, or of one with himself; it is made when there is none. */
export function privateChat(world: World, me: Member, peer: Member): Membership {
  // Sorting gives one id for the pair whoever opens the chat: "b" with "a" makes "ab", and so does
  // "a" with "b".
  const [minUserId = "", maxUserId = ""] = [me.id, peer.id].sort();
  const id = minUserId + maxUserId;
  // One side is enough to look at, since both members get their memberships together when the chat
  // is made.
  const known = me.chats.get(id);
  if (known) return known;

  const chat = addChat(world, id, {
    chatType: dto.ChatType.PRIVATE,
    privateBase: { minUserId, maxUserId },
  });
  // In a chat with himself the member is added only once, by the line below.
  if (peer !== me) addMember(world, chat, peer);
  return addMember(world, chat, me);
}

type GroupInfo = MessageInitShape<typeof dto.ChatInfo_GroupInfoSchema>;

export interface NewGroup {
  readonly owner: Member;
  readonly invitees: Invitees;
  readonly groupName?: string;
  readonly groupAvatar?: dto.FileImage;
  readonly info?: GroupInfo;
  readonly chatType?: dto.ChatType;
}

/**
 * As no duration, the value is a point in time; zero lies before every message, so newcomers may
 * read from the first one.
 */
const allHistory = { isDuration: false, value: 0n };

export function createGroup(world: World, group: NewGroup): Chat {
  const { owner, invitees, groupName, groupAvatar, info, chatType = dto.ChatType.GROUP } = group;
  // The order of the spread matters: info may replace the default rule about history, but never
  // the owner, who is set last.
  const chat = addChat(
    world,
    world.newId(),
    { chatType, groupBase: { groupName, groupAvatar } },
    { groupNewMemberViewHistory: allHistory, ...info, groupOwnerId: owner.id },
  );
  // The owner joins while the chat is empty, so his first visible sequence id is 1 and the notice
  // of the creation is within his view.
  addMember(world, chat, owner, dto.GroupRole.OWNER);
  postMsg(world, chat, owner, {
    body: { case: "groupCreateNotify", value: { operatorId: owner.id } },
  });
  // Being a member by now, the owner is passed over if the invitees name him too.
  addMembers(world, chat, owner, invitees);
  return chat;
}

/** Whom an invitation brings: one by one, with a department, or with another group. */
export type Invitees = Pick<dto.MsgGroupMemberJoin, "userIdList" | "departmentList" | "chatList">;

/** Everyone once, and nobody who is in the group already. */
export function inviteesOf(
  world: World,
  me: Member,
  asked: {
    userIds?: readonly string[];
    departmentIds?: readonly string[];
    chatIds?: readonly string[];
  },
  chat?: Chat,
): Invitees {
  // Filled as the three lists are worked out in turn, so who is named twice stays at the first
  // place only. With u2 invited by id and a department of u2 and u3, u2 stands in the list of
  // users and only u3 under the department.
  const seen = new Set([me.id, ...(chat?.members.keys() ?? [])]);
  // Set.add returns the set, which is truthy, so the filter keeps an unseen id and marks it in one
  // go. Doubles within one list fall out as well.
  const fresh = (members: readonly Member[]) =>
    members.map(({ id }) => id).filter((id) => !seen.has(id) && seen.add(id));
  const { userIds = [], departmentIds = [], chatIds = [] } = asked;
  return dto.make(dto.MsgGroupMemberJoinSchema, {
    userIdList: fresh(userIds.map((id) => world.member(id))),
    departmentList: departmentIds
      .flatMap((id) => world.departments.get(id) ?? [])
      .map((department) => ({
        departmentId: department.id,
        userIdList: fresh(allMembers(department)),
      })),
    chatList: chatIds
      .map((id) => world.membership(me, id).chat)
      .map((other) => ({ chatId: other.id, userIdList: fresh(membersOf(other)) })),
  });
}

/**
 * Direct invitees come first, then those by department, then those by group. Doubles are kept, so
 * they have to be gone before.
 */
export function idsOf({ userIdList, departmentList, chatList }: Invitees): string[] {
  return [userIdList, ...[...departmentList, ...chatList].map((part) => part.userIdList)].flat();
}

/** Takes members into a group, and says so in it. Who is in already stays as he is. */
export function addMembers(
  world: World,
  chat: Chat,
  operator: Member,
  invitees: Invitees,
  source = dto.GroupJoinSource.GROUP_JOIN_BY_ADD,
): void {
  // Checks against the members as they are before anyone is added. It doesn't notice an id that
  // the invitees hold twice; inviteesOf sees to that.
  const newcomers = (ids: readonly string[]) => ids.filter((id) => !chat.members.has(id));
  const joining = dto.make(dto.MsgGroupMemberJoinSchema, {
    userIdList: newcomers(invitees.userIdList),
    departmentList: invitees.departmentList.map(({ departmentId, userIdList }) => ({
      departmentId,
      userIdList: newcomers(userIdList),
    })),
    chatList: invitees.chatList.map(({ chatId, userIdList }) => ({
      chatId,
      userIdList: newcomers(userIdList),
    })),
  });
  const ids = idsOf(joining);
  // When all are in already, nobody is added and no notice is posted.
  if (!ids.length) return;
  // Joining comes before the notice, so that firstVisible counts only older messages. If none of 5
  // messages is recent enough it gives 6, the place that the notice then takes.
  for (const id of ids) addMember(world, chat, world.member(id));
  const { groupNewMemberViewHistory, groupMemberJoinNotify } = chat.info.groupInfo;
  const about = { operatorId: operator.id, source, groupNewMemberViewHistory };
  postMsg(world, chat, operator, {
    body: { case: "groupMemberJoin", value: dto.change(joining, about) },
    msgStatus: statusFor[groupMemberJoinNotify],
  });
}

/** Who sees a notice about members, by the group's setting. */
const statusFor = {
  [dto.GroupNotifyType.GROUP_NOTIFY_ALL]: dto.MsgStatus.VISIBLE,
  [dto.GroupNotifyType.GROUP_NOTIFY_ADMIN]: dto.MsgStatus.VISIBLE_ADMIN,
  [dto.GroupNotifyType.GROUP_NOTIFY_NOBODY]: dto.MsgStatus.INVISIBLE,
};

/** Takes members out of a group. The notice is the last that they get from it. */
export function removeMembers(
  world: World,
  chat: Chat,
  operator: Member,
  userIds: readonly string[],
  notice: (userIdList: string[]) => MsgBody,
): void {
  // Ids of people who aren't in the group are dropped, so the notice names only those who really
  // leave. With nobody left there is no notice.
  const leaving = userIds.filter((id) => chat.members.has(id));
  if (!leaving.length) return;
  const msgStatus = statusFor[chat.info.groupInfo.groupMemberQuitNotify];
  postMsg(world, chat, operator, { body: notice(leaving), msgStatus });
  // A membership stands in two maps, the chat's and the member's, and has to leave both, or one
  // side would still find it.
  for (const id of leaving) {
    chat.members.delete(id);
    world.member(id).chats.delete(chat.id);
  }
}

/**
 * Makes and registers a chat that has no members yet; callers add them afterwards. Private chats
 * pass the id of the pair and no groupInfo, groups a new id.
 */
function addChat(
  world: World,
  id: string,
  base: MessageInitShape<typeof dto.ChatBaseSchema>,
  groupInfo?: GroupInfo,
): Chat {
  const chat: Chat = {
    id,
    base: dto.make(dto.ChatBaseSchema, { ...base, chatBaseVersion: world.newVersion() }),
    info: dto.make(dto.ChatInfoSchema, { chatInfoVersion: world.newVersion(), groupInfo }),
    members: new Map(),
    msgs: [],
    announcements: [],
  };
  world.chats.set(id, chat);
  return chat;
}

/**
 * Puts one and the same membership object in both maps, so a change made through the chat is seen
 * through the member too. An earlier membership would be overwritten, read position included, so
 * callers first make sure that there is none. What was posted before counts as read.
 */
function addMember(world: World, chat: Chat, member: Member, groupRole = dto.GroupRole.MEMBER) {
  const isGroup = !isPrivate(chat);
  const membership: Membership = {
    chat,
    member,
    base: dto.make(dto.ChatUserBaseSchema, {
      chatUserBaseVersion: world.newVersion(),
      groupUserBase: isGroup ? { groupRole } : undefined,
    }),
    info: dto.make(dto.ChatUserInfoSchema, {
      chatUserInfoVersion: world.newVersion(),
      chatUserJoinedAt: world.nowMs(),
      chatAllowMinSeqId: BigInt(firstVisible(world, chat)),
      groupUserInfo: isGroup ? { groupShowAlias: true } : undefined,
    }),
    readSeqId: chat.msgs.length,
    unreadCount: 0,
    mentionCount: 0,
  };
  chat.members.set(member.id, membership);
  member.chats.set(chat.id, membership);
  return membership;
}

/** The sequence id from which a new member may read, by the group's rule about its history. */
function firstVisible(world: World, { info, msgs }: Chat): number {
  // The value is either a span back from now or a point in time. At 1000000 a duration of 60000
  // lets in messages from 940000 on.
  const { isDuration, value } = info.groupInfo.groupNewMemberViewHistory;
  const since = isDuration ? world.nowMs() - value : value;
  const first = msgs.findIndex(({ base }) => base.msgCreatedAt >= since);
  // Sequence ids start at 1, so index 2 gives 3. If no message is recent enough, the result is the
  // id after the last one, and only what comes later can be read.
  return first < 0 ? msgs.length + 1 : first + 1;
}
