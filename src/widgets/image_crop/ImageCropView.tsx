import { useState } from "react";
import { showErrorToast } from "~/base/toast";
import {
  iconCheck,
  iconClose,
  iconImageEditorMirror,
  iconImageEditorRotate,
  iconImageEditorShrink,
} from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useTranslation } from "~/common/useTranslation";
import type { ImageCopy, ImageCut } from "~/transfer";
import { Crop } from "./Crop";
import { CropStage } from "./CropStage";
import styles from "./ImageCropView.module.css";

interface ImageCropViewProps {
  readonly picture: ImageCopy;
  readonly isSquare?: boolean;
  readonly onClose: () => void;
  /** When it fails, the member can try again. */
  readonly onConfirm: (cut: ImageCut) => Promise<void>;
}

/** A picture to turn and to mirror, with a frame around what will remain of it. */
export function ImageCropView(props: ImageCropViewProps) {
  const { picture, isSquare = false, onClose, onConfirm } = props;
  const { t } = useTranslation("widgets.image_crop");
  const [crop, setCrop] = useState(() => Crop.around(picture, isSquare));
  const [isBusy, setBusy] = useState(false);
  const confirm = async () => {
    setBusy(true);
    try {
      await onConfirm(crop.cut);
    } catch {
      showErrorToast(t("crop_failed", "图片裁剪失败"));
    }
    setBusy(false);
  };
  const tool = (icon: string, label: string, onTap: () => unknown) => (
    <button type="button" className={styles.button} aria-label={label} onClick={onTap}>
      <LmIcon icon={icon} />
    </button>
  );
  return (
    <div className={styles.view} inert={isBusy}>
      <CropStage bitmap={picture.bitmap} crop={crop} onChange={setCrop} />
      <footer className={styles.bar}>
        {tool(iconClose, t("common.close", "关闭"), onClose)}
        <div className={styles.tools}>
          {tool(iconImageEditorMirror, t("mirror", "镜像"), () => setCrop(crop.mirrored()))}
          {tool(iconImageEditorRotate, t("rotate", "旋转"), () => setCrop(crop.turned()))}
          {tool(iconImageEditorShrink, t("reset", "还原"), () => setCrop(crop.reset()))}
        </div>
        {isBusy ? (
          <span className={styles.button}>
            <LoadingIcon />
          </span>
        ) : (
          tool(iconCheck, t("common.confirm", "确定"), confirm)
        )}
      </footer>
    </div>
  );
}
