import { MeetingGridView } from "./MeetingGridView";
import type { MeetingParticipant } from "./participants";
import { SideStage } from "./SideStage";
import { useMeetingTiles, usePinnedTile } from "./tiles";

interface MeetingContentProps {
  readonly participants: readonly MeetingParticipant[];
  /** There is room for one picture only. */
  readonly isShrunk: boolean;
}

/** All tiles alike, or one large and the others beside it. */
export function MeetingContent({ participants, isShrunk }: MeetingContentProps) {
  const tiles = useMeetingTiles(participants);
  const pinned = usePinnedTile(tiles);
  if (!pinned) return <MeetingGridView tiles={tiles} isShrunk={isShrunk} />;
  const others = tiles.filter((tile) => tile !== pinned);
  return <SideStage main={pinned} others={others} isShrunk={isShrunk} />;
}
