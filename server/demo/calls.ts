import * as dto from "~/dto";
import { privateChat } from "../world/groups";
import type { Member } from "../world/member";
import type { MsgBody } from "../world/msg";
import { cardOf } from "../world/room";
import { addRoom, joinConfirm, ring } from "../world/rooms";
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
  room.base = dto.change(room.base, {
    rtcRoomStatus: dto.RtcRoomStatus.RTC_ROOM_STATUS_END,
    rtcRoomEndUserId: caller.id,
    rtcRoomEndedAt: world.nowMs() + BigInt(Number(ending) || 20) * 1000n,
    rtcRoomEndReason: reason,
  });
  return cardOf(room);
}
