/*
 * Merges full or partial rooms into the stored ones by id. A card is cut down to its id and base
 * and then takes the same path, so its base too must have a greater version to replace a stored
 * one.
 */
import type { Message } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import type { VamuxContext } from "~/store/records";
import { setFields } from "~/store/records/patch";
import { entriesUpsert, newerFields, setFieldsTaken, type UpsertOptions } from "./upsert";

/**
 * The id is required because it becomes the key of the entry.
 */
type RtcRoomPatch = Pick<dto.RtcRoom, "rtcRoomId"> & Partial<Omit<dto.RtcRoom, keyof Message>>;

export function rtcRoomUpsertMany(
  state: VamuxContext,
  rooms: readonly RtcRoomPatch[],
  options: UpsertOptions = {},
): VamuxContext {
  const roomById = entriesUpsert(
    state.rtc.roomById,
    rooms.map((room) => [room.rtcRoomId, room] as const),
    options,
    () => dto.emptyOf(dto.RtcRoomSchema),
    (stored, room) => setFieldsTaken(stored, newerFields(stored, room)),
  );
  return state.with({ rtc: state.rtc.with({ roomById }) });
}

/** A card in a chat tells nothing of who is in the room. */
export function rtcRoomCardTake(state: VamuxContext, card: dto.MsgRtcRoomCard): VamuxContext {
  const { rtcRoomId } = card;
  return rtcRoomUpsertMany(state, [{ rtcRoomId, ...setFields(card, "rtcRoomBase") }]);
}
