/*
 * Takes the member from choosing a picture to having it saved: choose and crop, upload, then
 * update the user. The loading sign covers upload and update but not the choosing, and one toast
 * at the end tells the outcome.
 */
import { UserBaseUpdateAction } from "~/actions/me/user";
import { translator } from "~/base/text";
import { hideLoading, showErrorToast, showLoading, showSuccessToast } from "~/base/toast";
import { frameRect } from "~/common/frame";
import * as dto from "~/dto";
import { perform } from "~/store/store";
import { imageUpload } from "~/transfer";
import { chooseSquare } from "~/widgets/image_crop/choose_square";

const t = translator("pages.home.profile.profile_info");

/** Larger than this nobody sees it. */
const LARGEST = 512;

/** Lets the member choose where another picture comes from, and cut a square out of it. */
export async function ownPictureChange(): Promise<void> {
  // The side is in device pixels. A frame 390 wide at a ratio of 3 gives 390 * 3 = 1170; one 800
  // wide at 2 is capped and gives 512 * 2 = 1024.
  const picture = await chooseSquare({
    takePhoto: t("take_photo", "拍摄照片"),
    fromAlbum: t("choose_from_album", "从相册中选择"),
    maxSide: Math.min(LARGEST, frameRect().width) * devicePixelRatio,
  });
  // Nothing was chosen, so it ends without a toast.
  if (!picture) return;

  showLoading(t("avatar_process", "处理中..."));
  // The loading sign goes away even if saving throws, and before either toast appears.
  const { ok, reason } = await ownPictureSave(picture).finally(hideLoading);
  if (ok) showSuccessToast(t("avatar_update_successful", "头像更新成功"));
  else showErrorToast(reason ?? t("avatar_update_failed", "头像更新失败"));
}

async function ownPictureSave(picture: File): Promise<{ ok: boolean; reason?: string }> {
  const userAvatar = await imageUpload(picture, { needOrigin: true });
  // A failed upload carries no reason, so the caller shows its general text. The user isn't
  // touched.
  if (!userAvatar) return { ok: false };
  const update = (userBase: dto.UserBase) => dto.change(userBase, { userAvatar });
  return perform(new UserBaseUpdateAction({ update }));
}
