/*
 * Holds the one `Crop` that the buttons and the stage both change. A button sets the outcome of a
 * `Crop` method, while the stage passes the same setter a function from the old crop to the new.
 * Confirming gives the caller `crop.cut`, in whole pixels, and leaves the cutting to it.
 */
import { useState } from "react";
import {
  iconImageEditorMirror,
  iconImageEditorRotate,
  iconImageEditorShrink,
} from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import type { ImageCopy, ImageCut } from "~/transfer";
import { Crop } from "./Crop";
import { CropStage } from "./CropStage";
import { PictureTool, PictureToolButton } from "./PictureTool";

interface ImageCropViewProps {
  readonly picture: ImageCopy;
  readonly isSquare?: boolean;
  readonly onClose: () => void;
  readonly onConfirm: (cut: ImageCut) => Promise<void>;
}

/** A picture to turn and to mirror, with a frame around what will remain of it. */
export function ImageCropView(props: ImageCropViewProps) {
  const { picture, isSquare = false, onClose, onConfirm } = props;
  const { t } = useTranslation("widgets.image_crop");
  // Set up on mount; a later `picture` or `isSquare` doesn't change it. A square in a picture of
  // 3000 × 4000 begins with side 3000 at x 0, y 500.
  const [crop, setCrop] = useState(() => Crop.around(picture, isSquare));
  return (
    <PictureTool
      onClose={onClose}
      onConfirm={() => onConfirm(crop.cut)}
      buttons={
        <>
          <PictureToolButton
            icon={iconImageEditorMirror}
            label={t("mirror", "镜像")}
            onTap={() => setCrop(crop.mirrored())}
          />
          <PictureToolButton
            icon={iconImageEditorRotate}
            label={t("rotate", "旋转")}
            onTap={() => setCrop(crop.turned())}
          />
          <PictureToolButton
            icon={iconImageEditorShrink}
            label={t("reset", "还原")}
            onTap={() => setCrop(crop.reset())}
          />
        </>
      }
    >
      <CropStage bitmap={picture.bitmap} crop={crop} onChange={setCrop} />
    </PictureTool>
  );
}
