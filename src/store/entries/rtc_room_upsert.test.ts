/*
 * Checks that a card from a chat updates the base of a stored room by version, and creates no room
 * that isn't stored.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { VamuxContext } from "~/store/records";
import { getRtcRoom } from "./lookup";
import { rtcRoomCardTake, rtcRoomUpsertMany } from "./rtc_room_upsert";

const card = (rtcRoomBaseVersion: bigint, rtcRoomName: string) =>
  dto.make(dto.MsgRtcRoomCardSchema, {
    rtcRoomId: "r1",
    rtcRoomBase: { rtcRoomBaseVersion, rtcRoomName },
  });

test("a card renames a room that is known, and leaves its members alone", () => {
  const room = dto.make(dto.RtcRoomSchema, {
    rtcRoomId: "r1",
    rtcRoomBase: { rtcRoomBaseVersion: 1n, rtcRoomName: "Monday" },
    rtcRoomMemberList: [{}],
  });
  const state = rtcRoomUpsertMany(new VamuxContext(), [room], { createIfMissing: true });
  // Version 1 is not greater than the stored 1, so "Sunday" is dropped.
  expect(rtcRoomCardTake(state, card(1n, "Sunday"))).toBe(state);
  // The card's patch names no member list, so the stored one stays.
  expect(getRtcRoom(rtcRoomCardTake(state, card(2n, "Tuesday")), "r1")).toMatchObject({
    rtcRoomBase: { rtcRoomName: "Tuesday" },
    rtcRoomMemberList: [{}],
  });

  // Cards are taken without `createIfMissing`, so the state comes back unchanged.
  const empty = new VamuxContext();
  expect(rtcRoomCardTake(empty, card(1n, "Monday"))).toBe(empty);
});
