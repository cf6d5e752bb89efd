import { MeetingTilePinAction } from "~/actions/calls/room_stage";
import { useIsSideways } from "~/common/frame";
import { useDoubleTap } from "~/common/useDoubleTap";
import { emit } from "~/store/store";
import { AvatarVideoView } from "./AvatarVideoView";
import { ScreenShareView } from "./ScreenShareView";
import styles from "./TileView.module.css";
import type { MeetingTile } from "./tiles";

interface TileViewProps {
  readonly tile: MeetingTile;
  /** It is the large one. */
  readonly isPinned?: boolean;
}

/** A member or their shared screen. Two quick taps make it large, or small again. */
export function TileView({ tile: { id, member, isMe }, isPinned = false }: TileViewProps) {
  const isSideways = useIsSideways();
  const pin = useDoubleTap(
    () => emit(new MeetingTilePinAction({ tile: isPinned ? undefined : id })),
    {
      longestPauseMs: 300,
    },
  );
  // There each tap on a shared screen shows or hides the bar, and nobody wants to lose the picture.
  const isFixed = id.isScreenShare && isSideways;
  return (
    // biome-ignore lint/a11y: everybody is there also without it
    <div className={styles.tile} onClick={isFixed ? undefined : pin}>
      {id.isScreenShare ? (
        <ScreenShareView member={member} showLabel={!isPinned} />
      ) : (
        <AvatarVideoView member={member} isMe={isMe} isLarge={isPinned} />
      )}
    </div>
  );
}
