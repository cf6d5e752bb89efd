/*
 * Lets the member take or choose a photo and hands the square result to the parent. Its longest
 * side follows the screen's density: 120 times a ratio of 3 allows 360 pixels.
 */
import { useTranslation } from "~/common/useTranslation";
import { chooseSquare } from "~/widgets/image_crop/choose_square";
import { LoadingButton } from "~/widgets/LoadingButton";
import { AVATAR_SIZE } from "./avatar_draw";

/** Another picture of the device. */
export function AvatarPicture({ onPicture }: { onPicture: (picture: File) => void }) {
  const { t } = useTranslation(
    "pages.chat.chat_more.group_setting.group_avatar_edit.group_custom_avatar",
  );
  const choose = async () => {
    const picture = await chooseSquare({
      takePhoto: t("take_photo", "拍摄照片"),
      fromAlbum: t("choose_from_album", "从相册中选择"),
      maxSide: AVATAR_SIZE * devicePixelRatio,
    });
    // When no picture comes back, the earlier choice stays.
    if (picture) onPicture(picture);
  };
  return <LoadingButton label={t("choose_from_local", "选择本地图片")} onTap={choose} />;
}
