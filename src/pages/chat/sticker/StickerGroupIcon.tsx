/*
 * Shows a group's picture in a tile and lets one choose another, which is cropped before it is
 * reported. The new file isn't kept here: it goes out through onPicture and shows once the caller
 * passes it back as picture.
 */
import { AvatarImage } from "~/common/AvatarImage";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { localFileUrl } from "~/transfer";
import { pictureOfAlbum } from "~/widgets/image_crop/choose_square";
import { cropImageFile } from "~/widgets/image_crop/crop_image_file";
import { PictureTile } from "~/widgets/PictureTile";

interface StickerGroupIconProps {
  /** What the group has so far. */
  readonly image: dto.FileImage | undefined;
  /**
   * The newly chosen one, if any, given to the image as a local URL.
   */
  readonly picture: File | undefined;
  readonly onPicture: (picture: File) => void;
}

/** A group's picture. A tap chooses another one of this device. */
export function StickerGroupIcon({ image, picture, onPicture }: StickerGroupIconProps) {
  const { t } = useTranslation("pages.chat.sticker_group_info");
  const { size } = PictureTile;
  const choose = async () => {
    const file = await pictureOfAlbum();
    // The tile is measured in CSS pixels, so the crop is scaled to the screen's and rounded up: 90
    // at a ratio of 1.25 is 112.5 and gives 113.
    const cropped = file && (await cropImageFile(file, Math.ceil(size * devicePixelRatio)));
    // Without a file from either step the picture stays as it was.
    if (cropped) onPicture(cropped);
  };
  return (
    <PictureTile
      label={t("choose_picture", "选择图片")}
      picture={
        (picture || image) && (
          <AvatarImage
            image={image}
            src={picture && localFileUrl(picture)}
            size={size}
            radius={20}
          />
        )
      }
      onTap={choose}
    />
  );
}
