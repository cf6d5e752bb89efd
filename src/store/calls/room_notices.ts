/** What the server tells those who are in a room changes the slice of its page. */
import * as dto from "~/dto";
import { type VamuxContextUiMeetingPage, VamuxContextUiMeetingPageMeeting } from "~/store/records";
import { setFields } from "~/store/records/patch";
import { roomMsgArrive } from "./room_chat";
import { isExpected } from "./room_members";
import { roleOf } from "./room_roles";

type Page = VamuxContextUiMeetingPage;

/** Whatever else comes over the room's socket leaves the page as it is. */
export function roomResponseTake(page: Page, response: dto.Response): Page {
  const { operation } = response.content;
  switch (operation.case) {
    case "rtcSignalEstablishResp":
      return roomEstablishTake(page, operation.value);
    case "rtcRoomGetResp": {
      // Only the first room of the answer counts, and an empty answer changes nothing.
      const [room] = operation.value.rtcRoomList;
      return room ? roomTake(page, room) : page;
    }
    case "rtcRoomMemberListGetResp":
      return roomMembersTake(page, operation.value);
    case "rtcRoomMsgPushResp":
      return roomPushTake(page, operation.value.rtcRoomMsg);
    default:
      return page;
  }
}

/**
 * Sorts what is pushed by its body: notices change the meeting here, while texts, images and
 * stickers go on to the chat. The sender is handed to shareInvitationTake separately, since it
 * stands on the message and not in the body.
 */
function roomPushTake(page: Page, msg: dto.RtcRoomMsg): Page {
  const { body } = msg.rtcRoomMsgContent;
  switch (body.case) {
    case "rtcRoomUpdateNotify":
      return roomUpdateTake(page, body.value);
    case "rtcRoomMemberUpdateNotify":
      return roomMemberTake(page, body.value);
    case "rtcRoomShareInvitation":
      return shareInvitationTake(page, body.value, msg.rtcRoomSenderId);
    case "text":
    case "image":
    case "sticker":
      return roomMsgArrive(page, msg);
    default:
      return page;
  }
}

/** The whole room, each time its socket opens. The chat stays: what was missed is pulled. */
function roomEstablishTake(page: Page, answer: dto.RtcSignalEstablishResp): Page {
  // After roomTake there is a meeting in any case, also on a page that had none. The member list
  // is replaced and not merged, so whoever is absent from the answer is gone from the list, unlike
  // in roomMembersTake.
  const { meeting } = roomTake(page, answer.rtcRoom);
  const { rtcRoomMemberList } = answer;
  return page.with({ meeting: meeting?.with({ rtcRoomMemberList, miniChat: false }) });
}

/**
 * Makes the meeting if this is the first word of the room. On a later answer only the fields named
 * here can change, so the member list stays as it is.
 */
export function roomTake(page: Page, room: dto.RtcRoom): Page {
  const meeting = page.meeting ?? new VamuxContextUiMeetingPageMeeting();
  const fields = setFields(
    room,
    "rtcRoomBase",
    "rtcRoomInfo",
    "rtcRoomMember",
    "rtcRoomJoinUrl",
    "rtcRoomMemberCount",
  );
  return page.with({ meeting: meeting.with(fields) });
}

/** What I have changed is known from its answer. A notice of what was before comes too late. */
export function roomUpdateTake(page: Page, notice: dto.MsgRtcRoomUpdateNotify): Page {
  const { meeting, rtcRoomId } = page;
  // A notice may come before the room has described itself, or be about another room. Both give
  // back the same page.
  if (!meeting || notice.rtcRoomId !== rtcRoomId) return page;
  const { rtcRoomBase, ...others } = setFields(notice, "rtcRoomBase", "rtcRoomInfo");
  const known = meeting.rtcRoomBase;
  // An equal version still counts as news: with version 2 known, 2 and 3 are taken and 1 is not. A
  // notice without a base keeps the known one. The version guards the base only; rtcRoomInfo is
  // taken over either way.
  const isNews = rtcRoomBase && rtcRoomBase.rtcRoomBaseVersion >= known.rtcRoomBaseVersion;
  return page.with({
    meeting: meeting.with({ ...others, rtcRoomBase: isNews ? rtcRoomBase : known }),
  });
}

