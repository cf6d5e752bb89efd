import { useSyncExternalStore } from "react";
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import type { Asset } from "~/platform";
import { useMediaPickerController } from "./media_picker_controller";
import styles from "./SelectIndicator.module.css";

interface SelectIndicatorProps {
  readonly asset: Asset;
  /** Enough others are selected. */
  readonly isBarred: boolean;
}

/** Whether a picture is selected, which a tap changes. */
export function SelectIndicator({ asset, isBarred }: SelectIndicatorProps) {
  const controller = useMediaPickerController();
  const isSelected = useSyncExternalStore(controller.listen, () => controller.placeOf(asset) > 0);
  return (
    // biome-ignore lint/a11y/useSemanticElements: it is a mark on a picture
    <button
      type="button"
      role="checkbox"
      aria-checked={isSelected}
      aria-label={asset.title}
      className={styles.select}
      disabled={isBarred}
      onClick={() => controller.toggle(asset)}
    >
      <span className={styles.mark}>{isSelected && <LmIcon icon={iconCheck} size={14} />}</span>
    </button>
  );
}
