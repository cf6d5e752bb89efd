/*
 * Shows one photo full screen and hands the decision back through `answer`: the file and the
 * "original" choice on sending, nothing on closing. The photo lives in state, so an edit replaces
 * what is shown and what is sent. A tap on the picture hides or shows the bars without touching
 * either.
 */
import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { localFileUrl } from "~/transfer";
import { CheckMark } from "~/widgets/CheckMark";
import { CompactButton } from "~/widgets/CompactButton";
import { type EditedPicture, imageEdit } from "~/widgets/image_editor/image_edit";
import { MediaPager } from "~/widgets/media_pager/MediaPager";
import { DarkButton, DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./PhotoConfirmPage.module.css";

export interface PhotoConfirmResult {
  readonly file: File;
  /** It goes out untouched. */
  readonly original: boolean;
}

interface PhotoConfirmPageProps {
  readonly photo: EditedPicture;
  /**
   * Called without a result when the pager is closed, so the caller can tell leaving from sending.
   */
  readonly answer: (result?: PhotoConfirmResult) => void;
}

/** A photo on the whole screen, for a last look before it is sent. */
export function PhotoConfirmPage({ photo: taken, answer }: PhotoConfirmPageProps) {
  const { t } = useTranslation("widgets.lm_photo_confirm");
  const [barsVisible, setBarsVisible] = useState(true);
  const [original, setOriginal] = useState(false);
  // Takes the prop only on the first render; from then on edits alone change it.
  const [photo, setPhoto] = useState(taken);
  // Taken from the state, so the picture, the pager's key and the sent file all follow the latest
  // edit.
  const { file } = photo;
  // When the editor gives nothing back, the photo it was opened with stays.
  const edit = async () => setPhoto((await imageEdit(file)) ?? photo);
  return (
    <DarkPageFrame
      barsVisible={barsVisible}
      bottom={
        <div className={styles.bar}>
          <DarkButton label={t("common.edit", "编辑")} onTap={edit} />
          {/* biome-ignore lint/a11y/useSemanticElements: all of it reacts */}
          <button
            type="button"
            role="checkbox"
            aria-checked={original}
            className={styles.original}
            onClick={() => setOriginal(!original)}
          >
            <CheckMark checked={original} />
            {t("original", "原图")}
          </button>
          <span className={styles.send}>
            <CompactButton
              label={t("common.send", "发送")}
              onTap={() => answer({ file, original })}
            />
          </span>
        </div>
      }
    >
      <MediaPager
        key={file.name}
        pages={[{ ...photo, key: file.name }]}
        initialIndex={0}
        draw={() => <img className={styles.photo} src={localFileUrl(file)} alt="" />}
        onTap={() => setBarsVisible(!barsVisible)}
        onClose={() => answer()}
      />
    </DarkPageFrame>
  );
}
