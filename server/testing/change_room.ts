import * as dto from "~/dto";
import type { ActingMember } from "../acting_member";
import type { LocalServer } from "../index";

export interface RoomChanges {
  readonly base?: Partial<dto.RtcRoomBase>;
  readonly info?: Partial<dto.RtcRoomInfo>;
}

/** Changes some fields of a call or meeting, such as its password, on top of what its host holds. */
export function changeRoom(
  { world }: LocalServer,
  host: ActingMember,
  rtcRoomId: string,
  { base, info }: RoomChanges,
  held = world.rooms.get(rtcRoomId),
) {
  if (!held) throw new Error(`there is no room ${rtcRoomId}`);
  return host.rtcRoomUpdate({
    rtcRoomId,
    rtcRoomBase: base && dto.change(held.base, base),
    rtcRoomInfo: info && dto.change(held.info, info),
  });
}
