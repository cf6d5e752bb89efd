/*
 * Draws a list of pictures that the parent owns: adding and removing build a new list and pass it
 * to `onChanged`, and the grid changes once the parent renders it again. Without pictures there is
 * a single button with the prompt; otherwise tiles, and a plus as long as there is room. Both
 * buttons lead to the same picker, and a tap on a tile opens the gallery at that position.
 */
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { AvatarImage } from "~/common/AvatarImage";
import { IconButton } from "~/common/IconButton";
import { iconCamera, iconPlus } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useStrayTap } from "~/common/useStrayTap";
import { useTranslation } from "~/common/useTranslation";
import type { ImagePreview } from "~/store/media/image_preview";
import { emit } from "~/store/store";
import { localFileUrl } from "~/transfer";
import { RemoveButton } from "~/widgets/RemoveButton";
import styles from "./PictureGrid.module.css";
import { picturesPick } from "./pictures_pick";

interface PictureGridProps {
  readonly pictures: readonly ImagePreview[];
  readonly maxCount?: number;
  /** What the button says as long as there is no picture. */
  readonly prompt: string;
  /**
   * Gets the whole new list, not just the difference; the given one is never altered.
   */
  readonly onChanged: (pictures: readonly ImagePreview[]) => void;
}

/** Pictures that belong to what is being written. They can be looked at, taken away, and more can be added. */
export function PictureGrid({ pictures, maxCount = 9, prompt, onChanged }: PictureGridProps) {
  const { t } = useTranslation("widgets.picture_grid");
  const strayTap = useStrayTap([...pictures, "more"]);
  const add = async () => {
    // Asks only for the places left: with 9 allowed and 7 there, at most 2 can be picked.
    const added = await picturesPick(maxCount - pictures.length);
    // An empty pick, as after cancelling, leaves the parent undisturbed.
    if (added.length > 0) onChanged([...pictures, ...added]);
  };
  if (pictures.length === 0) {
    return (
      <button type="button" className={styles.first} onClick={add}>
        <LmIcon icon={iconCamera} size={20} />
        {prompt}
      </button>
    );
  }
  // Goes by position, so of two equal pictures the tapped one opens first.
  const open = (initialIndex: number) =>
    emit(new MediaGalleryOpenAction({ imagePreviewList: pictures, initialIndex }));
  return (
    <ul className={styles.grid} {...strayTap}>
      {pictures.map((picture, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may stand there twice
        <li key={index} className={styles.tile}>
          <AvatarImage
            image={picture.image}
            src={preparedUrl(picture)}
            size="100%"
            fit="cover"
            label={t("picture", "图片 {{number}}", { variables: { number: index + 1 } })}
            onTap={() => open(index)}
          />
          <span className={styles.remove}>
            <RemoveButton onTap={() => onChanged(pictures.filter((_, each) => each !== index))} />
          </span>
        </li>
      ))}
      {pictures.length < maxCount && (
        <li className={styles.tile}>
          <IconButton className={styles.more} icon={iconPlus} label={prompt} onTap={add} />
        </li>
      )}
    </ul>
  );
}

function preparedUrl({ image, compressionImage }: ImagePreview): string | undefined {
  // The local file stands in only while there is no `image`; a picture with both gets `undefined`
  // here and is drawn from its `image`.
  return image || !compressionImage ? undefined : localFileUrl(compressionImage.large.file);
}
