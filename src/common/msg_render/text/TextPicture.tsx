import { AvatarImage } from "~/common/AvatarImage";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import styles from "./MsgRenderText.module.css";

interface TextPictureProps {
  readonly image?: dto.FileImage;
  readonly onTap?: () => void;
}

const LONGEST = 300;
const SHORTEST = 26;

/** A picture among the words; in words where there is none. */
export function TextPicture({ image, onTap }: TextPictureProps) {
  const { t } = useTranslation("common.msg_inline");
  const name = t("image", "[图片]");
  if (!image) return name;

  const width = Number(image.imageWidth) || LONGEST;
  const height = Number(image.imageHeight) || LONGEST;
  const shown = Math.max(SHORTEST, width * Math.min(1, LONGEST / width, LONGEST / height));
  return (
    <span className={styles.picture} style={{ width: shown, aspectRatio: width / height }}>
      <AvatarImage image={image} size="100%" alt={name} label={name} onTap={onTap} />
    </span>
  );
}
