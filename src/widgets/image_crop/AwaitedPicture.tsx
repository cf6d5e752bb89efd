/*
 * Reads a file into a reduced bitmap and shows a dark page with a loading icon until that is done.
 * The children are called with the picture once the read succeeds; a failed read puts a message on
 * the same page instead.
 */
import type { ReactNode } from "react";
import { logInfo } from "~/base/log";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useAwaited } from "~/common/useAwaited";
import { useTranslation } from "~/common/useTranslation";
import { type ImageCopy, imageCopy } from "~/transfer";
import { DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./AwaitedPicture.module.css";

/** Sharp enough to work on, and small enough for any phone. */
const COPY_SIDE = 2048;

interface AwaitedPictureProps {
  readonly file: File;
  readonly children: (picture: ImageCopy) => ReactNode;
}

/** The page in which a picture is changed, once it has been read. */
export function AwaitedPicture({ file, children }: AwaitedPictureProps) {
  const { t } = useTranslation("common");
  const picture = useAwaited(() => readableCopy(file), [file]);
  if (picture && picture !== "unreadable") return children(picture);
  return (
    <DarkPageFrame>
      <div className={styles.awaited}>
        {picture ? t("common.load_failed", "加载失败") : <LoadingIcon />}
      </div>
    </DarkPageFrame>
  );
}

/**
 * Failure comes back as a value, so that the page can tell three cases apart when it renders:
 * nothing yet, "unreadable", or a picture.
 */
async function readableCopy(file: File): Promise<ImageCopy | "unreadable"> {
  try {
    return await workingCopy(file);
  } catch (error) {
    logInfo(`a picture can't be read: ${error}`);
    return "unreadable";
  }
}

export function workingCopy(file: File): Promise<ImageCopy> {
  return imageCopy(file, COPY_SIDE);
}
