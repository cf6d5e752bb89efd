import { AvatarImage } from "~/common/AvatarImage";
import { iconEdit, iconImage } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { localFileUrl } from "~/transfer";
import { cropImageFile } from "~/widgets/image_crop/crop_image_file";
import { pickMedia } from "~/widgets/media_picker/pick_media";
import styles from "./StickerGroupIcon.module.css";

interface StickerGroupIconProps {
  /** What the group has so far. */
  readonly image: dto.FileImage | undefined;
  readonly picture: File | undefined;
  readonly onPicture: (picture: File) => void;
}

const SIZE = 100;

/** A group's picture. A tap chooses another one of this device. */
export function StickerGroupIcon({ image, picture, onPicture }: StickerGroupIconProps) {
  const { t } = useTranslation("pages.chat.sticker_group_info");
  const choose = async () => {
    const picked = await pickMedia({ maxCount: 1, requestType: ["image"] });
    const file = picked?.items[0]?.file;
    const cropped = file && (await cropImageFile(file, Math.ceil(SIZE * devicePixelRatio)));
    if (cropped) onPicture(cropped);
  };
  return (
    <button
      type="button"
      className={styles.place}
      aria-label={t("choose_picture", "选择图片")}
      onClick={choose}
    >
      <span className={styles.tile}>
        {picture || image ? (
          <AvatarImage
            image={image}
            src={picture && localFileUrl(picture)}
            size={SIZE}
            radius={20}
          />
        ) : (
          <LmIcon icon={iconImage} size={SIZE / 2} />
        )}
        <span className={styles.badge}>
          <LmIcon icon={iconEdit} size={20} />
        </span>
      </span>
    </button>
  );
}
