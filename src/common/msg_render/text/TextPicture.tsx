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
  const scale = Math.min(1, LONGEST / width, LONGEST / height);
  // Whatever the sender says of it: a line of one pixel gets a place that one can see and tap.
  const shownWidth = Math.max(SHORTEST, width * scale);
  const shownHeight = Math.max(SHORTEST, height * scale);
  return (
    <span
      className={styles.picture}
      style={{ width: shownWidth, aspectRatio: shownWidth / shownHeight }}
    >
      <AvatarImage image={image} size="100%" alt={name} label={name} onTap={onTap} />
    </span>
  );
}
