import { showOperationError } from "~/base/operation_error";
import { translator } from "~/base/text";
import { hideLoading, showLoading } from "~/base/toast";
import type * as dto from "~/dto";
import { ImagePreview } from "~/store/media/image_preview";
import { imageCompress, imagesUpload, isImageTooBig } from "~/transfer";
import { pickMedia } from "~/widgets/media_picker/pick_media";

const t = translator("widgets.picture_grid");

/** Lets the member choose pictures of this device, and makes them ready to be looked at and sent. */
export async function picturesPick(maxCount: number): Promise<readonly ImagePreview[]> {
  const picked = await pickMedia({ maxCount, requestType: ["image"] });
  if (!picked) return [];
  showLoading(t("preparing", "处理中"));
  const pictures = await Promise.all(
    picked.items.map(async ({ file }) => {
      const compressionImage = await imageCompress(file, { needOrigin: picked.isOriginal });
      if (!compressionImage) return undefined;
      const { width, height } = compressionImage.large;
      return new ImagePreview({ compressionImage, width, height });
    }),
  );
  hideLoading();
  const isUnreadable = picked.items.some(
    ({ file }, index) => !pictures[index] && !isImageTooBig(file),
  );
  if (isUnreadable) showOperationError();
  return pictures.filter((picture) => picture !== undefined);
}

/** Their records on the server, in the same order. Nothing when one of them can't be brought there. */
export async function picturesUpload(
  pictures: readonly ImagePreview[],
): Promise<dto.FileImage[] | undefined> {
  const isNew = pictures.some(
    ({ image, compressionImage }) => !image && !compressionImage?.uploaded,
  );
  if (isNew) showLoading(t("uploading", "上传中"));
  // Those that are there already take no time.
  const uploaded = await imagesUpload(pictures.map(({ compressionImage }) => compressionImage));
  hideLoading();
  const images = pictures.flatMap(({ image }, index) => image ?? uploaded[index] ?? []);
  return images.length === pictures.length ? images : undefined;
}
