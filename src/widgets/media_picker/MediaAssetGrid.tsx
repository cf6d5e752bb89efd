/*
 * Turns the assets into tile ids for TileGrid and draws each tile from its id, with an optional
 * add button in front. Near the end the grid calls the controller's loadMore. Each item listens to
 * the controller by itself for its place in the selection and for whether the selection is full,
 * so a change there needn't draw the whole grid again.
 */
import { memo, useMemo, useSyncExternalStore } from "react";
import { iconPlus } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import type { Asset } from "~/platform";
import { TileGrid } from "~/widgets/TileGrid";
import { AssetThumbnail } from "./AssetThumbnail";
import styles from "./MediaAssetGrid.module.css";
import { useMediaPickerController } from "./media_picker_controller";
import { SelectIndicator } from "./SelectIndicator";

interface MediaAssetGridProps {
  readonly assets: readonly Asset[];
  /** Stays the same function. */
  readonly onPreview: (asset: Asset) => void;
  /** The way to those that the app doesn't see yet. */
  readonly onAdd?: () => void;
}

/** The place of the button before the pictures. No asset has this id. */
const addTile = "+";

/** The open album, newest first, as far as it has come. */
export function MediaAssetGrid({ assets, onPreview, onAdd }: MediaAssetGridProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const controller = useMediaPickerController();
  // The memo below depends on this flag and not on onAdd itself, so a new function with each
  // render doesn't rebuild the tiles.
  const canAdd = onAdd !== undefined;
  // The grid gets ids, and the map leads back from an id to its asset. With assets a and b and an
  // onAdd the tiles are "+", "a", "b"; without onAdd just "a", "b".
  const [groups, byId] = useMemo(
    () => [
      [{ tiles: [...(canAdd ? [addTile] : []), ...assets.map(({ id }) => id)] }],
      new Map(assets.map((asset) => [asset.id, asset])),
    ],
    [assets, canAdd],
  );
  return (
    <TileGrid groups={groups} columns={4} gap={2} onEndNear={controller.assets.loadMore}>
      {(id) => {
        if (id === addTile) {
          return (
            <button type="button" className={styles.add} onClick={onAdd}>
              <LmIcon icon={iconPlus} size={28} />
              {t("common.add", "添加")}
            </button>
          );
        }
        // An id that isn't in the map draws nothing.
        const asset = byId.get(id);
        return asset && <AssetGridItem asset={asset} onPreview={onPreview} />;
      }}
    </TileGrid>
  );
}

interface AssetGridItemProps {
  readonly asset: Asset;
  readonly onPreview: (asset: Asset) => void;
}

/**
 * The memo holds only while asset and onPreview stay the same objects; an onPreview made anew in
 * each render would draw all mounted items again.
 */
const AssetGridItem = memo(function AssetGridItem({ asset, onPreview }: AssetGridItemProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const controller = useMediaPickerController();
  // The snapshot is a number, so an item is drawn again only when its own place changes. An item
  // whose place goes from 3 to 2 updates its number, while one that stays at 0 isn't touched by
  // this.
  const place = useSyncExternalStore(controller.listen, () => controller.placeOf(asset));
  const isFull = useSyncExternalStore(controller.listen, () => controller.isFull);
  const isSelected = place > 0;
  // A full selection bars just what isn't in it: place 0 is barred, while place 2 stays open to be
  // taken out again.
  const isBarred = isFull && !isSelected;
  return (
    <div
      className={styles.item}
      data-selected={isSelected || undefined}
      data-barred={(isBarred && !controller.isSingle) || undefined}
    >
      <button
        type="button"
        aria-label={t("preview", "预览")}
        disabled={isBarred}
        onClick={() => onPreview(asset)}
      >
        <AssetThumbnail asset={asset} />
      </button>
      {isSelected && !controller.isSingle && <span className={styles.place}>{place}</span>}
      <span className={styles.select}>
        <SelectIndicator asset={asset} isBarred={isBarred && !controller.isSingle} />
      </span>
    </div>
  );
});
