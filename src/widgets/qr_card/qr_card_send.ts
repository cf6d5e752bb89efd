/*
 * Saves the finished card picture to the device or sends it as a message to chosen chats.
 */
import { mediaMsg } from "~/actions/media/media_msgs";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";
import { mediaSave } from "~/widgets/permission/media_save";

const t = translator("pages.chat.chat_more.group_setting.chat_group_qrcode");

/**
 * Needs no `catch`: `mediaSave` turns its failures into false, which ends in the error toast.
 */
export async function qrCardSave(picture: File): Promise<void> {
  if (await mediaSave(picture)) showSuccessToast(t("saved_to_gallery", "图片已保存至相册"));
  else showErrorToast(t("save_qr_code_failed", "保存二维码失败"));
}

interface QrCardSendOptions {
  readonly title: string;
  readonly sentText: string;
  readonly failedText: string;
}

/** Lets the member choose who gets the card as a picture. */
export async function qrCardSend(picture: File, options: QrCardSendOptions): Promise<void> {
  const msg = mediaMsg(picture, false); // made ready while the member chooses
  // The preview and the sent message wait for the same promise, so the picture is prepared just
  // once.
  await sendToChosen({
    ...options,
    preview: msg.then((msg) => ({ msg })),
    msgs: async () => [await msg],
  });
}
