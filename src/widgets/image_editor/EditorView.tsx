/*
 * Shows the picture as edited so far and turns taps on the tools into new histories. It keeps
 * neither history nor picture: a tap asks the current history for its successor and hands that to
 * onHistory, and the parent passes both down again once they belong together. Its own state is
 * only whether the bars show and whether an undo is running. While one runs, the tools are inert
 * and the done button is disabled.
 */
import { useState } from "react";
import {
  iconImageEditorCrop,
  iconImageEditorMosaic,
  iconImageEditorPaint,
  iconImageEditorRedo,
  iconImageEditorUndo,
} from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import type { ImageCopy } from "~/transfer";
import { CompactButton } from "~/widgets/CompactButton";
import { BitmapView } from "~/widgets/image_crop/BitmapView";
import { MediaPager } from "~/widgets/media_pager/MediaPager";
import { DarkButton, DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import type { EditorHistory } from "./EditorHistory";
import styles from "./EditorView.module.css";

interface EditorViewProps {
  readonly history: EditorHistory;
  readonly picture: ImageCopy;
  /**
   * Settles once the picture of the next history has been read, which takes longer when its source
   * is another file. The undo button counts as busy until then.
   */
  readonly onHistory: (history: EditorHistory) => Promise<void>;
  readonly onDone: () => Promise<void>;
}

/** The picture as it is so far, and the tools. */
export function EditorView({ history, picture, onHistory, onDone }: EditorViewProps) {
  const { t } = useTranslation("widgets.lm_image_editor");
  // Lasts only as long as this mount. The parent keys the view by history.index, so a step with
  // another index begins with the bars visible again.
  const [barsVisible, setBarsVisible] = useState(true);
  // Besides showing the spinner, isUndoing blocks the done button, since a tap before the undo has
  // come through would hand over the picture from before it.
  const { isBusy: isUndoing, run } = useOneAtATime();
  const { bitmap, width, height } = picture;
  // A large photo has to be read again first. A tool opened meanwhile would be closed by it.
  const undo = () => run(() => onHistory(history.undone()));
  return (
    <DarkPageFrame
      barsVisible={barsVisible}
      bottom={
        <>
          <span className={styles.tools} inert={isUndoing}>
            <DarkButton
              icon={iconImageEditorPaint}
              label={t("paint", "涂鸦")}
              onTap={() => onHistory(history.toolOpened("draw"))}
            />
            <DarkButton
              icon={iconImageEditorCrop}
              label={t("crop", "裁剪")}
              onTap={() => onHistory(history.toolOpened("crop"))}
            />
            <DarkButton
              icon={iconImageEditorMosaic}
              label={t("mosaic", "马赛克")}
              onTap={() => onHistory(history.toolOpened("mosaic"))}
            />
            {isUndoing ? (
              <span className={styles.waiting}>
                <LoadingIcon />
              </span>
            ) : (
              <DarkButton
                icon={iconImageEditorUndo}
                label={t("undo", "撤销")}
                disabled={!history.canUndo}
                onTap={undo}
              />
            )}
            <DarkButton
              icon={iconImageEditorRedo}
              label={t("redo", "重做")}
              disabled={!history.canRedo}
              onTap={() => onHistory(history.redone())}
            />
          </span>
          <CompactButton label={t("done", "完成")} disabled={isUndoing} onTap={onDone} />
        </>
      }
    >
      <MediaPager
        pages={[{ key: "picture", width, height }]}
        initialIndex={0}
        draw={() => <BitmapView bitmap={bitmap} className={styles.picture} />}
        onTap={() => setBarsVisible(!barsVisible)}
      />
    </DarkPageFrame>
  );
}
