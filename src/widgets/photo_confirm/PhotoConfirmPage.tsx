import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { localFileUrl } from "~/transfer";
import { CheckMark } from "~/widgets/CheckMark";
import { MediaPager } from "~/widgets/media_pager/MediaPager";
import { DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./PhotoConfirmPage.module.css";

export interface PhotoConfirmResult {
  readonly file: File;
  /** It goes out untouched. */
  readonly original: boolean;
}

interface PhotoConfirmPageProps {
  readonly photo: { readonly file: File; readonly width: number; readonly height: number };
  readonly answer: (result?: PhotoConfirmResult) => void;
}

/** A photo on the whole screen, for a last look before it is sent. */
export function PhotoConfirmPage({ photo, answer }: PhotoConfirmPageProps) {
  const { t } = useTranslation("widgets.lm_photo_confirm");
  const [barsVisible, setBarsVisible] = useState(true);
  const [original, setOriginal] = useState(false);
  return (
    <DarkPageFrame
      barsVisible={barsVisible}
      bottom={
        <div className={styles.bar}>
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
          <button
            type="button"
            className={styles.send}
            onClick={() => answer({ file: photo.file, original })}
          >
            <span>{t("common.send", "发送")}</span>
          </button>
        </div>
      }
    >
      <MediaPager
        pages={[{ ...photo, key: photo.file.name }]}
        initialIndex={0}
        draw={() => <img className={styles.photo} src={localFileUrl(photo.file)} alt="" />}
        onTap={() => setBarsVisible(!barsVisible)}
        onClose={() => answer()}
      />
    </DarkPageFrame>
  );
}
