import { type ReactNode, useLayoutEffect, useRef } from "react";
import { sameValue } from "~/base/value";
import { moveBriefly } from "~/common/move_briefly";
import styles from "./GridTile.module.css";
import type { TilePlace } from "./grid_shape";

interface GridTileProps {
  /** Without one it fills the view. */
  readonly place?: TilePlace;
  readonly isHidden: boolean;
  readonly children: ReactNode;
}

const GLIDE = { duration: 220, easing: "cubic-bezier(0.2, 0.7, 0.3, 1)" };

/** A place on the pages of tiles. What stands there glides along when it becomes another one. */
export function GridTile({ place, isHidden, children }: GridTileProps) {
  const tile = useRef<HTMLDivElement>(null);
  const last = useRef(place);
  useLayoutEffect(() => {
    const before = last.current;
    last.current = place;
    if (!tile.current || !before || !place || sameValue(before, place)) return;
    moveBriefly(tile.current, [boxOf(before), boxOf(place)], GLIDE);
  }, [place]);
  return (
    <div ref={tile} className={styles.tile} style={place && boxOf(place)} hidden={isHidden}>
      {children}
    </div>
  );
}

/** In lengths of the view, so that it holds whatever size that has. */
function boxOf({ page, across, down, x, y }: TilePlace) {
  const edge = `min(${100 / across}cqw, ${100 / down}cqh)`;
  return {
    left: `calc(${(page + 0.5) * 100}cqw + ${x} * ${edge})`,
    top: `calc(50cqh + ${y} * ${edge})`,
    width: edge,
    height: edge,
  };
}
