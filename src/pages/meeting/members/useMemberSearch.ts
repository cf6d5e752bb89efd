/*
 * Finds participants by name after a pause in typing and keeps the found ones in their places
 * while the room changes. `setSearch` stores the text at once and hands it with the present
 * participants to the debounced `find`, which stores the matches; `listed` then leads each match
 * through `asNow` to its present entry. While `found` is undefined, all participants are listed as
 * they come.
 */
import { useMemo, useState } from "react";
import { debounced } from "~/base/debouncer";
import { currentLanguageTag } from "~/base/text";
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import type { MeetingParticipant } from "~/pages/meeting/common/participants";
import { getUser } from "~/store/entries/lookup";
import { currentState } from "~/store/store";

type People = readonly MeetingParticipant[];

const TYPING_PAUSE_MS = 300;

/** Those whom one searches for in the room. They stay where they are until one searches for others. */
export function useMemberSearch(participants: People) {
  const [search, setText] = useState("");
  const [found, setFound] = useState<People>();
  // One debouncer must last through all renders, or each would have its own timer and earlier
  // searches would still run. The people come as an argument because the function would otherwise
  // keep those of the first render.
  const find = useMemo(
    () =>
      debounced((text: string, among: People) => {
        setFound(text ? among.filter((each) => isNamed(each, text)) : undefined);
      }, TYPING_PAUSE_MS),
    [],
  );
  const setSearch = (text: string) => {
    setText(text);
    find(text, participants);
    // Shows everyone again without the pause. The call of `find` before it is still needed: it
    // replaces a waiting search, whose matches would otherwise come back.
    if (!text) setFound(undefined);
  };
  const members = useStoreSelector(({ uiMeetingPage }) => uiMeetingPage.meeting?.rtcRoomMemberList);
  const listed = useMemo(
    () =>
      found ? [...new Set(found.map((each) => asNow(each, participants, members)))] : participants,
    [found, participants, members],
  );
  return { search, setSearch, listed };
}

function isNamed({ member }: MeetingParticipant, text: string): boolean {
  const user = getUser(currentState(), member.rtcRoomMemberBase.userId);
  const { userName, userNameI18n } = user?.userBase ?? {};
  const names = [userName, userNameI18n?.[currentLanguageTag()], user?.friendBase?.friendRemark];
  return names.some((name) => name?.toLowerCase().includes(text.toLowerCase()));
}

/** Whoever has come is there with another entry than when they were called. Whoever has gone isn't called any more. */
function asNow(
  before: MeetingParticipant,
  participants: People,
  members: readonly dto.RtcRoomMember[] = [],
): MeetingParticipant {
  const { rtcRoomMemberId, rtcRoomMemberBase } = before.member;
  // The same entry goes before another one of the same user, who may be there more than once.
  const here =
    participants.find(({ member }) => member.rtcRoomMemberId === rtcRoomMemberId) ??
    participants.find(({ member }) => {
      return member.rtcRoomMemberBase.userId === rtcRoomMemberBase.userId;
    });
  if (here) return here;
  const gone = members.find((member) => member.rtcRoomMemberId === rtcRoomMemberId);
  // Someone who has left the participants keeps their place, with the newer member record if there
  // is one.
  return gone ? { ...before, member: gone } : before;
}
