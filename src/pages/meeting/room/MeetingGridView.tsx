import { useFrameHeight, useFrameWidth } from "~/common/frame";
import { PageDots } from "~/widgets/PageDots";
import { GridTile } from "./GridTile";
import { gridShape, tilePlace } from "./grid_shape";
import styles from "./MeetingGridView.module.css";
import { TileView } from "./TileView";
import { inSteadyOrder, type MeetingTile } from "./tiles";
import { useScreenful } from "./useScreenful";

interface MeetingGridViewProps {
  readonly tiles: readonly MeetingTile[];
  /** Only one of them shows, and fills the view. */
  readonly isShrunk: boolean;
}

/** All tiles alike, on pages to swipe through. */
export function MeetingGridView({ tiles, isShrunk }: MeetingGridViewProps) {
  const { current, follow, isNear } = useScreenful();
  const shape = gridShape(useFrameWidth(), useFrameHeight());
  const pageCount = isShrunk ? 1 : Math.ceil(tiles.length / (shape.columns * shape.rows));

  // One wants to see what is shared there, or else the others.
  const single = tiles.find(({ id, isMe }) => id.isScreenShare || !isMe) ?? tiles[0];
  return (
    <div className={styles.view}>
      <div className={styles.pages} onScroll={follow}>
        {Array.from({ length: pageCount }, (_, page) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a page is nothing but its place
          <div key={page} className={styles.page} />
        ))}
        {inSteadyOrder(tiles).map((tile) => {
          const place = tilePlace(tiles.indexOf(tile), tiles.length, shape);
          if (!isNear(place.page) && tile !== single) return null;
          return (
            <GridTile
              key={tile.key}
              place={isShrunk ? undefined : place}
              isHidden={isShrunk && tile !== single}
            >
              <TileView tile={tile} />
            </GridTile>
          );
        })}
      </div>
      {pageCount > 1 && (
        <div className={styles.dots}>
          <PageDots pageCount={pageCount} currentPage={current} />
        </div>
      )}
    </div>
  );
}
