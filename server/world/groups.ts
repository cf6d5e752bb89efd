/** How chats come about, and how members come and go. */
import type { MessageInitShape } from "@bufbuild/protobuf";
import * as dto from "../../src/dto";
import type { Chat, Membership } from "./chat";
import type { Member } from "./member";
import { postMsg } from "./posting";
import type { World } from "./world";

/** The private chat of two members, or of one with himself; it is made when there is none. */
export function privateChat(world: World, me: Member, peer: Member): Membership {
  const [minUserId = "", maxUserId = ""] = [me.id, peer.id].sort();
  const id = minUserId + maxUserId;
  const known = me.chats.get(id);
  if (known) return known;

  const chat = addChat(world, id, {
    chatType: dto.ChatType.PRIVATE,
    privateBase: { minUserId, maxUserId },
  });
  if (peer !== me) addMember(world, chat, peer);
  return addMember(world, chat, me);
}

type GroupInfo = MessageInitShape<typeof dto.ChatInfo_GroupInfoSchema>;

export interface NewGroup {
  readonly owner: Member;
  /** Without the owner. */
  readonly members: readonly Member[];
  readonly groupName?: string;
  readonly groupAvatar?: dto.FileImage;
  readonly info?: GroupInfo;
  readonly chatType?: dto.ChatType;
}

export function createGroup(world: World, group: NewGroup): Chat {
  const { owner, members, groupName, groupAvatar, info, chatType = dto.ChatType.GROUP } = group;
  const chat = addChat(
    world,
    world.newId(),
    { chatType, groupBase: { groupName, groupAvatar } },
    { ...info, groupOwnerId: owner.id },
  );
  addMember(world, chat, owner, dto.GroupRole.OWNER);
  postMsg(world, chat, owner, {
    body: { case: "groupCreateNotify", value: { operatorId: owner.id } },
  });
  addMembers(world, chat, owner, members);
  return chat;
}

/** Takes members into a group, and says so in it. */
export function addMembers(
  world: World,
  chat: Chat,
  operator: Member,
  members: readonly Member[],
  joined: MessageInitShape<typeof dto.MsgGroupMemberJoinSchema> = {},
): void {
  const added = members.filter((member) => !chat.members.has(member.id));
  if (!added.length) return;
  for (const member of added) addMember(world, chat, member);
  postMsg(world, chat, operator, {
    body: {
      case: "groupMemberJoin",
      value: {
        userIdList: added.map(({ id }) => id),
        operatorId: operator.id,
        source: dto.GroupJoinSource.GROUP_JOIN_BY_ADD,
        ...joined,
      },
    },
  });
}

/** Takes members out of a group. They get to read it as their last message from there. */
export function removeMembers(
  world: World,
  chat: Chat,
  operator: Member,
  members: readonly Member[],
  quit: MessageInitShape<typeof dto.MsgGroupMemberQuitSchema>,
): void {
  const leaving = members.filter((member) => chat.members.has(member.id));
  if (!leaving.length) return;
  postMsg(world, chat, operator, {
    body: {
      case: "groupMemberQuit",
      value: {
        userIdList: leaving.map(({ id }) => id),
        operatorId: operator.id,
        ...quit,
      },
    },
  });
  for (const member of leaving) {
    chat.members.delete(member.id);
    member.chats.delete(chat.id);
  }
}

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
  };
  world.chats.set(id, chat);
  return chat;
}

function addMember(world: World, chat: Chat, member: Member, groupRole = dto.GroupRole.MEMBER) {
  const isGroup = chat.base.chatType !== dto.ChatType.PRIVATE;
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
  const { isDuration, value } = info.groupInfo.groupNewMemberViewHistory;
  const since = isDuration ? world.nowMs() - value : value;
  const first = msgs.findIndex(({ base }) => base.msgCreatedAt >= since);
  return first < 0 ? msgs.length + 1 : first + 1;
}
