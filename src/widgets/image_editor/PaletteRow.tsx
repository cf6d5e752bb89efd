/*
 * Offers the palette's colours and an eraser, and writes the tapped choice into the drawing it is
 * given. It keeps no choice itself: which button counts as pressed is read back from the drawing.
 * No colour at all means the eraser, for which strokes take away what they cover.
 */
import { useSyncExternalStore } from "react";
import { iconImageEditorEraser } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import type { Drawing } from "./Drawing";
import { paletteColors } from "./EditorHistory";
import styles from "./PaletteRow.module.css";

/** What the next stroke is painted with. */
export function PaletteRow({ drawing }: { drawing: Drawing }) {
  const { t } = useTranslation("widgets.lm_image_editor");
  // React compares the state by identity after the drawing calls its listeners, so colorChoose
  // shows here only if it leaves a new state object.
  const { color } = useSyncExternalStore(drawing.listen, () => drawing.state);
  return (
    <fieldset className={styles.row} aria-label={t("colors", "颜色")}>
      {paletteColors.map((each) => (
        <button
          key={each}
          type="button"
          className={styles.swatch}
          style={{ color: each }}
          aria-label={each}
          aria-pressed={each === color}
          onClick={() => drawing.colorChoose(each)}
        />
      ))}
      <span className={styles.line} />
      <button
        type="button"
        className={styles.eraser}
        aria-label={t("eraser", "橡皮擦")}
        aria-pressed={!color}
        onClick={() => drawing.colorChoose(undefined)}
      >
        <LmIcon icon={iconImageEditorEraser} />
      </button>
    </fieldset>
  );
}
