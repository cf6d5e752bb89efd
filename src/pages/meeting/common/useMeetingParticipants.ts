/*
 * Joins two sources into the list of tiles: what each phone sends, read from the peers through
 * useMedia, and the members with their roles, read from the store by peopleOf. They meet by name,
 * as a peer's identity is the key under which meetingParticipants looks up a member's rtcPeerName.
 */
import { useMemo } from "react";
import { sourcesSent } from "~/api/rtc/participant_media";
import { useStoreSelector } from "~/common/useStoreSelector";
import { meetingMyUserId } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { type MeetingParticipant, meetingParticipants } from "./participants";
import { useMedia, useRoomPeers } from "./useMedia";

const nobody: readonly never[] = [];

/** Everybody who has a tile, in its order. The list stays the same until it differs. */
export function useMeetingParticipants(): readonly MeetingParticipant[] {
  // This builds new arrays on each read, but useMedia compares by value and hands back the old
  // result while no name or source differs. The memo below relies on that to keep its list.
  const sent = useMedia(useRoomPeers(), (peers) =>
    peers.map((peer) => ({ name: peer.identity, sources: sourcesSent(peer) })),
  );
  const people = useStoreSelector(peopleOf);
  return useMemo(() => {
    const sentBy = new Map(sent.map(({ name, sources }) => [name, sources]));
    return people ? meetingParticipants({ ...people, sentBy }) : nobody;
  }, [people, sent]);
}

function peopleOf({ uiMeetingPage }: VamuxContext) {
  const { meeting } = uiMeetingPage;
  return {
    members: meeting?.rtcRoomMemberList ?? nobody,
    myId: meetingMyUserId(uiMeetingPage),
    hostId: meeting?.rtcRoomBase.hostId ?? "",
    coHostIdList: meeting?.rtcRoomBase.coHostIdList ?? [],
  };
}
