import { type ReactNode, useCallback, useMemo } from "react";
import { useAppearance } from "~/common/appearance";
import { useFrameWidth } from "~/common/frame";
import { fontScale } from "~/common/scale";
import { VirtualList } from "./row_list/VirtualList";
import styles from "./TileGrid.module.css";

interface TileGridProps {
  readonly groups: readonly TileGroup[];
  readonly columns: number;
  /** Between the tiles, in pixels. */
  readonly gap?: number;
  readonly children: (tile: string) => ReactNode;
  /** Follows the last row. */
  readonly end?: ReactNode;
  /** Called some rows before the last one comes into sight. */
  readonly onEndNear?: () => void;
}

interface TileGroup {
  readonly title?: string;
  /** What tells each tile from the others, such as an id. */
  readonly tiles: readonly string[];
}

/** Square tiles, any number of them: only the rows around the screen are drawn. It takes the room it is given. */
export function TileGrid(props: TileGridProps) {
  const { groups, columns, gap = 0, children, end, onEndNear } = props;
  const rows = useMemo(() => rowsOf(groups, columns), [groups, columns]);
  return (
    <VirtualList
      count={rows.length}
      keyOf={useCallback((index: number) => index, [])}
      rowHeight={useFrameWidth() / columns}
      end={end}
      onEndNear={onEndNear}
    >
      {(index) => {
        const row = rows[index];
        if (typeof row === "string") return <h3 className={styles.title}>{row}</h3>;
        return (
          <div
            className={styles.row}
            style={{ gridTemplateColumns: `repeat(${columns}, 1fr)`, gap, paddingBottom: gap }}
          >
            {row?.map((tile) => (
              <div key={tile} className={styles.tile}>
                {children(tile)}
              </div>
            ))}
          </div>
        );
      }}
    </VirtualList>
  );
}

/** Titles, and as many tiles at a time as stand side by side. */
function rowsOf(groups: readonly TileGroup[], columns: number): (string | readonly string[])[] {
  return groups.flatMap(({ title, tiles }) => {
    const count = Math.ceil(tiles.length / columns);
    const rows = Array.from({ length: count }, (_, row) =>
      tiles.slice(row * columns, (row + 1) * columns),
    );
    return title && count > 0 ? [title, ...rows] : rows;
  });
}

/** How many tiles of a width that grows with the texts stand side by side, but never fewer than `least`. */
export function useColumns(tileWidth: number, least: number): number {
  const width = useFrameWidth();
  const { fontSizeScale } = useAppearance();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the scale that styles have goes by it
  const scaledWidth = useMemo(() => tileWidth * fontScale(), [tileWidth, fontSizeScale]);
  return Math.max(least, Math.floor(width / scaledWidth));
}
