import type { Participant } from "livekit-client";
import { useCallback, useMemo, useSyncExternalStore } from "react";
import { listenToMedia } from "~/api/rtc/participant_media";
import { sameValue } from "~/base/value";
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import { peerOf } from "~/store/calls/room_members";

const nobody: readonly never[] = [];

/** The phones that are in the room. */
export function useRoomPeers(): readonly Participant[] {
  return (
    useStoreSelector(({ uiMeetingPage }) => uiMeetingPage.livekitRoomState?.participants) ?? nobody
  );
}

/** That of a member, once it is in the room. */
export function useMemberPeer(member: dto.RtcRoomMember): Participant | undefined {
  return useStoreSelector(({ uiMeetingPage }) => peerOf(uiMeetingPage, member), [member]);
}

type Subject = Participant | readonly Participant[] | undefined;

/**
 * What a view shows of someone's sound and pictures, which the state doesn't tell. The view is drawn again
 * only when the result differs by value. `select` uses nothing but its subject.
 */
export function useMedia<S extends Subject, V>(subject: S, select: (subject: S) => V): V {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the selector depends on its subject alone
  const read = useMemo(() => {
    let last = select(subject);
    return () => {
      const next = select(subject);
      if (!sameValue(next, last)) last = next;
      return last;
    };
  }, [subject]);
  const listen = useCallback(
    (rebuild: () => void) => listenToMedia([subject ?? []].flat() as Participant[], rebuild),
    [subject],
  );
  return useSyncExternalStore(listen, read);
}
