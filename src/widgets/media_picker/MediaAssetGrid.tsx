import { memo, useMemo, useSyncExternalStore } from "react";
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import type { Asset } from "~/platform";
import { TileGrid } from "~/widgets/TileGrid";
import { AssetThumbnail } from "./AssetThumbnail";
import styles from "./MediaAssetGrid.module.css";
import { useMediaPickerController } from "./media_picker_controller";

/** The open album, newest first, as far as it has come. */
export function MediaAssetGrid({ assets }: { assets: readonly Asset[] }) {
  const controller = useMediaPickerController();
  const [groups, byId] = useMemo(
    () => [
      [{ tiles: assets.map(({ id }) => id) }],
      new Map(assets.map((asset) => [asset.id, asset])),
    ],
    [assets],
  );
  return (
    <TileGrid groups={groups} columns={4} gap={2} onEndNear={controller.assets.loadMore}>
      {(id) => {
        const asset = byId.get(id);
        return asset && <AssetGridItem asset={asset} />;
      }}
    </TileGrid>
  );
}

const AssetGridItem = memo(function AssetGridItem({ asset }: { asset: Asset }) {
  const controller = useMediaPickerController();
  const place = useSyncExternalStore(controller.listen, () => controller.placeOf(asset));
  const isFull = useSyncExternalStore(controller.listen, () => controller.isFull);
  const isSelected = place > 0;
  return (
    <div className={styles.item} data-selected={isSelected || undefined}>
      <AssetThumbnail asset={asset} />
      {isSelected && controller.maxCount > 1 && <span className={styles.place}>{place}</span>}
      {/* biome-ignore lint/a11y/useSemanticElements: it is a mark on a picture */}
      <button
        type="button"
        role="checkbox"
        aria-checked={isSelected}
        aria-label={asset.title}
        className={styles.select}
        disabled={isFull && !isSelected}
        onClick={() => controller.toggle(asset)}
      >
        <span className={styles.mark}>
          <LmIcon icon={iconCheck} size={14} />
        </span>
      </button>
    </div>
  );
});
