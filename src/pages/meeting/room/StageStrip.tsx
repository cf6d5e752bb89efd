/*
 * Lays the tiles out in a row that scrolls, and fills just those places that are near what is in
 * sight. The scroll handler feeds `useScreenful`, whose `isNear` then decides for each place
 * whether its `TileView` is mounted.
 */
import { useState } from "react";
import { useFrameWidth } from "~/common/frame";
import { iconArrowDown, iconArrowUp } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import styles from "./StageStrip.module.css";
import { TileView } from "./TileView";
import { inSteadyOrder, type MeetingTile } from "./tiles";
import { useScreenful } from "./useScreenful";

/** With the space beside them. */
const TILE_WIDTH = 108;

interface StageStripProps {
  readonly tiles: readonly MeetingTile[];
  /** There is no room for it now. It stays mounted, or its videos would flicker afterwards. */
  readonly isHidden: boolean;
}

/** The tiles that aren't large, in a row that folds away. */
export function StageStrip({ tiles, isHidden }: StageStripProps) {
  const { t } = useTranslation("pages.meeting.widgets.content.stage_view.stage_strip");
  const [isOpen, setOpen] = useState(true);
  const width = useFrameWidth();
  const { isNear, follow } = useScreenful();
  // This must stay below the hooks, which have to run in each render. The component itself stays
  // mounted, so a folded strip is still folded when tiles come back.
  if (tiles.length === 0) return null;

  return (
    <div className={styles.strip} data-open={isOpen || undefined} hidden={isHidden}>
      <div className={styles.band} inert={!isOpen}>
        <div className={styles.row} onScroll={follow}>
          {inSteadyOrder(tiles).map((tile) => {
            // The elements follow the steady order while CSS `order` puts them where `tiles` has
            // them, so a new ranking needn't move them in the document. An empty element keeps the
            // place of a tile that is far away. In a frame 390 wide, tile 3 begins at 324 and is
            // on screenful 0; tile 4 begins at 432 and is on screenful 1.
            const order = tiles.indexOf(tile);
            return (
              <div key={tile.key} className={styles.tile} style={{ order }}>
                {isNear(Math.floor((order * TILE_WIDTH) / width)) && <TileView tile={tile} />}
              </div>
            );
          })}
        </div>
      </div>
      <button
        type="button"
        className={styles.fold}
        aria-label={t("others", "其他成员")}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <LmIcon icon={isOpen ? iconArrowUp : iconArrowDown} size={16} />
      </button>
    </div>
  );
}
