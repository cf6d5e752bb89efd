import { useEffect, useState } from "react";
import { logInfo } from "~/base/log";
import { nav } from "~/base/nav";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useTranslation } from "~/common/useTranslation";
import { type ImageCopy, imageCopy, imageCut } from "~/transfer";
import { useEntry } from "~/widgets/navigator/entry";
import { DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./ImageCropPage.module.css";
import { ImageCropView } from "./ImageCropView";

interface ImageCropPageProps {
  readonly file: File;
  readonly maxSide: number;
  readonly answer: (cropped?: File) => void;
}

/** Sharp enough to find the right place for the frame. */
const COPY_SIDE = 2048;

/** A square for an avatar or the like. */
export function ImageCropPage({ file, maxSide, answer }: ImageCropPageProps) {
  const { t } = useTranslation("widgets.image_crop");
  const { id } = useEntry();
  const picture = useImageCopy(file);
  const isHere = picture !== undefined && picture !== "unreadable";
  return (
    <DarkPageFrame barsVisible={!isHere}>
      {isHere ? (
        <ImageCropView
          picture={picture}
          isSquare
          onClose={() => nav.close(id)}
          onConfirm={async (cut) => answer(await imageCut(file, cut, maxSide))}
        />
      ) : (
        <div className={styles.awaited}>
          {picture ? t("common.load_failed", "加载失败") : <LoadingIcon />}
        </div>
      )}
    </DarkPageFrame>
  );
}

function useImageCopy(file: File): ImageCopy | "unreadable" | undefined {
  const [copy, setCopy] = useState<ImageCopy | "unreadable">();
  useEffect(() => {
    let isWanted = true;
    const load = async () => {
      const loaded = await imageCopy(file, COPY_SIDE).catch((error) => {
        logInfo(`a picture can't be cropped: ${error}`);
        return "unreadable" as const;
      });
      if (isWanted) setCopy(loaded);
    };
    void load();
    return () => {
      isWanted = false;
    };
  }, [file]);
  return copy;
}
