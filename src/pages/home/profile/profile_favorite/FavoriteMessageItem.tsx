import { type Point, useLongPress } from "~/common/useLongPress";
import type * as dto from "~/dto";
import { CheckMark } from "~/widgets/CheckMark";
import { TapRow } from "~/widgets/TapRow";
import { FavoriteContent } from "./FavoriteContent";
import styles from "./FavoriteMessageItem.module.css";

interface FavoriteMessageItemProps {
  readonly favorite: dto.UserFavorite;
  /** All that are here, whose pictures can be looked through. */
  readonly favorites: readonly dto.UserFavorite[];
  /** Absent while nothing is selected. */
  readonly checked: boolean | undefined;
  readonly onTap: () => void;
  readonly onPress: (at: Point) => void;
}

export function FavoriteMessageItem(props: FavoriteMessageItemProps) {
  const { favorite, favorites, checked, onTap, onPress } = props;
  const isSelecting = checked !== undefined;
  return (
    <TapRow className={styles.row} checked={checked} press={useLongPress(onPress)} onTap={onTap}>
      {isSelecting && <CheckMark checked={checked} />}
      {/* While one selects, a tap on a picture selects too. */}
      <div className={styles.card} inert={isSelecting}>
        <FavoriteContent favorite={favorite} favorites={favorites} />
      </div>
    </TapRow>
  );
}
