/*
 * Drives roomResponseTake with responses as the server sends them and checks the page that comes
 * out. Members are written as short texts: memberOf reads one into a member and textOf writes the
 * page's list back, so lists can be compared as strings. Every test starts from established, which
 * gives a fresh page of room r1 its first answer, and then sends notices on top with push. A
 * notice without effect is recognised by getting the very same page back.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { VamuxContextUiMeetingPage } from "~/store/records";
import { roomResponseTake } from "./room_notices";

type Body = NonNullable<MessageInitShape<typeof dto.MsgContentSchema>["body"]>;
type Page = VamuxContextUiMeetingPage;

const { CALLING, ACCEPTED, REJECTED, END } = {
  CALLING: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_CALLING,
  ACCEPTED: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_ACCEPTED,
  REJECTED: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_REJECTED,
  END: dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_END,
};
const signs = { "?": CALLING, "+": ACCEPTED, "!": REJECTED, "-": END };

/** "2:bob?" is called as member 2, "3:bob+" in the room, "2:bob!" has refused, "3:bob-" has left. */
function memberOf(text: string) {
  // The whole text has to match, with one digit for the id and one sign at the end. Otherwise all
  // parts stay empty and the status is undefined.
  const [, rtcRoomMemberId = "", userId = "", sign = ""] = /^(\d):(\w+)(\W)$/.exec(text) ?? [];
  const rtcRoomMemberStatus = signs[sign as keyof typeof signs];
  // Goes by the id alone, so "2:bob+" is a calling member too, and "3:bob+" is not.
  const isCallingMember = rtcRoomMemberId === "2";
  return { rtcRoomMemberId, rtcRoomMemberBase: { userId, rtcRoomMemberStatus, isCallingMember } };
}

const textOf = ({ meeting }: Page) =>
  meeting?.rtcRoomMemberList
    ?.map(({ rtcRoomMemberId, rtcRoomMemberBase: { userId, rtcRoomMemberStatus } }) => {
      const sign = Object.entries(signs).find(([, status]) => status === rtcRoomMemberStatus)?.[0];
      return `${rtcRoomMemberId}:${userId}${sign}`;
    })
    .join(" ");

/** I am Ann; Bob is the host. */
function established(members: string): Page {
  const rtcRoomMemberList = members.split(" ").map(memberOf);
  const value = {
    rtcRoom: { rtcRoomId: "r1", rtcRoomBase: { hostId: "bob" }, rtcRoomMember: memberOf("1:ann+") },
    rtcRoomMemberList,
  };
  return take(new VamuxContextUiMeetingPage({ rtcRoomId: "r1" }), {
    case: "rtcSignalEstablishResp",
    value,
  });
}

function take(page: Page, operation: Operation): Page {
  return roomResponseTake(page, dto.make(dto.ResponseSchema, { content: { operation } }));
}
type Operation = NonNullable<MessageInitShape<typeof dto.ResponseContentSchema>["operation"]>;

function push(page: Page, body: Body, rtcRoomSenderId = "bob"): Page {
  const rtcRoomMsg = { rtcRoomSenderId, rtcRoomMsgContent: { body } };
  return take(page, { case: "rtcRoomMsgPushResp", value: { rtcRoomMsg } });
}

// In the third row Bob is there as member 3, so both his entries stay. In the fourth, member 3 has
// left: his calling entry 2 is dropped, while entry 3 stays with its new status.
test.each([
  ["1:ann+", "2:bob?", "1:ann+ 2:bob?"],
  ["1:ann+ 2:bob?", "2:bob!", "1:ann+ 2:bob!"],
  ["1:ann+ 2:bob+", "3:bob+", "1:ann+ 2:bob+ 3:bob+"],
  ["1:ann+ 2:bob+ 3:bob+", "3:bob-", "1:ann+ 3:bob-"], // nobody waits for his answer any more
])("with %s comes %s: %s", (before, news, after) => {
  const value = { ...memberOf(news), rtcRoomId: "r1" };
  const page = established(before);
  expect(textOf(push(page, { case: "rtcRoomMemberUpdateNotify", value }))).toBe(after);
  const elsewhere = { ...value, rtcRoomId: "r2" };
  expect(push(page, { case: "rtcRoomMemberUpdateNotify", value: elsewhere })).toBe(page);
});

// Neither the right sender nor the right addressee is enough alone: Bob asking member 3 and Cat
// asking member 1 both leave the page without a request.
test.each([
  ["the host asks me", "bob", { rtcRoomMemberId: "1" }, "bob"],
  ["the host asks all", "bob", { isAll: true }, "bob"],
  ["the host asks someone else", "bob", { rtcRoomMemberId: "3" }, undefined],
  ["someone asks me", "cat", { rtcRoomMemberId: "1" }, undefined],
])("%s to mute", (_, sender, whom, expected) => {
  const type = dto.RtcRoomShareType.RTC_ROOM_SHARE_MICROPHONE;
  const asked = push(
    established("1:ann+"),
    { case: "rtcRoomShareInvitation", value: { type, isMute: true, ...whom } },
    sender,
  );
  expect(asked.meeting?.microphoneInviteUserId).toBe(expected);
  expect(asked.meeting?.microphoneInviteMute).toBe(expected !== undefined);
});

test("a notice of the room as it was before comes too late", () => {
  const tell = (page: Page, version: number, ...coHostIdList: string[]) => {
    const rtcRoomBase = { rtcRoomBaseVersion: BigInt(version), coHostIdList };
    return push(page, { case: "rtcRoomUpdateNotify", value: { rtcRoomId: "r1", rtcRoomBase } });
  };
  // Version 2 comes first and version 1 after it, so the list of version 2 has to survive.
  const page = tell(tell(established("1:ann+"), 2, "ann", "cat"), 1, "ann");
  expect(page.meeting?.rtcRoomBase.coHostIdList).toEqual(["ann", "cat"]);
  // A newer base replaces the list as a whole: version 3 names no co-hosts, so none are left.
  expect(tell(page, 3).meeting?.rtcRoomBase.coHostIdList).toEqual([]);
});
