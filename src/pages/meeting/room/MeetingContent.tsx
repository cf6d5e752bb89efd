import { MeetingGridView } from "./MeetingGridView";
import { SideStage } from "./SideStage";
import type { MeetingTile } from "./tiles";

interface MeetingContentProps {
  readonly tiles: readonly MeetingTile[];
  /** The one of them that is large. */
  readonly pinned?: MeetingTile;
  /** There is room for one picture only. */
  readonly isShrunk: boolean;
}

/** All tiles alike, or one large and the others beside it. */
export function MeetingContent({ tiles, pinned, isShrunk }: MeetingContentProps) {
  if (!pinned) return <MeetingGridView tiles={tiles} isShrunk={isShrunk} />;
  const others = tiles.filter((tile) => tile !== pinned);
  return <SideStage main={pinned} others={others} isShrunk={isShrunk} />;
}
