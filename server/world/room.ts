/** A call or meeting, its people, and what each of them may know of it. */
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import type { Chat } from "./chat";
import type { Login } from "./login";
import type { Member } from "./member";
import type { ChatMsg, MsgBody } from "./msg";

export interface Room {
  readonly id: string;
  base: dto.RtcRoomBase;
  info: dto.RtcRoomInfo;
  readonly chat?: Chat;
  /** Its cards, in that chat and in those with which it was shared. */
  readonly cards: ChatMsg[];
  /** With this the members hide from the server what they say and show. */
  e2eeKey: string;
  /** By their ids: the devices that came in, and the people who were called. */
  readonly members: Map<string, RoomMember>;
  /** Those who were taken out, and haven't come back. */
  readonly removed: Set<Member>;
  /** All that was said to those inside, in its order: notices and the chat. */
  readonly msgs: dto.RtcRoomMsg[];
}

export interface RoomMember {
  readonly id: string;
  readonly room: Room;
  readonly user: Member;
  /** The sign-in of the device that came in; nothing for someone who is only called. */
  readonly login?: Login;
  base: dto.RtcRoomMemberBase;
  /** What the device wrote into the chat: the numbers it gave, and those of the room. */
  readonly sent: Map<bigint, bigint>;
  /** Ends the waiting for an answer, or for the device. */
  waiting?: NodeJS.Timeout;
}

/** Lets a device into a room. */
export interface RoomToken {
  readonly member: RoomMember;
  readonly expiresAt: number;
}

const {
  RTC_ROOM_MEMBER_STATUS_CALLING: CALLING,
  RTC_ROOM_MEMBER_STATUS_ACCEPTED: ACCEPTED,
  RTC_ROOM_MEMBER_STATUS_END: END,
} = dto.RtcRoomMemberStatus;

export const isMeeting = ({ base }: Room) =>
  base.rtcRoomType === dto.RtcRoomType.RTC_ROOM_TYPE_MEETING;
export const isOver = ({ base }: Room) =>
  base.rtcRoomStatus === dto.RtcRoomStatus.RTC_ROOM_STATUS_END;

export const isInside = ({ login, base }: RoomMember) =>
  login !== undefined && base.rtcRoomMemberStatus === ACCEPTED;
export const isCalled = ({ base }: RoomMember) => base.rtcRoomMemberStatus === CALLING;

export function membersInside({ members }: Room): RoomMember[] {
  return [...members.values()].filter(isInside);
}

/** A call is only for those who were called, for its chat, and for whom its card was sent to. */
export function mayKnow(room: Room, user: Member): boolean {
  const isOfItsChat = room.chat?.members.has(user.id) ?? false;
  return isMeeting(room) || isOfItsChat || isExpected(room, user);
}

export const needsPassword = ({ info }: Room) => info.rtcRoomPassword !== "";

/** Who was called, or has a card in one of his chats, needs no password. */
export function isExpected({ cards, members }: Room, user: Member): boolean {
  return (
    cards.some(({ chat }) => chat.members.has(user.id)) ||
    [...members.values()].some((member) => member.user === user)
  );
}

/** The member's device in the room. */
export function memberOf(room: Room, login: Login): RoomMember {
  const member = membersInside(room).find((each) => each.login === login);
  if (member) return member;
  throw new Refusal("你不在此通话中");
}

/** Whoever is or was inside, unless he has been removed. */
export function hasTakenPart({ members, removed }: Room, user: Member): boolean {
  const visits = [...members.values()].filter((member) => member.user === user);
  return (
    !removed.has(user) &&
    visits.some(({ base }) => [ACCEPTED, END].includes(base.rtcRoomMemberStatus))
  );
}

/** A host or co-host who is inside, with whichever device: he keeps order there. */
export function managerOf(room: Room, user: Member): RoomMember {
  const member = membersInside(room).find((each) => each.user === user);
  if (member && isManager(room, user)) return member;
  throw new Refusal("仅主持人和联席主持人可以操作");
}

export function isManager({ base }: Room, { id }: Member): boolean {
  return base.hostId === id || base.coHostIdList.includes(id);
}

/** Who was called and has come in stands there once, with the device. */
export function listedMembers({ members }: Room): RoomMember[] {
  return [...members.values()].filter(({ login, base }) => {
    return login || base.rtcRoomMemberStatus !== ACCEPTED;
  });
}

/** The room as a member sees it; `mine` is the device of his that is inside. */
export function roomSeenBy(room: Room, mine?: RoomMember): dto.RtcRoom {
  const { id: rtcRoomId, base: rtcRoomBase, info } = room;
  const listed = listedMembers(room);
  return dto.make(dto.RtcRoomSchema, {
    rtcRoomId,
    rtcRoomBase,
    rtcRoomInfo: mine ? info : dto.change(info, { rtcRoomPassword: undefined }),
    rtcRoomMember: mine && recordOf(mine),
    rtcRoomMemberList: listed.map(recordOf),
    rtcRoomJoinUrl: isMeeting(room) ? meetingLinkPath + rtcRoomBase.rtcRoomNumberId : undefined,
    rtcRoomMemberCount: BigInt(listed.filter(isInside).length),
  });
}

/** Followed by the number of a meeting, it leads there. */
export const meetingLinkPath = "/app/meeting/";

export function recordOf({ id, base }: RoomMember): dto.RtcRoomMember {
  const fields = { rtcRoomMemberId: id, rtcRoomMemberBase: base };
  return dto.make(dto.RtcRoomMemberSchema, fields);
}

export function cardOf({ id: rtcRoomId, base: rtcRoomBase }: Room): MsgBody {
  return { case: "rtcRoomCard", value: { rtcRoomId, rtcRoomBase } };
}
