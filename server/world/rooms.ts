/** What happens in calls and meetings: who comes in, whom they ring, and when they end. */
import { randomBytes, randomInt } from "node:crypto";
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import type { Chat } from "./chat";
import type { Login } from "./login";
import type { Member } from "./member";
import type { MsgBody } from "./msg";
import { passwordHashOf, roomPasswordHashing } from "./password";
import { postMsg } from "./posting";
import {
  cardOf,
  isCalled,
  isExpected,
  isInside,
  isManager,
  isMeeting,
  isOver,
  mayKnow,
  membersInside,
  needsPassword,
  type Room,
  type RoomMember,
} from "./room";
import type { World } from "./world";

const { CALLING, TIMEOUT, ACCEPTED, REJECTED, CANCELLED, END } = {
  CALLING: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_CALLING,
  TIMEOUT: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_TIMEOUT,
  ACCEPTED: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_ACCEPTED,
  REJECTED: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_REJECTED,
  CANCELLED: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_CANCELLED,
  END: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_END,
};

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

/** Rings on all devices of those who are neither inside nor called already. */
export function invite(world: World, operator: RoomMember, users: readonly Member[]) {
  const { room } = operator;
  const here = [...room.members.values()].filter((member) => isInside(member) || isCalled(member));
  const invited = users.filter((user) => !here.some((member) => member.user === user));
  if (invited.length === 0) throw new Refusal("对方已在通话中或正在呼叫");

  const invitation = ring(world, room, operator.user, invited);
  for (const user of invited) {
    const called = addMember(world, room, user, {
      rtcRoomMemberStatus: CALLING,
      isCallingMember: true,
      invitationMsgId: invitation.invitationMsgId,
      invitationOperatorId: operator.user.id,
    });
    wait(world, called, () => setStatus(world, called, TIMEOUT));
  }
  return invitation;
}

export function ring(world: World, room: Room, operator: Member, invited: readonly Member[]) {
  const invitationExpiresAt = BigInt(world.now() + world.settings.callPatienceMs);
  const value = {
    rtcRoomId: room.id,
    rtcRoomBase: room.base,
    userIdList: invited.map(({ id }) => id),
    invitationExpiresAt,
    operatorId: operator.id,
  };
  const about = { senderId: operator.id };
  const invitationMsgId = world.notify(invited, { case: "rtcRoomInvitation", value }, about);
  return { invitationMsgId, invitationExpiresAt };
}

/** Those who haven't answered yet ring no longer. */
export function cancelInvitations(
  world: World,
  room: Room,
  isMeant: (called: RoomMember) => boolean = () => true,
): void {
  const called = [...room.members.values()].filter((member) => isCalled(member) && isMeant(member));
  for (const member of called) {
    setStatus(world, member, CANCELLED);
    const { invitationMsgId } = member.base;
    const value = { invitationMsgId, userIdList: [member.user.id] };
    world.notify([member.user], { case: "rtcRoomInvitationCancel", value });
  }
}

/** A call of which only one is left ends with that, and every room when nobody is inside. */
export function leaveRoom(world: World, member: RoomMember, { isRemoved = false } = {}): void {
  if (!isInside(member)) return;
  const { room, user } = member;
  setStatus(world, member, END);
  // What the others are told doesn't reach who isn't inside any more.
  if (isRemoved) tellOfMember(world, member, [member]);
  world.roomsOutside.disconnect(member);
  const inside = membersInside(room).length;
  const expected = inside + [...room.members.values()].filter(isCalled).length;
  if (inside > 0 && (isMeeting(room) || expected > 1)) {
    ensureHost(world, room);
    return;
  }
  const hasTalked = [...room.members.values()].filter(({ login }) => login).length > 1;
  const { NORMAL, CANCEL } = dto.RtcRoomEndReason;
  endRoom(world, room, { by: user, reason: hasTalked ? NORMAL : CANCEL });
}

/** Whoever is removed can come back like anybody else. Until then he reads nothing of the room's chat. */
export function removeMember(world: World, member: RoomMember): void {
  if (!isInside(member)) return;
  const { room, user } = member;
  room.removed.add(user);
  const coHostIdList = room.base.coHostIdList.filter((id) => id !== user.id);
  if (coHostIdList.length < room.base.coHostIdList.length) {
    changeRoom(world, room, { base: { coHostIdList } });
  }
  leaveRoom(world, member, { isRemoved: true });
}

/** When the host has gone, a co-host follows, else whoever has been there for longest. */
function ensureHost(world: World, room: Room): void {
  const inside = membersInside(room).map(({ user }) => user);
  if (inside.some(({ id }) => id === room.base.hostId)) return;
  const heir = inside.find((user) => isManager(room, user)) ?? inside[0];
  if (!heir) return;
  const coHostIdList = room.base.coHostIdList.filter((id) => id !== heir.id);
  changeRoom(world, room, { base: { hostId: heir.id, coHostIdList } });
}

/** Takes a device out of all rooms. */
export function hangUp(world: World, login: Login): void {
  for (const room of world.rooms.values()) {
    for (const member of membersInside(room)) if (member.login === login) leaveRoom(world, member);
  }
}

