/*
 * Lets a square be cut from a file and passes the result to `answer`. The view works on the
 * reduced copy, but `imageCut` is given the file itself. Closing addresses this page's own
 * navigator entry and answers nothing here.
 */
import { nav } from "~/base/nav";
import { imageCut } from "~/transfer";
import { useEntry } from "~/widgets/navigator/entry";
import { AwaitedPicture } from "./AwaitedPicture";
import { ImageCropView } from "./ImageCropView";

interface ImageCropPageProps {
  readonly file: File;
  readonly maxSide: number;
  readonly answer: (cropped?: File) => void;
}

/** A square for an avatar or the like. */
export function ImageCropPage({ file, maxSide, answer }: ImageCropPageProps) {
  const { id } = useEntry();
  return (
    <AwaitedPicture file={file}>
      {(picture) => (
        <ImageCropView
          picture={picture}
          isSquare
          onClose={() => nav.close(id)}
          onConfirm={async (cut) => answer(await imageCut(file, cut, maxSide))}
        />
      )}
    </AwaitedPicture>
  );
}
