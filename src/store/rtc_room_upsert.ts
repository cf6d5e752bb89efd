/*
 * Merges incoming rooms into the state's rooms by room id.
 */
import * as dto from "../dto";
import type { VamuxContext } from "./records";
import { entriesUpsert, newerFields, setFieldsTaken, type UpsertOptions } from "./upsert";

export function rtcRoomUpsertMany(
  state: VamuxContext,
  rooms: readonly dto.RtcRoom[],
  options: UpsertOptions = {},
): VamuxContext {
  const roomById = entriesUpsert(
    state.rtc.roomById,
    rooms.map((room) => [room.rtcRoomId, room] as const),
    options,
    () => dto.emptyOf(dto.RtcRoomSchema),
    (stored, room) => setFieldsTaken(stored, newerFields(stored, room)),
  );
  // `with` returns the same record when nothing changes, so an unchanged map leaves the state
  // object itself unchanged.
  return state.with({ rtc: state.rtc.with({ roomById }) });
}
