import { useIsSideways } from "~/common/frame";
import { platform } from "~/platform";
import { ScreenTurnButton } from "./ScreenTurnButton";
import styles from "./SideStage.module.css";
import { StageStrip } from "./StageStrip";
import { TileView } from "./TileView";
import type { MeetingTile } from "./tiles";

interface SideStageProps {
  readonly main: MeetingTile;
  readonly others: readonly MeetingTile[];
  /** There is room for `main` only. */
  readonly isShrunk: boolean;
}

/** One large tile. Upright the others stand above it in a row; sideways it has the screen to itself. */
export function SideStage({ main, others, isShrunk }: SideStageProps) {
  const isAlone = useIsSideways() || isShrunk;
  const { isScreenShare } = main.id;
  return (
    <div className={styles.stage}>
      <StageStrip tiles={others} isHidden={isAlone} />
      <div className={styles.ground}>
        <div className={isScreenShare ? styles.screen : styles.person}>
          <TileView tile={main} isPinned />
        </div>
        {isScreenShare && !isShrunk && platform.screenTurn && (
          <ScreenTurnButton turn={platform.screenTurn} />
        )}
      </div>
    </div>
  );
}
