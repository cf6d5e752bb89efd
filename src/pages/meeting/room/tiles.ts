/** What has a tile in the room: everybody there, and before them the screens that some of them share. */
import { useEffect, useMemo } from "react";
import { isRoomConnected } from "~/actions/calls/room_devices";
import { MeetingTilePinAction } from "~/actions/calls/room_stage";
import { pictureTrack } from "~/api/rtc/participant_media";
import { sameValue } from "~/base/value";
import { useStoreSelector } from "~/common/useStoreSelector";
import type { MeetingParticipant } from "~/pages/meeting/common/participants";
import { useMedia, useRoomPeers } from "~/pages/meeting/common/useMedia";
import { MeetingTileId } from "~/store/records";
import { emit } from "~/store/store";

export interface MeetingTile extends MeetingParticipant {
  readonly id: MeetingTileId;
  readonly key: string;
}

export function useMeetingTiles(
  participants: readonly MeetingParticipant[],
): readonly MeetingTile[] {
  const sharers = useMedia(useRoomPeers(), (peers) =>
    peers.filter((peer) => pictureTrack(peer, "screen_share")).map(({ identity }) => identity),
  );
  return useMemo(() => {
    const sharing = participants.filter(({ member }) =>
      sharers.includes(member.rtcRoomMemberBase.rtcPeerName),
    );
    return [...sharing.map(tileOf(true)), ...participants.map(tileOf(false))];
  }, [participants, sharers]);
}

const tileOf =
  (isScreenShare: boolean) =>
  (participant: MeetingParticipant): MeetingTile => {
    const { rtcRoomMemberId } = participant.member;
    const id = new MeetingTileId({ rtcRoomMemberId, isScreenShare });
    return { ...participant, id, key: `${rtcRoomMemberId} ${isScreenShare}` };
  };

/** For elements in the page: a video that is moved there flickers, so they stay in an order of their own. */
export function inSteadyOrder<T extends { readonly key: string }>(tiles: readonly T[]): T[] {
  return tiles.toSorted((a, b) => (a.key < b.key ? -1 : 1));
}

/** Who loses the connection finds the large tile again after that. */
const PIN_KEPT_MS = 10_000;

/** The tile that is large, if it is there. */
export function usePinnedTile(tiles: readonly MeetingTile[]): MeetingTile | undefined {
  const pinned = useStoreSelector(({ uiMeetingPage }) => uiMeetingPage.meeting?.pinnedMemberView);
  const isConnected = useStoreSelector(isRoomConnected);
  const tile = pinned && tiles.find(({ id }) => sameValue(id, pinned));
  const isGone = pinned && !tile && isConnected;
  useEffect(() => {
    if (!isGone) return;
    const timer = setTimeout(() => emit(new MeetingTilePinAction({})), PIN_KEPT_MS);
    return () => clearTimeout(timer);
  }, [isGone]);
  return tile;
}
