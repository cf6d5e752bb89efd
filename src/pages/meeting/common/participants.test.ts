/*
 * Checks the order of the tiles and the count of those present, with people written as short
 * words. peopleOf turns each word into a member and, for someone whose phone is in the room, an
 * entry in sentBy. meetingParticipants gets both, and the ids it returns are joined and compared
 * with the expected column.
 */
import { expect, test } from "vitest";
import type { MediaSource } from "~/api/rtc/participant_media";
import * as dto from "~/dto";
import { meetingActiveParticipantCount, meetingParticipants } from "./participants";

// "ann:cm": her phone is in the room and sends camera and microphone; "s" is a shared screen. "ann?" is being
// called, "ann+" has accepted and isn't there yet, "ann-" was there and has lost the room, "ann!" has left.
// "ann@2" came second.
test.each([
  ["who sends more", "ann:s bob:cm", "bob ann"],
  ["a shared screen before a camera", "ann:cm bob:sm", "bob ann"],
  ["a camera before a microphone", "ann:m bob:c", "bob ann"],
  ["hosts, and who hosts with them", "ann co host", "host co ann"],
  ["me", "ann me", "me ann"],
  ["who came first", "ann@2 bob@1", "bob ann"],
  ["names, where nobody knows who came first", "bob@1 ann", "ann bob"],
  ["who is being called stands last", "ann? bob+ cat", "cat bob+ ann?"],
  ["who was called and came has one tile", "ann+ ann:m bob? bob", "ann bob"],
  ["who isn't there has none", "ann- bob! cat", "cat"],
])("%s: %s", (_, people, tiles) => {
  const participants = meetingParticipants(peopleOf(people));
  expect(participants.map(({ member }) => member.rtcRoomMemberId).join(" ")).toBe(tiles);
  // The expected count is taken from the tiles: "cat bob+ ann?" loses the two who are being called
  // and leaves 1. Every row needs somebody present, because match gives null for nobody and the
  // expectation would be undefined instead of 0.
  expect(meetingActiveParticipantCount(participants)).toBe(
    tiles.replace(/\w+[?+]/g, "").match(/\w+/g)?.length,
  );
});

const { CALLING, ACCEPTED, END } = {
  CALLING: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_CALLING,
  ACCEPTED: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_ACCEPTED,
  END: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_END,
};
const sources: Record<string, MediaSource> = { c: "camera", m: "microphone", s: "screen_share" };

function peopleOf(text: string) {
  const sentBy = new Map<string, readonly MediaSource[]>();
  const members = text.split(" ").map((word) => {
    // "ann:cm" gives the user ann, no mark, and cm as sent. Without "@" the last group is an empty
    // string, which BigInt turns into 0, and the sorting takes that as an unknown time.
    const [, userId = "", mark = "", sent = "", joinedAt = 0] =
      /^(\w+)([?+!-]?):?(\w*)@?(\d*)$/.exec(word) ?? [];
    const isCallingMember = mark === "?" || mark === "+";
    // Only a word without a mark has a phone in the room. It gets an entry even when it sends
    // nothing: an empty list still earns a tile, a missing one doesn't.
    if (!mark)
      sentBy.set(
        `peer of ${userId}`,
        [...sent].flatMap((letter) => sources[letter] ?? []),
      );
    // The mark stays in the id of someone being called, so that "ann+ ann:m" makes two members of
    // one user that the result can tell apart. "ann-" is accepted like a present member and
    // differs only by having no entry in sentBy.
    return dto.make(dto.RtcRoomMemberSchema, {
      rtcRoomMemberId: userId + (isCallingMember ? mark : ""),
      rtcRoomMemberBase: {
        userId,
        isCallingMember,
        rtcPeerName: isCallingMember ? "" : `peer of ${userId}`,
        rtcRoomMemberStatus: mark === "?" ? CALLING : mark === "!" ? END : ACCEPTED,
        rtcRoomMemberJoinedAt: BigInt(joinedAt),
      },
    });
  });
  return { members, sentBy, myId: "me", hostId: "host", coHostIdList: ["co"] };
}