export function endRoom(
  world: World,
  room: Room,
  { by, reason }: { by: Member; reason: dto.RtcRoomEndReason },
): void {
  if (isOver(room)) return;
  const base = {
    rtcRoomStatus: dto.RtcRoomStatus.RTC_ROOM_STATUS_END,
    rtcRoomEndUserId: by.id,
    rtcRoomEndedAt: world.nowMs(),
    rtcRoomEndReason: reason,
  };
  changeRoom(world, room, { base });
  cancelInvitations(world, room);
  for (const member of membersInside(room)) {
    clearTimeout(member.waiting);
    world.roomsOutside.disconnect(member);
  }
  // Who reads the chat later finds how it ended.
  for (const card of room.cards) {
    card.content = dto.make(dto.MsgContentSchema, { body: cardOf(room) });
  }
}

/** Changes what belongs to the room itself. All who are inside learn it. */
export function changeRoom(
  world: World,
  room: Room,
  { base, info }: { base?: Partial<dto.RtcRoomBase>; info?: Partial<dto.RtcRoomInfo> },
): void {
  if (info) {
    room.info = dto.change(room.info, { ...info, rtcRoomInfoVersion: world.newVersion() });
  }
  const isRoomPasswordRequired = needsPassword(room);
  if (base || isRoomPasswordRequired !== room.base.isRoomPasswordRequired) {
    const rtcRoomBaseVersion = world.newVersion();
    const changes = { ...base, isRoomPasswordRequired, rtcRoomBaseVersion };
    room.base = dto.change(room.base, changes);
  }
  const value = { rtcRoomId: room.id, rtcRoomBase: room.base, rtcRoomInfo: room.info };
  tellRoom(world, room, { case: "rtcRoomUpdateNotify", value });
}

/** The device has a minute to connect, or is taken for gone. */
export function awaitDevice(world: World, member: RoomMember): void {
  if (isInside(member) && !isOver(member.room)) wait(world, member, () => leaveRoom(world, member));
}

function setStatus(
  world: World,
  member: RoomMember,
  rtcRoomMemberStatus: dto.RtcRoomMemberStatus,
): void {
  clearTimeout(member.waiting);
  changeMember(world, member, { rtcRoomMemberStatus });
}

export function changeMember(
  world: World,
  member: RoomMember,
  changes: Partial<dto.RtcRoomMemberBase>,
): void {
  const rtcRoomMemberBaseVersion = world.newVersion();
  member.base = dto.change(member.base, { ...changes, rtcRoomMemberBaseVersion });
  tellOfMember(world, member);
}

interface About {
  readonly sender?: RoomMember;
  /** By this the sender knows his own. */
  readonly rtcRoomSeqIdClient?: bigint;
  /** Not all who are inside, but these. */
  readonly to?: readonly RoomMember[];
}

/** Tells those who are inside, by a message that the room numbers. */
export function tellRoom(
  world: World,
  room: Room,
  body: MsgBody,
  { sender, rtcRoomSeqIdClient, to = membersInside(room) }: About = {},
): dto.RtcRoomMsg {
  const msg = dto.make(dto.RtcRoomMsgSchema, {
    rtcRoomSeqId: BigInt(room.msgs.length + 1),
    rtcRoomSeqIdClient,
    rtcRoomMsgVersion: world.newVersion(),
    rtcRoomMsgType: dto.msgTypeOf(body.case),
    rtcRoomMsgStatus: dto.MsgStatus.VISIBLE,
    rtcRoomMsgContent: { body },
    rtcRoomMsgCreatedAt: world.nowMs(),
    rtcRoomSenderId: sender?.user.id,
    rtcRoomSenderMemberId: sender?.id,
  });
  room.msgs.push(msg);
  for (const member of to) world.roomsOutside.push(member, msg);
  return msg;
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

export function addMember(
  world: World,
  room: Room,
  user: Member,
  base: Partial<dto.RtcRoomMemberBase>,
  login?: Login,
): RoomMember {
  const id = world.newId();
  const member: RoomMember = {
    id,
    room,
    user,
    login,
    base: dto.make(dto.RtcRoomMemberBaseSchema, {
      rtcRoomMemberBaseVersion: world.newVersion(),
      rtcRoomMemberJoinedAt: world.nowMs(),
      rtcPeerName: login && id,
      userId: user.id,
      clientPlatform: login?.device.info.clientInfo.clientPlatform,
      ...base,
    } as dto.RtcRoomMemberBase),
    sent: new Map(),
  };
  room.members.set(id, member);
  tellOfMember(world, member);
  return member;
}

function tellOfMember(
  world: World,
  { id, room, base }: RoomMember,
  to?: readonly RoomMember[],
): void {
  if (isOver(room)) return; // they have all been told
  const value = { rtcRoomId: room.id, rtcRoomMemberId: id, rtcRoomMemberBase: base };
  tellRoom(world, room, { case: "rtcRoomMemberUpdateNotify", value }, { to });
}

/** All devices of the member learn that one of them has answered, and the history of calls notes it. */
export function joinConfirm(
  world: World,
  me: Member,
  { id: rtcRoomId, base: rtcRoomBase }: Room,
  answer: { isAccepted: boolean; invitationMsgId?: string },
): void {
  const value = { rtcRoomId, rtcRoomBase, ...answer };
  world.notify([me], { case: "rtcRoomJoinConfirm", value });
}

function wait(world: World, member: RoomMember, run: () => void): void {
  clearTimeout(member.waiting);
  member.waiting = setTimeout(run, world.settings.callPatienceMs).unref();
}
