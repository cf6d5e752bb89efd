import { BoundedPicture } from "~/common/BoundedPicture";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";

interface TextPictureProps {
  readonly image?: dto.FileImage;
  readonly onTap?: () => void;
}

/** A picture among the words; in words where there is none. */
export function TextPicture({ image, onTap }: TextPictureProps) {
  const { t } = useTranslation("common.msg_inline");
  const name = t("image", "[图片]");
  if (!image) return name;
  return <BoundedPicture image={image} longest={300} shortest={26} name={name} onTap={onTap} />;
}
