/** Who is in the room, and who is being called there. */
import type { MediaSource } from "~/api/rtc/participant_media";
import type * as dto from "~/dto";
import { isCalled, isExpected } from "~/store/calls/room_members";
import { type RoomRoles, roleOf } from "~/store/calls/room_roles";

export interface MeetingParticipant {
  readonly member: dto.RtcRoomMember;
  /** What of it is to be heard and seen; nothing for someone whose phone isn't there yet. */
  readonly sent?: readonly MediaSource[];
  readonly isMe: boolean;
}

export interface MeetingPeople extends RoomRoles {
  readonly members: readonly dto.RtcRoomMember[];
  /** What peers send, by their names in the room. */
  readonly sentBy: ReadonlyMap<string, readonly MediaSource[]>;
  readonly myId?: string;
}

/** Those who have a tile, in its order. Whoever is called and has come has only that of their phone. */
export function meetingParticipants(people: MeetingPeople): readonly MeetingParticipant[] {
  const shown = people.members
    .map((member): MeetingParticipant => {
      const { rtcPeerName, userId } = member.rtcRoomMemberBase;
      return { member, sent: people.sentBy.get(rtcPeerName), isMe: userId === people.myId };
    })
    .filter(({ member, sent }) => {
      return isExpected(member) && (member.rtcRoomMemberBase.isCallingMember || sent);
    });
  const hasCome = new Set(shown.filter(isThere).map(userIdOf));
  return shown
    .filter((participant) => isThere(participant) || !hasCome.has(userIdOf(participant)))
    .sort((a, b) => meetingParticipantCompare(a, b, people));
}

/** How many are there, without those who are being called. */
export function meetingActiveParticipantCount(participants: readonly MeetingParticipant[]): number {
  return participants.filter(isThere).length;
}

const isThere = ({ member }: MeetingParticipant) => !member.rtcRoomMemberBase.isCallingMember;
const userIdOf = ({ member }: MeetingParticipant) => member.rtcRoomMemberBase.userId;

/** Each asks whether someone comes first. The first that tells two apart decides. */
function precedences(roles: RoomRoles) {
  const sends = (source: MediaSource) => (one: MeetingParticipant) => one.sent?.includes(source);
  return [
    sends("screen_share"),
    sends("camera"),
    sends("microphone"),
    (one: MeetingParticipant) => roleOf(roles, userIdOf(one)) === "host",
    (one: MeetingParticipant) => roleOf(roles, userIdOf(one)) === "coHost",
    isThere,
    (one: MeetingParticipant) => one.isMe,
    ({ member }: MeetingParticipant) => !isCalled(member),
  ];
}

function meetingParticipantCompare(
  a: MeetingParticipant,
  b: MeetingParticipant,
  roles: RoomRoles,
): number {
  const sentMore = (b.sent?.length ?? 0) - (a.sent?.length ?? 0);
  if (sentMore !== 0) return sentMore;
  for (const isFirst of precedences(roles)) {
    const difference = Number(isFirst(b) ?? false) - Number(isFirst(a) ?? false);
    if (difference !== 0) return difference;
  }
  const [joinedA, joinedB] = [a, b].map(({ member }) =>
    Number(member.rtcRoomMemberBase.rtcRoomMemberJoinedAt),
  ) as [number, number];
  if (joinedA && joinedB && joinedA !== joinedB) return joinedA - joinedB;
  return userIdOf(a) < userIdOf(b) ? -1 : Number(userIdOf(a) > userIdOf(b));
}
