/** How rooms begin, and who may come in. */
import { randomBytes, randomInt } from "node:crypto";
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import type { Chat } from "./chat";
import type { Login } from "./login";
import type { Member } from "./member";
import { passwordHashOf, roomPasswordHashing } from "./password";
import { postMsg } from "./posting";
import {
  cardOf,
  isCalled,
  isExpected,
  isInside,
  isOver,
  mayKnow,
  membersInside,
  needsPassword,
  type Room,
  type RoomMember,
} from "./room";
import { addMember, setStatus } from "./room_change";
import { awaitDevice, leaveRoom } from "./room_leave";
import { joinConfirm } from "./room_ring";
import type { World } from "./world";

const { RTC_ROOM_MEMBER_STATUS_ACCEPTED: ACCEPTED, RTC_ROOM_MEMBER_STATUS_REJECTED: REJECTED } =
  dto.RtcRoomMemberStatus;

/** Who asks, and with which device. */
interface Visitor {
  readonly me: Member;
  readonly login: Login;
}

interface NewRoom extends Pick<dto.RtcRoomBase, "rtcRoomType" | "rtcRoomName"> {
  readonly chat?: Chat;
}

/** Opens a room with its founder's device in it. One for a chat gets its card there. */
export function createRoom(world: World, visitor: Visitor, newRoom: NewRoom): RoomMember {
  const { me } = visitor;
  const room = addRoom(world, me, newRoom);
  if (room.chat) postMsg(world, room.chat, me, { body: cardOf(room) });
  return enter(world, room, visitor);
}

/** Opens a room with nobody in it. The history of calls notes it for its founder. */
export function addRoom(world: World, founder: Member, { chat, ...fields }: NewRoom): Room {
  const room: Room = {
    id: world.newId(),
    base: dto.make(dto.RtcRoomBaseSchema, {
      rtcRoomBaseVersion: world.newVersion(),
      rtcRoomNumberId: newNumber(world),
      rtcRoomStatus: dto.RtcRoomStatus.RTC_ROOM_STATUS_ONLINE,
      hostId: founder.id,
      rtcRoomCreateUserId: founder.id,
      rtcRoomCreatedAt: world.nowMs(),
      chatId: chat?.id,
      ...fields,
    }),
    info: dto.make(dto.RtcRoomInfoSchema, {
      rtcRoomInfoVersion: world.newVersion(),
      allowMicrophone: true,
      allowCamera: true,
      allowScreenShare: true,
      allowRename: true,
      allowChat: true,
    }),
    chat,
    e2eeKey: randomBytes(24).toString("base64"),
    members: new Map(),
    removed: new Set(),
    cards: [],
    msgs: [],
  };
  world.rooms.set(room.id, room);
  const value = { rtcRoomId: room.id, operatorId: founder.id, rtcRoomBase: room.base };
  world.notify([founder], { case: "rtcRoomCreateNotify", value });
  return room;
}

/** Of nine digits, as people type it. */
function newNumber(world: World): string {
  const number = String(randomInt(1e8, 1e9));
  const isTaken = [...world.rooms.values()].some(({ base }) => base.rtcRoomNumberId === number);
  return isTaken ? newNumber(world) : number;
}

/** Takes a device in that nobody called. */
export function joinRoom(
  world: World,
  visitor: Visitor,
  room: Room,
  passwordHash: string,
): RoomMember {
  if (isOver(room)) throw new Refusal("会议已结束", "roomEnded");
  if (!mayKnow(room, visitor.me)) throw new Refusal("你未被邀请加入此通话");
  checkPassword(room, visitor.me, passwordHash);
  joinConfirm(world, visitor.me, room, { isAccepted: true });
  return enter(world, room, visitor);
}

function checkPassword(room: Room, user: Member, passwordHash: string): void {
  if (!needsPassword(room) || (!passwordHash && isExpected(room, user))) return;
  if (passwordHash === passwordHashOf(room.info.rtcRoomPassword, roomPasswordHashing)) return;
  throw new Refusal("会议密码错误");
}

/** Of several devices that answer, only the first one does. Gives the member when it came in. */
export function answerInvitation(
  world: World,
  visitor: Visitor,
  room: Room,
  { invitationMsgId, isAccepted }: { invitationMsgId: string; isAccepted: boolean },
): RoomMember | undefined {
  const called = [...room.members.values()].find(
    ({ user, base }) => user === visitor.me && base.invitationMsgId === invitationMsgId,
  );
  if (isOver(room)) throw new Refusal("会议已结束", "roomEnded");
  if (!called) throw new Refusal("你未被邀请加入此通话");
  // A device asks again when it has lost the answer.
  const inside = membersInside(room).find(({ login }) => login === visitor.login);
  if (inside && isAccepted) return inside;
  if (!isCalled(called)) throw new Refusal("邀请已在其他设备上处理或已失效");
  joinConfirm(world, visitor.me, room, { isAccepted, invitationMsgId });
  // First the device, so that whoever called finds it inside once the answer shows.
  const member = isAccepted ? enter(world, room, visitor) : undefined;
  setStatus(world, called, isAccepted ? ACCEPTED : REJECTED);
  return member;
}

/** A device comes in. An earlier visit of it is over. */
function enter(world: World, room: Room, { me, login }: Visitor): RoomMember {
  const before = [...room.members.values()].filter((member) => member.login === login);
  room.removed.delete(me);
  const member = addMember(world, room, me, { rtcRoomMemberStatus: ACCEPTED }, login);
  awaitDevice(world, member);
  for (const visit of before) {
    leaveRoom(world, visit);
    room.members.delete(visit.id);
  }
  return member;
}

const tokenLifetimeMs = 10 * 60 * 1000;

/** What a device needs to connect to its room. */
export function authFor(world: World, member: RoomMember): dto.RtcAuthInfo {
  const rtcAuthToken = randomBytes(24).toString("hex");
  const expiresAt = world.now() + tokenLifetimeMs;
  world.roomTokens.set(rtcAuthToken, { member, expiresAt });
  return dto.make(dto.RtcAuthInfoSchema, {
    rtcRoomId: member.room.id,
    rtcRoomMemberId: member.id,
    rtcAuthToken,
    rtcAuthTokenExpiresAt: BigInt(expiresAt),
    rtcE2eeKey: member.room.e2eeKey,
  });
}

/** Fails for a token that never was one, and for a device that isn't inside any more. */
export function memberWithToken(world: World, token: string, { isExpiredFine = false } = {}) {
  const { member, expiresAt = 0 } = world.roomTokens.get(token) ?? {};
  const isGood = isExpiredFine || expiresAt > world.now();
  if (member && isGood && isInside(member) && !isOver(member.room)) return member;
  throw new Refusal("会议已结束", "roomEnded");
}
