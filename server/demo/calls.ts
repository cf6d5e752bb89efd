import * as dto from "~/dto";
import { privateChat } from "../world/groups";
import type { Member } from "../world/member";
import type { MsgBody } from "../world/msg";
import { cardOf, type Room } from "../world/room";
import { addMember, tellRoom } from "../world/room_change";
import { addRoom } from "../world/room_enter";
import { endRoom } from "../world/room_leave";
import { joinConfirm, ring } from "../world/room_ring";
import type { World } from "../world/world";

const { NORMAL, REJECT, TIMEOUT } = dto.RtcRoomEndReason;
const endings: Readonly<Record<string, dto.RtcRoomEndReason>> = { 拒绝: REJECT, 未接: TIMEOUT };

/** A call that ended so many seconds after it began, or as the word for it says. Gives its card. */
export function pastCall(
  rtcRoomType: dto.RtcRoomType,
  world: World,
  caller: Member,
  ending: string,
  members: readonly Member[],
): MsgBody {
  const called = members.find((member) => member !== caller) ?? caller;
  const { chat } = privateChat(world, caller, called);
  const rtcRoomName = `${caller.base.userName}和${called.base.userName}的通话`;
  const room = addRoom(world, caller, { rtcRoomType, rtcRoomName, chat });
  const { invitationMsgId } = ring(world, room, caller, [called]);
  const reason = endings[ending] ?? NORMAL;
  if (reason !== TIMEOUT) {
    joinConfirm(world, called, room, { isAccepted: reason === NORMAL, invitationMsgId });
  }
  return cardAfter(world, room, { by: caller, reason, seconds: Number(ending) || 20 });
}

interface PastMeeting {
  readonly rtcRoomName: string;
  readonly seconds: number;
  /** In the order in which they came; the host is the first. */
  readonly members: readonly [Member, ...Member[]];
  readonly said: readonly { speaker: Member; body: MsgBody }[];
}

/** A meeting in whose chat the words are spread over its time. Gives its card. */
export function pastMeeting(
  world: World,
  { rtcRoomName, seconds, members, said }: PastMeeting,
): MsgBody {
  const [host] = members;
  const rtcRoomType = dto.RtcRoomType.RTC_ROOM_TYPE_MEETING;
  const room = addRoom(world, host, { rtcRoomType, rtcRoomName });
  const rtcRoomMemberStatus = dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_END;
  const visits = new Map(
    members.map((member) => [member, addMember(world, room, member, { rtcRoomMemberStatus })]),
  );
  for (const member of members) {
    if (member !== host) joinConfirm(world, member, room, { isAccepted: true });
  }
  said.forEach(({ speaker, body }, index) => {
    const sender = visits.get(speaker);
    after(world, ((index + 1) * seconds) / (said.length + 1), () =>
      tellRoom(world, room, body, { sender }),
    );
  });
  return cardAfter(world, room, { by: host, reason: NORMAL, seconds });
}

function cardAfter(
  world: World,
  room: Room,
  { seconds, ...end }: { seconds: number; by: Member; reason: dto.RtcRoomEndReason },
): MsgBody {
  after(world, seconds, () => endRoom(world, room, end));
  return cardOf(room);
}

/** Lets something happen so much later than what is told of now. */
function after(world: World, seconds: number, happen: () => void): void {
  const { now } = world;
  const then = Math.round(now() + seconds * 1000);
  world.now = () => then;
  happen();
  world.now = now;
}
