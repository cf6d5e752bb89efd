/*
 * Joins the brush board with the bar that undoes, redoes and confirms. The strokes live in the
 * `Drawing` that is handed in, so they outlast this component; board, palette and buttons all work
 * on that one object. There is something to confirm as soon as one stroke exists.
 */
import { useState, useSyncExternalStore } from "react";
import { iconDelete, iconImageEditorRedo, iconImageEditorUndo } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import type { ImageCopy } from "~/transfer";
import { PictureTool, PictureToolButton } from "~/widgets/image_crop/PictureTool";
import { BrushBoard } from "./BrushBoard";
import { boardPicture, mosaicBoard, paintBoard } from "./board";
import type { Drawing } from "./Drawing";
import { PaletteRow } from "./PaletteRow";

interface BrushToolProps {
  readonly picture: ImageCopy;
  readonly drawing: Drawing;
  /** It takes the picture away, and a mosaic shows below. */
  readonly isMosaic: boolean;
  readonly onClose: () => void;
  readonly onConfirm: (edited: File) => Promise<void>;
}

/** A picture under a finger that paints, or hides what it passes over. */
export function BrushTool({ picture, drawing, isMosaic, onClose, onConfirm }: BrushToolProps) {
  const { t } = useTranslation("widgets.lm_image_editor");
  // `drawing.state` stays the same object until a change replaces it, as `useSyncExternalStore`
  // requires; a snapshot that was new at each call would render without end.
  const { strokes, undone } = useSyncExternalStore(drawing.listen, () => drawing.state);
  // Made on mount and kept through later renders, so the strokes keep the board they were drawn
  // on.
  const [board] = useState(() => (isMosaic ? mosaicBoard(picture) : paintBoard(picture)));
  // A failure in either step rejects the promise. `PictureTool` catches that and shows a toast,
  // and the strokes are still there for another try.
  const confirm = async () => onConfirm(await boardPicture(board, strokes));
  return (
    <PictureTool
      onClose={onClose}
      onConfirm={strokes.length > 0 ? confirm : undefined}
      above={!isMosaic && <PaletteRow drawing={drawing} />}
      buttons={
        <>
          <PictureToolButton
            icon={iconImageEditorUndo}
            label={t("undo", "撤销")}
            disabled={strokes.length === 0}
            onTap={() => drawing.undo()}
          />
          <PictureToolButton
            icon={iconImageEditorRedo}
            label={t("redo", "重做")}
            disabled={undone.length === 0}
            onTap={() => drawing.redo()}
          />
          {!isMosaic && (
            <PictureToolButton
              icon={iconDelete}
              label={t("clear", "清空")}
              disabled={strokes.length + undone.length === 0}
              onTap={() => drawing.clear()}
            />
          )}
        </>
      }
    >
      <BrushBoard board={board} drawing={drawing} />
    </PictureTool>
  );
}
