/*
 * Runs a chain of steps in which each may end the whole: picking, the size check, the question,
 * shrinking, and creating the sticker. Backing out of the picker or the question ends it silently,
 * while a refusal or a failure is told in a toast.
 */
import { StickerCreateAction } from "~/actions/messages/sticker_create";
import { translator } from "~/base/text";
import { showErrorToast, showLoading } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { imageShrink, isGif, isImageTooBig } from "~/transfer";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { pickMedia } from "~/widgets/media_picker/pick_media";

const t = translator("pages.chat.sticker_edit");

/** Makes a sticker of a picture of this device, in front of a group. */
export async function stickerAdd(stickerGroupId: string): Promise<void> {
  const picked = await pickMedia({ maxCount: 1, requestType: ["image"] });
  const picture = picked?.items[0]?.file;
  if (!picture) return;
  const isTooBig = isImageTooBig(picture);
  // A GIF over the limit is refused before the question, since shrinking is offered only for other
  // pictures.
  if (isTooBig && isGif(picture)) {
    return showErrorToast(t("common.image_too_large", "图片体积过大"));
  }
  if (isTooBig && !(await shrinkConfirm())) return;

  // Shown only after the question is answered, so that the sign covers just the shrinking and the
  // upload.
  showLoading(t("uploading", "正在上传..."));
  const file = isTooBig ? await imageShrink(picture) : picture;
  if (!file) return showErrorToast(t("compress_image_failed", "图片压缩失败"));
  await performAndTell(new StickerCreateAction({ stickerGroupId, file }), {
    done: t("upload_success", "上传成功!"),
    failed: t("upload_failure", "上传失败!"),
  });
}

function shrinkConfirm(): Promise<boolean> {
  return showConfirmDialog({
    title: t("tip", "温馨提示"),
    content: t("confirm_to_compress_image", "图片体积过大，是否对图片进行压缩？"),
  });
}