export function roomMembersTake(page: Page, { rtcRoomMemberList: members }: MemberList): Page {
  const { meeting } = page;
  if (!meeting) return page;
  // Members named in the answer lose their old entry and are put at the end, the rest keep theirs.
  // With 1, 2, 3 known and 2, 4 told, the list becomes 1, 3, 2, 4.
  const others = (meeting.rtcRoomMemberList ?? []).filter(
    ({ rtcRoomMemberId: id }) => !members.some(({ rtcRoomMemberId }) => rtcRoomMemberId === id),
  );
  return page.with({ meeting: meeting.with({ rtcRoomMemberList: [...others, ...members] }) });
}

type MemberList = Pick<dto.RtcRoomMemberListGetResp, "rtcRoomMemberList">;

/**
 * Takes one member's news. A known member is replaced where it stands, so the order holds, and a
 * new one goes to the end.
 */
function roomMemberTake(page: Page, notice: dto.MsgRtcRoomMemberUpdateNotify): Page {
  const { meeting, rtcRoomId } = page;
  if (!meeting || notice.rtcRoomId !== rtcRoomId) return page;
  const { rtcRoomMemberId, rtcRoomMemberBase: base } = notice;
  const member = dto.make(dto.RtcRoomMemberSchema, { rtcRoomMemberId, rtcRoomMemberBase: base });
  const members = meeting.rtcRoomMemberList ?? [];
  const isKnown = members.some((known) => known.rtcRoomMemberId === rtcRoomMemberId);
  const next = isKnown
    ? members.map((known) => (known.rtcRoomMemberId === rtcRoomMemberId ? member : known))
    : [...members, member];

  // Of someone who has been there, nobody waits for an answer any more.
  const isGone = !base.isCallingMember && !isExpected(notice);
  // One person can be listed twice, as the member being called and as the one taking part. When
  // member 3 of Bob leaves, his calling entry 2 goes as well, but entry 3 stays as one who has
  // left. A refusal by the calling member itself removes nothing, so "2:bob!" remains in the list.
  const rtcRoomMemberList = next.filter(
    ({ rtcRoomMemberBase: { isCallingMember, userId } }) =>
      !(isGone && isCallingMember && userId === base.userId),
  );
  return page.with({ meeting: meeting.with({ rtcRoomMemberList }) });
}

/** A host asks for a device of mine to be switched on, or has it switched off. */
function shareInvitationTake(
  page: Page,
  { type, isMute, isAll, rtcRoomMemberId }: dto.MsgRtcRoomShareInvitation,
  senderId: string,
): Page {
  const { meeting } = page;
  if (!meeting) return page;
  const { rtcRoomBase, rtcRoomMember } = meeting;
  // Co-hosts count as well, since roleOf gives them a role too.
  const isFromHost = roleOf(rtcRoomBase, senderId) !== undefined;
  const isForMe = isAll || rtcRoomMemberId === rtcRoomMember.rtcRoomMemberId;
  // Someone who asks all is among them, and their own request must not come back to them.
  const isMine = senderId === rtcRoomMember.rtcRoomMemberBase.userId;
  if (!isFromHost || !isForMe || isMine) return page;
  const { RTC_ROOM_SHARE_MICROPHONE, RTC_ROOM_SHARE_CAMERA, RTC_ROOM_SHARE_SCREEN } =
    dto.RtcRoomShareType;
  switch (type) {
    case RTC_ROOM_SHARE_MICROPHONE: {
      // Only notes who asks and whether it is to mute; no device is switched here. A later request
      // for the same device overwrites this one, and those for other devices stay.
      const asked = { microphoneInviteUserId: senderId, microphoneInviteMute: isMute };
      return page.with({ meeting: meeting.with(asked) });
    }
    case RTC_ROOM_SHARE_CAMERA: {
      const asked = { cameraInviteUserId: senderId, cameraInviteMute: isMute };
      return page.with({ meeting: meeting.with(asked) });
    }
    case RTC_ROOM_SHARE_SCREEN: {
      const asked = { screenInviteUserId: senderId, screenInviteMute: isMute };
      return page.with({ meeting: meeting.with(asked) });
    }
    default:
      return page;
  }
}
