/*
 * Lets the member save an edited picture or forward it, and reports whether that worked. Each
 * choice in the sheet starts its own function, whose boolean becomes the answer of the whole.
 */
import { mediaMsg } from "~/actions/media/media_msgs";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";
import { mediaSave } from "~/widgets/permission/media_save";

const t = translator("widgets.lm_image_editor");

/** Where an edited picture goes. False when it got nowhere. */
export async function editorSendSheet(edited: File): Promise<boolean> {
  const isDone = await showActionSheet<Promise<boolean>>([
    { label: t("save_image", "保存图片"), onTap: () => save(edited) },
    { label: t("common.forward", "转发"), onTap: () => forward(edited) },
  ]);
  // Without a choice there is no result, which counts as false, just like a failed save.
  return isDone ?? false;
}

async function save(edited: File): Promise<boolean> {
  const isSaved = await mediaSave(edited);
  if (isSaved) showSuccessToast(t("save_image_to_gallery", "图片已保存至相册"));
  else showErrorToast(t("save_image_failed", "图片保存失败"));
  return isSaved;
}

function forward(edited: File): Promise<boolean> {
  // One promise serves both the preview and the sending, so the message is made once and what is
  // sent is what was previewed.
  const msg = mediaMsg(edited, true); // made ready while the member chooses
  return sendToChosen({
    title: t("forward_image", "转发图片"),
    preview: msg.then((msg) => ({ msg })),
    msgs: async () => [await msg],
    awaitsFiles: true, // until then the editor keeps what was made
    sentText: t("image_msg_send.success", "图片发送成功"),
    failedText: t("image_msg_send.fail", "图片发送失败"),
  });
}
